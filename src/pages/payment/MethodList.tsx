import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { LoadStatus } from '@/components/LoadStatus'
import { space } from '@/components/style'
import { $t } from '@/i18n/language'

import { MethodRow, type MethodRowProps } from './MethodRow'
import type { PayMethod } from './payMethods'

interface MethodListProps extends Omit<MethodRowProps, 'method' | 'selected' | 'onSelect'> {
  methods: PayMethod[]
  selected?: PayMethod
  onSelect: (value: string) => void
  loading: boolean
  /** Set if the methods failed to load. */
  loadingError?: { error: unknown; onRetry: () => void }
  /** A payment method above the others, shown even if those fail to load. */
  children?: ReactNode
}

/** The payment methods, or the reason why there are none. */
export function MethodList({
  methods,
  selected,
  onSelect,
  loading,
  loadingError,
  children,
  ...row
}: MethodListProps) {
  const note = <LoadStatus loading={loading} {...(loadingError ?? { text: $t('text.noData') })} />
  if (!methods.length && !children) return note
  return (
    <View role="radiogroup" style={styles.list}>
      {children}
      {methods.map((method) => (
        <MethodRow
          key={method.value}
          method={method}
          selected={method === selected}
          onSelect={() => onSelect(method.value)}
          {...row}
        />
      ))}
      {!methods.length && (loading || loadingError) ? note : null}
    </View>
  )
}

const styles = StyleSheet.create({ list: { gap: space.s } })
