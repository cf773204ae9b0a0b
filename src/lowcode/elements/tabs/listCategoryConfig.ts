import { currentLanguage } from '@/i18n/language'

import { getLocaleText } from '../../langJson'
import type { ElementConfig, LangJson } from '../../pageDesign'

export interface CategoryEntry {
  title?: string
  /** Index of the page that the tab shows, within the design. */
  link?: number | string
  value?: unknown
}

export interface ListCategoryConfig extends ElementConfig {
  categoryConfigs?: CategoryEntry[]
  isHaveSearchBar?: boolean
  /** Height of the header that stays visible above the tabs. */
  topFixedHeaderHeight?: number
  titleText?: string
  titleImage?: string
  titleTextStyle?: string
  // Custom layouts beside the tabs, shown only if they have static data.
  leftLowCodeComponentId?: string | number
  leftLowCodeComponentStaticData?: string
  rightLowCodeComponentId?: string | number
  rightLowCodeComponentStaticData?: string
  activeColor?: string
  activeTextColor?: string
  defaultTextColor?: string
  activeTextSize?: number
  tabItemFontSize?: number
  /** Space before the first and after the last tab. */
  tabBarHorizontalPadding?: number
  tabBarJustifyContent?:
    'flex-start' | 'flex-end' | 'center' | 'space-between' | 'space-around' | 'space-evenly'
  /** "line" underlines the selected tab. */
  showStyle?: string
}

/** Options for the tabs. Their values are indexes, since titles may repeat and several tabs may show the same page. */
export const categoryOptions = ({ categoryConfigs = [] }: ListCategoryConfig, langJson?: LangJson) =>
  categoryConfigs.map(({ title = '' }, index) => ({
    label: getLocaleText(title, langJson, currentLanguage()) || `分类${index + 1}`,
    value: index,
  }))
