/*
 * Draws an invoice status code as a small coloured tag with a translated name.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import type { Id } from '@/services/mainApi/types'

const orange = { color: '#FF9100', backgroundColor: '#FFF5E6' }
const blue = { color: '#1176EA', backgroundColor: '#E6F4FF' }
const red = { color: '#FF4D4F', backgroundColor: '#FFEAEA' }

/**
 * Keys are the status codes, and `name` is the last part of the translation key
 * `invoice.status.…`, so a new code needs both an entry here and a text there.
 */
const states: Record<string, { name: string; style: typeof orange }> = {
  0: { name: 'pending', style: orange },
  1: { name: 'approved', style: orange },
  2: { name: 'completed', style: blue },
  3: { name: 'rejected', style: red },
  4: { name: 'failed', style: red },
}

export function InvoiceStatus({ status = 0 }: { status?: Id }) {
  // The parameter default covers only undefined, so `?? 0` is needed for null; both show as
  // pending. A code without an entry, such as 9, is shown as the bare code in orange.
  const state = states[status ?? 0]
  const { color, backgroundColor } = state?.style ?? orange
  return (
    <View style={[styles.tag, { borderColor: color, backgroundColor }]}>
      <Txt style={[type.caption, { color }]}>{state ? $t(`invoice.status.${state.name}`) : status}</Txt>
    </View>
  )
}

const styles = StyleSheet.create({
  tag: {
    paddingHorizontal: space.s,
    paddingVertical: tpx(1),
    borderWidth: StyleSheet.hairlineWidth,
    borderRadius: radius.s,
  },
})
