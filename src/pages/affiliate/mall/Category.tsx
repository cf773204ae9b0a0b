import { useState, type ReactNode } from 'react'
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { Txt } from '@/components/Txt'

export interface CategoryProps<Main, Sub> {
  categoryList?: Main[]
  subCategoryList?: Sub[]
  /** Index of the main category that is active at first. */
  defaultActive?: number
  /** Key of the field with a category's name. `imgSrc` is the key of the field with a subcategory's image. */
  label?: string
  imgSrc?: string
  activeTextColor?: string
  activeBackgroundColor?: string
  /** Height of the other elements on the screen, for which the categories leave space. */
  subtractHeight?: number
  onCategoryMainClick?: (entry: Main) => void
  onCategorySubClick?: (entry: Sub) => void
  /** Renders the right side, in place of the grid of subcategories. */
  renderRight?: () => ReactNode
}

const fieldOf = (entry: object, name: string) => (entry as Record<string, string | undefined>)[name]

/** Main categories on the left, subcategories of the active one on the right. */
export function Category<Main extends object, Sub extends object>({
  categoryList = [],
  subCategoryList = [],
  defaultActive = 0,
  label = 'name',
  imgSrc = 'logo',
  activeTextColor = '#F24544',
  activeBackgroundColor = '#e5e5e5',
  subtractHeight = 0,
  onCategoryMainClick,
  onCategorySubClick,
  renderRight,
}: CategoryProps<Main, Sub>) {
  const [active, setActive] = useState(defaultActive)
  const height = useWindowDimensions().height - subtractHeight
  return (
    <View style={[styles.panes, { height }]}>
      <ScrollView role="tablist" showsVerticalScrollIndicator={false} style={styles.left}>
        {categoryList.map((entry, index) => (
          <Press
            key={index}
            role="tab"
            aria-selected={index === active}
            onPress={() => {
              setActive(index)
              onCategoryMainClick?.(entry)
            }}
            style={[styles.main, index === active && { backgroundColor: activeBackgroundColor }]}
          >
            <Txt numberOfLines={2} style={[styles.mainText, index === active && { color: activeTextColor }]}>
              {fieldOf(entry, label)}
            </Txt>
          </Press>
        ))}
      </ScrollView>
      <View style={styles.right}>
        {renderRight ? (
          renderRight()
        ) : (
          <ScrollView contentContainerStyle={styles.grid}>
            {subCategoryList.map((entry, index) => (
              <Press key={index} onPress={() => onCategorySubClick?.(entry)} style={styles.sub}>
                <Picture source={fieldOf(entry, imgSrc)} style={styles.picture} />
                <Txt numberOfLines={2} style={styles.subText}>
                  {fieldOf(entry, label)}
                </Txt>
              </Press>
            ))}
          </ScrollView>
        )}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  panes: { flexDirection: 'row' },
  left: { flexGrow: 0, width: '30%' },
  main: {
    height: tpx(50),
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: tpx(6),
    borderRightWidth: 1,
    borderBottomWidth: 1,
    borderColor: '#E0E0E0',
  },
  mainText: { fontSize: tpx(14), color: '#333', textAlign: 'center' },
  right: { width: '70%' },
  grid: { flexDirection: 'row', flexWrap: 'wrap', paddingVertical: tpx(10) },
  sub: {
    // Native: a row of three exact thirds may wrap, because widths are rounded.
    width: '33.3%',
    minHeight: tpx(100),
    alignItems: 'center',
    gap: tpx(6),
    paddingVertical: tpx(8),
    paddingHorizontal: tpx(4),
  },
  picture: { width: tpx(50), height: tpx(50), borderRadius: tpx(25) },
  subText: { fontSize: tpx(13), lineHeight: tpx(16), color: '#333', textAlign: 'center' },
})
