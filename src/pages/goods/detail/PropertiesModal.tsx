/*
 * Shows an item's properties in a sheet as a scrolling table of names and values. The popup is
 * opened by its parent through `ref`, which goes straight to `TitledSheet`. `propertyRows` groups
 * the entries by key first, so a property with several values takes up one row.
 */
import type { Ref } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { TitledSheet } from '@/components/overlays/TitledSheet'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import type { GoodsProperty } from '@/services/mallApi/types'

import { inKeyOrder } from '../skuChoice'

/**
 * An id of 0 still counts as an id, because `??` falls back to the name only for null or
 * undefined.
 */
const keyOf = ({ propId, propName }: GoodsProperty) => String(propId ?? propName)

/** Merges the values of a property into one row. */
export const propertyRows = (properties: GoodsProperty[]) =>
  inKeyOrder(properties.map(keyOf)).map((key) => {
    // Filtering keeps the input order of the values: "wool" and "silk" with `propId` 12 become
    // "wool,silk". The row takes its name from the first match.
    const same = properties.filter((property) => keyOf(property) === key)
    return { key, name: same[0].propName, values: same.map(({ valueName }) => valueName).join(',') }
  })

interface PropertiesModalProps {
  ref: Ref<PopupHandle>
  properties: GoodsProperty[]
  title?: string
}

/**
 * The default title is evaluated during rendering, not once on import, so it follows the current
 * language.
 */
export const PropertiesModal = ({
  ref,
  properties,
  title = $t('goods.productDetailedInfo'),
}: PropertiesModalProps) => (
  <TitledSheet ref={ref} title={title} height={tpx(600)}>
    <ScrollView contentContainerStyle={styles.list}>
      {propertyRows(properties).map(({ key, name, values }) => (
        <View key={key} style={styles.row}>
          <Txt style={styles.name}>{name}</Txt>
          <Txt style={styles.values}>{values}</Txt>
        </View>
      ))}
    </ScrollView>
  </TitledSheet>
)

/**
 * `minWidth: 0` lets a long value shrink and wrap next to the fixed name column on web.
 */
const styles = StyleSheet.create({
  list: { paddingHorizontal: space.l },
  row: {
    flexDirection: 'row',
    gap: space.m,
    paddingVertical: space.m,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderColor: colors.line,
  },
  name: { ...type.body, width: tpx(80), color: colors.textFaint },
  values: { ...type.body, flex: 1, minWidth: 0 },
})
