/*
 * Placeholder for a goods list without items, with a text and a button that asks the caller to
 * load again.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Empty } from '@/components/Empty'
import { Press } from '@/components/Press'
import { radius } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'

/**
 * Holds no state of its own, so the caller decides what refreshing means and when this view
 * disappears.
 */
export function GoodsEmpty({ onRefresh }: { onRefresh: () => void }) {
  // The button calls `onRefresh` through a wrapper, so the press event isn't passed on as an
  // argument.
  return (
    <Empty iconType="goods" tipText="">
      <View style={styles.below}>
        <Txt style={styles.text}>{$t('text.noGoods')}</Txt>
        <Press onPress={() => onRefresh()} style={styles.button}>
          <Txt style={styles.buttonText}>{$t('actions.refresh')}</Txt>
        </Press>
      </View>
    </Empty>
  )
}

const styles = StyleSheet.create({
  below: { alignItems: 'center', marginBottom: tpx(50) },
  text: { fontSize: tpx(14), color: '#7e8a9d' },
  button: {
    marginTop: tpx(20),
    paddingVertical: tpx(5),
    paddingHorizontal: tpx(12),
    borderRadius: radius.pill,
    backgroundColor: '#fd6302',
  },
  buttonText: { fontSize: tpx(14), color: '#fff' },
})
