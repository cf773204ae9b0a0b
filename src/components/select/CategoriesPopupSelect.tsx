/*
 * Offers a choice in two steps within one sheet. `groupName` decides what the sheet lists: the
 * groups, or the categories of the selected group. Selecting a category reports its name and
 * closes the sheet, while the return to the groups waits until the next opening. The selected
 * value itself belongs to the parent, which has to pass it back for the field and the mark in the
 * list to change.
 */
import { useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'

import type { PopupHandle } from '../overlays/popupHandle'
import { TitledSheet } from '../overlays/TitledSheet'
import { Picture } from '../Picture'
import { Press } from '../Press'
import { colors, space, touchTarget, type } from '../style'
import { Txt } from '../Txt'
import { categories } from './categories'
import { FieldText } from './FieldText'
import { OptionList } from './OptionList'
import { OptionRow } from './OptionRow'

export interface CategoriesPopupSelectProps {
  /**
   * Name of a category, without its group. It doesn't decide which group the sheet opens with.
   */
  value?: string
  placeholder?: string
  onValueChange: (name: string) => void
}

/** Field for the content of a parcel: the member selects a group, then a category in it. */
export function CategoriesPopupSelect({
  value = '',
  placeholder,
  onValueChange,
}: CategoriesPopupSelectProps) {
  const sheet = useRef<PopupHandle>(null)
  // A ref, as it only matters at the next opening and needs no render.
  const hasSelected = useRef(false)
  const [groupName, setGroupName] = useState<string>()
  // Groups are found by name, so names must be unique. Without a name or a match this is
  // undefined, and the sheet lists the groups.
  const group = categories.find(({ name }) => name === groupName)

  const open = () => {
    // After a selection, the sheet opens with the list of groups again. If it was only closed, it opens unchanged.
    if (hasSelected.current) setGroupName(undefined)
    // Makes the reset happen once per selection: if the member then enters a group and closes the
    // sheet without selecting, the next opening shows that group again.
    hasSelected.current = false
    sheet.current?.open()
  }
  const select = (name: string) => {
    // Only notes the selection. Clearing the group here would switch the list back to the groups
    // while the sheet is still closing.
    hasSelected.current = true
    onValueChange(name)
    sheet.current?.close()
  }
  // The key of the category list makes React mount a new list for each group, so no state such as
  // the scroll position carries over. An empty `placeholder` also falls back to the default text.
  return (
    <>
      <Press onPress={open} style={styles.field}>
        <FieldText
          text={value}
          placeholder={
            placeholder || $t('common.formCheck.pleaseSelect{field}', { field: $t('goods.productType') })
          }
          style={styles.text}
        />
      </Press>
      <TitledSheet ref={sheet} title={$t('categories.selectShippingType')} height={tpx(500)} showCloseButton>
        {group ? (
          <>
            <View style={styles.header}>
              <Press onPress={() => setGroupName(undefined)} style={styles.back}>
                <Picture
                  source={loadImage('back')}
                  tint={colors.textFaint}
                  fit="contain"
                  style={styles.arrow}
                />
                <Txt style={styles.backText}>{$t('actions.back')}</Txt>
              </Press>
              <Txt numberOfLines={1} style={styles.group}>
                {group.name}
              </Txt>
              <View style={styles.balance} />
            </View>
            <OptionList
              key={group.name}
              options={group.subcategories}
              keyOf={(name) => name}
              renderOption={(name) => (
                <OptionRow label={name} isSelected={name === value} onPress={() => select(name)} />
              )}
              style={styles.list}
            />
          </>
        ) : (
          <OptionList
            options={categories}
            keyOf={({ name }) => name}
            renderOption={({ name }) => (
              <OptionRow label={name} icon="arrow" onPress={() => setGroupName(name)} />
            )}
            style={styles.list}
          />
        )}
      </TitledSheet>
    </>
  )
}

/**
 * `balance` is an empty view as wide as the minimum of `back`, on the other side of the group
 * name. It keeps the name centred: change both widths together.
 */
const styles = StyleSheet.create({
  field: { flex: 1, minHeight: touchTarget, justifyContent: 'center' },
  text: { textAlign: 'right' },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: space.l,
    borderBottomWidth: 1,
    borderBottomColor: colors.line,
  },
  back: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    minWidth: tpx(60),
    minHeight: touchTarget,
  },
  arrow: { width: tpx(16), height: tpx(16) },
  backText: { ...type.body, color: colors.textFaint },
  group: { ...type.subtitle, flex: 1, textAlign: 'center' },
  balance: { width: tpx(60) },
  list: { flex: 1 },
})
