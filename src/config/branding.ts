import { tpx } from '@/base/scale'

import { loginUrl, storageRoot } from './site'
import { base } from './theme'

// What a tenant's build shows as its own. Titles are keys of the language tables.

const tabPicture = (name: string) => `${storageRoot}/app/bulmo/imgs/${name}.png`

const tabStyle = () => ({
  textFontSize: tpx(11),
  iconWidth: tpx(24),
  iconHeight: tpx(24),
  textMarginTop: 0,
  textActiveColor: base.bottomTabbarActiveTextColor,
  textColor: base.bottomTabbarTextColor,
  checkedIconColor: base.themeDarkIconActiveColor,
  uncheckedIconColor: base.themeDarkIconColor,
  linkType: 3,
  status: 1,
})

export const baseConfig = {
  appName: 'Harlune集運',
  appShortName: 'Harlune',
  companyName: process.env.EXPO_PUBLIC_COMPANY_NAME || 'Harlune',
  appLoginIndexUrl: loginUrl,
  /** The tab bar takes its own place below the pages instead of floating over them. */
  disabledTabbarAbsolute: true,

  /** Addresses of the page designs in the shop's page list. */
  tabbarActiveUrl: {
    index: process.env.EXPO_PUBLIC_HOME_DESIGN || 'home',
    user: process.env.EXPO_PUBLIC_USER_DESIGN || 'user',
    deepPage: 'deepPage',
  },
  /** Keys under which link actions address the pages. `loginBg` is the design behind the sign-in form. */
  pageKeysConfig: { index: 'index', user: 'user_page', deepPage: 'deepPage', loginBg: 'qzLoginBg' },
  pagesConfig: { user: { isGetMallInfoData: true } },

  bottomTabsConfig: () => [
    {
      id: process.env.EXPO_PUBLIC_HOME_TAB_ID || '1',
      title: 'tabbar.index',
      name: 'Home',
      linkUrl: '/pages/tabBar/mall/index',
      uncheckedIcon: tabPicture('index'),
      checkedIcon: tabPicture('index_active'),
      ...tabStyle(),
    },
    {
      id: process.env.EXPO_PUBLIC_USER_TAB_ID || '2',
      title: 'text.my',
      name: 'Profile',
      linkUrl: '/pages/tabBar/user/index',
      uncheckedIcon: tabPicture('user'),
      checkedIcon: tabPicture('user_active'),
      ...tabStyle(),
    },
  ],

  base,
  /** Pictures of the shipping inquiry, as paths on the web front end. */
  checkSendPackage: {
    indexBg: '/static/pages/checkSendPackage/indexBg.png',
    inputBg: '/static/pages/checkSendPackage/inputBg.png',
    locationIcon: '/static/pages/checkSendPackage/location_icon.png',
  },
}
