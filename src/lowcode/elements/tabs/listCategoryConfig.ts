import { currentLanguage } from '@/i18n/language'

import { getLocaleText } from '../../langJson'
import type { ElementConfig, LangJson } from '../../pageDesign'

export interface CategoryEntry {
  title?: string
  /** Index of the design's page that the tab shows. */
  link?: number | string
  value?: unknown
}

/** Settings of the tabs that end a page. */
export interface ListCategoryConfig extends ElementConfig {
  categoryConfigs?: CategoryEntry[]
  isHaveSearchBar?: boolean
  /** What stays on screen above the pinned tabs. */
  topFixedHeaderHeight?: number
  titleText?: string
  titleImage?: string
  titleTextStyle?: string
  // Custom layouts beside the strip of tabs; each is drawn only with its static text.
  leftLowCodeComponentId?: string | number
  leftLowCodeComponentStaticData?: string
  rightLowCodeComponentId?: string | number
  rightLowCodeComponentStaticData?: string
  activeColor?: string
  activeTextColor?: string
  defaultTextColor?: string
  activeTextSize?: number
  tabItemFontSize?: number
  /** Left of the first tab and right of the last one. */
  tabBarHorizontalPadding?: number
  tabBarJustifyContent?:
    'flex-start' | 'flex-end' | 'center' | 'space-between' | 'space-around' | 'space-evenly'
  /** "line" underlines the chosen tab. */
  showStyle?: string
}

/** The tabs by their place: titles may repeat, and several may lead to one page. */
export const categoryOptions = ({ categoryConfigs = [] }: ListCategoryConfig, langJson?: LangJson) =>
  categoryConfigs.map(({ title = '' }, index) => ({
    label: getLocaleText(title, langJson, currentLanguage()) || `分类${index + 1}`,
    value: index,
  }))
