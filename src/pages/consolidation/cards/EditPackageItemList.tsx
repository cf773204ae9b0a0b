/*
 * Shows the parcel count, the total weight and the warehouse on a card, and puts the parcels
 * themselves in a sheet that the fold button opens through a ref. The parent owns the array: a row
 * reports its index, `remove` passes it on, and the list changes only when new props arrive. The
 * one thing stored here is how many rows the sheet may show. The fold button is drawn collapsed at
 * all times, because it opens the sheet and doesn't expand the card.
 */
import { useRef, useState } from 'react'
import { FlatList, StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { doubleTapMs, blockPresses } from '@/components/overlays/overlayStack'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { TitledSheet } from '@/components/overlays/TitledSheet'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import type { MemberPackage } from '@/services/mainApi/types'

import { EditPackageItem } from './EditPackageItem'
import { FoldButton, FormCard } from './FormCard'
import { useTranslations } from '@/components/useTranslations'

interface EditPackageItemListProps {
  items: MemberPackage[]
  /** In kilograms. */
  totalpagesWeight: string
  /**
   * Gets the index in `items`. The slice shown in the sheet starts at 0, so a row's index there is
   * also its index in the full array.
   */
  onDeleteItem: (index: number) => void
}

/**
 * Size of the first batch, and of each batch that the footer adds. With 45 parcels, the sheet
 * shows 20, then 40, then all 45; the limit is then 60, so the footer disappears.
 */
const pageLength = 20

/** A summary of the parcels, with a sheet that lists them. */
export function EditPackageItemList({ items, totalpagesWeight, onDeleteItem }: EditPackageItemListProps) {
  const sheet = useRef<PopupHandle>(null)
  const [maxShow, setMaxShow] = useState(pageLength)
  // The first parcel supplies the warehouse for the whole order. A missing or empty name falls
  // back to the code, and an empty list gives undefined.
  const warehouse = items[0]?.warehouseName || items[0]?.warehouseCode
  const translate = useTranslations([warehouse])
  const title = $t('package.totalPackages', { count: items.length })
  // Adds a space after the comma, except after a full-width one, which includes its space.
  const comma = $t('common.comma').replace(',', ', ')
  const remove = (index: number) => {
    // Blocks a double tap, which would also remove the next parcel: it moves up under the finger.
    blockPresses(doubleTapMs)
    onDeleteItem(index)
  }

  // Rows are keyed by parcel id, not by index: a deletion shifts the indexes of the rows below it,
  // but they keep their identity.
  return (
    <FormCard>
      <View style={styles.summary}>
        <Txt style={styles.text}>
          {`${$t('package.applyForPackages')} `}
          <Txt style={styles.count}>{items.length}</Txt>
          {` ${$t('package.pieces')}${comma}${$t('package.weight')} ${totalpagesWeight} ${$t('package.weightUnit')}`}
        </Txt>
        <View style={styles.warehouse}>
          <Picture
            source={loadImage('warehouse')}
            tint={colors.textFaint}
            fit="contain"
            style={styles.icon}
          />
          <Txt numberOfLines={1} style={type.caption}>
            {translate(warehouse)}
          </Txt>
        </View>
      </View>
      <FoldButton text={$t('package.expand')} expanded={false} onPress={() => sheet.current?.open()} />

      <TitledSheet ref={sheet} height="80%" backgroundColor={colors.page} title={title} showCloseButton>
        <FlatList
          data={items.slice(0, maxShow)}
          keyExtractor={({ id }) => String(id)}
          renderItem={({ item, index }) => <EditPackageItem item={item} idx={index} onDeleteClick={remove} />}
          ListFooterComponent={
            items.length > maxShow ? (
              <Press onPress={() => setMaxShow(maxShow + pageLength)} style={styles.more}>
                <Txt style={styles.moreText}>
                  {$t('package.dataTooMuch', {
                    maxShow,
                    itemUnit: $t('package.itemUnit'),
                    total: items.length,
                  })}
                </Txt>
              </Press>
            ) : undefined
          }
        />
      </TitledSheet>
    </FormCard>
  )
}

const styles = StyleSheet.create({
  summary: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: space.s,
    paddingTop: space.s,
  },
  text: type.body,
  count: { ...type.strong, color: colors.danger },
  warehouse: { flexDirection: 'row', alignItems: 'center', gap: space.xs, marginLeft: 'auto' },
  icon: { width: tpx(16), height: tpx(16) },
  more: {
    margin: space.m,
    padding: space.m,
    alignItems: 'center',
    borderRadius: radius.m,
    backgroundColor: colors.line,
  },
  moreText: { ...type.caption, textAlign: 'center' },
})
