/*
 * Searches purchase orders by keyword. The typed text and the searched filters are separate
 * states, so typing alone leaves the results as they are until the member submits. Until there is
 * a first search, a hint stands in place of the results.
 */
import { useState } from 'react'
import { Keyboard, StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { LoadStatus } from '@/components/LoadStatus'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { ScreenHeader } from '@/components/ScreenHeader'
import type { ScreenProps } from '@/components/screenMap'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { TxtInput } from '@/components/TxtInput'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { showAlert } from '@/utils/messages'

import { OrderPages } from './orders/OrderPages'

export default function OrderSearch({ route }: ScreenProps<'TbGlobalSearchList'>) {
  // A keyword from the route fills the field and is searched at once; without one, the field takes
  // the focus instead.
  const { keyWord = '' } = route.params ?? {}
  const [text, setText] = useState(keyWord)
  const [searched, setSearched] = useState(keyWord ? { keyWord } : undefined)
  // Spaces around the text don't count: " shoe " is searched as "shoe", and spaces alone are
  // treated as no keyword.
  const word = text.trim()

  // Runs from both the keyboard's search key and the button. A blank keyword brings up an alert
  // and leaves the earlier results in place.
  const search = () => {
    if (!word) return showAlert($t('common.tip'), $t('orderList.pleaseInputSearchKeyword'))
    Keyboard.dismiss()
    // This is a new object even when the word is the same as before, so a repeated search also
    // changes the filters that the pages receive.
    setSearched({ keyWord: word })
  }
  // `filtersAfterChange` gives the word now in the field, even if it wasn't submitted, and falls
  // back to the last searched filters when the field is blank.
  return (
    <View style={styles.screen}>
      <ScreenHeader leftWidth={tpx(44)} rightWidth={0}>
        <View style={styles.row}>
          <View style={styles.box}>
            <Picture source={loadImage('search')} fit="contain" style={styles.icon} />
            <TxtInput
              value={text}
              onChangeText={setText}
              onSubmitEditing={search}
              returnKeyType="search"
              autoFocus={!keyWord}
              placeholder={$t('orderList.searchOrder')}
              style={styles.field}
            />
          </View>
          <Press small onPress={search}>
            <Txt style={styles.button}>{$t('goods.search')}</Txt>
          </Press>
        </View>
      </ScreenHeader>
      {searched ? (
        <OrderPages filters={searched} filtersAfterChange={() => (word ? { keyWord: word } : searched)} />
      ) : (
        <View style={styles.hint}>
          <LoadStatus text={$t('orderList.pleaseInputSearchKeyword')} />
        </View>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  box: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    height: tpx(34),
    paddingHorizontal: space.m,
    borderRadius: radius.pill,
    backgroundColor: colors.field,
  },
  icon: { width: tpx(16), height: tpx(16) },
  field: { ...type.body, flex: 1 },
  button: { ...type.body, color: colors.accent },
  hint: { flex: 1, justifyContent: 'center' },
})
