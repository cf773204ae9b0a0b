/*
 * Draws one waybill as a card: its number with a copy button on top, and its events as steps
 * below. The caller supplies the texts that differ between screens, so the full screen and the
 * popup can share it.
 */
import { StyleSheet, View } from 'react-native'

import { Steps } from '@/components/form/Steps'
import { Press } from '@/components/Press'
import { Card } from '@/components/rows/Card'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import type { WaybillTrajectory } from '@/services/mainApi/types'
import { copyText } from '@/utils/copyText'

interface WaybillCardProps {
  waybill: WaybillTrajectory
  /** Label of the waybill number. */
  label: string
  /**
   * Takes the place of the steps when the waybill has no events.
   */
  emptyText: string
}

/** The tracking events of a parcel on its last leg. The last event is the current one. */
export function WaybillCard({ waybill: { waybillNo, infoResDTOS }, label, emptyText }: WaybillCardProps) {
  // A missing or malformed list becomes an empty one. The active step is the last index, so three
  // events mark step 2, counted from 0.
  const events = Array.isArray(infoResDTOS) ? infoResDTOS : []
  return (
    <Card style={styles.card}>
      <View style={styles.head}>
        <Txt selectable numberOfLines={1} style={styles.number}>{`${label}: ${waybillNo || '--'}`}</Txt>
        {waybillNo ? (
          <Press small label={`${$t('text.copy')} ${waybillNo}`} onPress={() => copyText(waybillNo)}>
            <Txt style={styles.copy}>{$t('text.copy')}</Txt>
          </Press>
        ) : null}
      </View>
      {events.length ? (
        <Steps
          options={events.map(({ outerOpDesc = '', opTime = '' }) => ({ title: outerOpDesc, desc: opTime }))}
          active={events.length - 1}
        />
      ) : (
        <Txt style={styles.empty}>{emptyText}</Txt>
      )}
    </Card>
  )
}

/**
 * The number takes the free width of the head and is cut to one line, which leaves room for the
 * copy button.
 */
const styles = StyleSheet.create({
  card: { gap: space.m, paddingVertical: space.l },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  number: { ...type.strong, flex: 1 },
  copy: { ...type.body, color: colors.accent },
  empty: { ...type.body, paddingVertical: space.m, textAlign: 'center', color: colors.textFaint },
})
