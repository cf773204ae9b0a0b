import { tpx } from '@/base/scale'

import { loginUrl, storageRoot } from './site'
import { base } from './theme'

// Names, tabs and images of the tenant. Titles are keys of translations.

const tabIcon = (name: string) => `${storageRoot}/app/bulmo/imgs/${name}.png`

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
  /** Whether the tab bar is below the screens instead of on top of them. */
  disabledTabbarAbsolute: true,

  /** Names of the shop's page designs, which the back end calls `url`. */
  tabbarActiveUrl: {
    index: process.env.EXPO_PUBLIC_HOME_DESIGN || 'home',
    user: process.env.EXPO_PUBLIC_USER_DESIGN || 'user',
    deepPage: 'deepPage',
  },
  /**
   * Keys by which links in page designs call methods of a screen. `loginBg` is the page design behind the sign-in form.
   */
  pageKeysConfig: { index: 'index', user: 'user_page', deepPage: 'deepPage', loginBg: 'qzLoginBg' },
  pagesConfig: { user: { isGetMallInfoData: true } },

  bottomTabsConfig: () => [
    {
      id: process.env.EXPO_PUBLIC_HOME_TAB_ID || '1',
      title: 'tabbar.index',
      name: 'Home',
      linkUrl: '/pages/tabBar/mall/index',
      uncheckedIcon: tabIcon('index'),
      checkedIcon: tabIcon('index_active'),
      ...tabStyle(),
    },
    {
      id: process.env.EXPO_PUBLIC_USER_TAB_ID || '2',
      title: 'text.my',
      name: 'Profile',
      linkUrl: '/pages/tabBar/user/index',
      uncheckedIcon: tabIcon('user'),
      checkedIcon: tabIcon('user_active'),
      ...tabStyle(),
    },
  ],

  base,
  /** Images of the shipping inquiry, as paths on the web app's server. */
  checkSendPackage: {
    indexBg: '/static/pages/checkSendPackage/indexBg.png',
    inputBg: '/static/pages/checkSendPackage/inputBg.png',
    locationIcon: '/static/pages/checkSendPackage/location_icon.png',
  },
}
