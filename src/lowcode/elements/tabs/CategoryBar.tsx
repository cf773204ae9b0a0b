/*
 * Turns the configuration of the categories into the options, colours and spacing of a `BarTab`.
 * It holds no selection: the caller passes `current` and gets the tapped option back through
 * `onChange`, so the bar changes when the caller renders it with a new value. Labels are rebuilt
 * from the language data on each render.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { BarTab } from '@/components/tabs/BarTab'
import { base } from '@/config/theme'

import { CustomerLayout } from '../../CustomerLayout'
import { scaled } from '../../elementStyle'
import { useLangJson } from '../../langJson'
import { TabViewsSearch } from '../TabViewsSearch'
import { categoryOptions, type ListCategoryConfig } from './listCategoryConfig'

export interface CategoryBarProps {
  config: ListCategoryConfig
  current: number
  /**
   * Receives the option's value after `Number()`, so the values from `categoryOptions` must be
   * numeric.
   */
  onChange: (index: number) => void
  /** Uses smaller spacing, for `BottomListTabViews`. */
  tight?: boolean
}

/** Category tabs, with the custom layouts beside them and the search bar below. */
export function CategoryBar({ config, current, onChange, tight = false }: CategoryBarProps) {
  const { langJson } = useLangJson()
  const options = categoryOptions(config, langJson)
  const { activeTextSize, tabItemFontSize, tabBarHorizontalPadding } = config
  // The page designer stores empty strings for missing colours.
  const activeColor = config.activeColor || base.themeDarkActiveColor
  // The text colour falls back to the accent colour, and that to the theme, so `activeColor` has
  // to be resolved first.
  const activeTextColor = config.activeTextColor || activeColor
  const defaultTextColor = config.defaultTextColor || '#666666'
  const justifyContent = config.tabBarJustifyContent || 'space-around'
  // Up to four categories share the width, spread by `justifyContent`. From the fifth on the strip
  // scrolls, and that setting is not applied.
  const isScrolling = options.length > 4
  // Other styles get an underline of height 0, so colour, weight and size of the text mark the
  // active tab.
  const isLine = config.showStyle === 'line'
  const inner = tpx(tight ? 6 : 8)
  // Applies to the left of the first tab and the right of the last one; a single tab gets it on
  // both sides. A result of 0 falls back to `inner`.
  const outer = scaled(tabBarHorizontalPadding) || inner
  const fontSize = (isActive: boolean) => scaled(isActive ? activeTextSize : tabItemFontSize, 14)

  const { leftLowCodeComponentId, leftLowCodeComponentStaticData } = config
  const { rightLowCodeComponentId, rightLowCodeComponentStaticData } = config
  return (
    <View>
      <View style={styles.row}>
        <SideLayout id={leftLowCodeComponentId} text={leftLowCodeComponentStaticData} />
        <View style={styles.strip}>
          <BarTab
            type="line"
            options={options}
            current={current}
            onCurrentChange={(value) => onChange(Number(value))}
            scrollable={isScrolling}
            activeColor={activeColor}
            defaultColor={defaultTextColor}
            lineUnderlineHeight={isLine ? 2 : 0}
            lineUnderlineWidth={tight ? 0.4 : 0.5}
            lineUnderlineBottom={tight ? (isLine ? 5 : 0) : undefined}
            containerStyle={tight && styles.tight}
            wrapperStyle={!isScrolling && { flexWrap: 'nowrap', justifyContent }}
            barItemStyle={(_, index) => ({
              marginHorizontal: 0,
              alignItems: 'center',
              justifyContent: 'center',
              paddingLeft: index === 0 ? outer : inner,
              paddingRight: index === options.length - 1 ? outer : inner,
            })}
            barItemTextStyle={(isActive) => ({
              color: isActive ? activeTextColor : defaultTextColor,
              fontWeight: isActive ? (tight ? '600' : '700') : '400',
              fontSize: fontSize(isActive),
            })}
          />
        </View>
        <SideLayout id={rightLowCodeComponentId} text={rightLowCodeComponentStaticData} />
      </View>
      {config.isHaveSearchBar ? (
        <View style={styles.search}>
          <TabViewsSearch />
        </View>
      ) : null}
    </View>
  )
}

/**
 * Without a text nothing is rendered, even if there is an id, and the strip takes the space. A new
 * id mounts a new layout, so no state of the former one remains.
 */
function SideLayout({ id, text }: { id?: string | number; text?: string }) {
  return text ? <CustomerLayout key={id} id={id} setPagesStr={text} disabled /> : null
}

/**
 * `ListCategory` subtracts the row height of 40 from the height of its pages, or 82 with the
 * search bar, so these values must change together. On the web, `minWidth: 0` lets the strip
 * become narrower than its tabs, which leaves room for the side layouts.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', height: tpx(40) },
  strip: { flex: 1, minWidth: 0 },
  tight: { paddingHorizontal: 5 },
  search: { paddingTop: tpx(2), paddingBottom: tpx(4), paddingHorizontal: tpx(8.5) },
})
