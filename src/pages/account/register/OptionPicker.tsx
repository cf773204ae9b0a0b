import { useRef, useState, type ReactNode } from 'react'
import { StyleSheet } from 'react-native'

import { Chevron } from '@/components/Chevron'
import { LoadStatus } from '@/components/LoadStatus'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { TitledSheet } from '@/components/overlays/TitledSheet'
import { Press } from '@/components/Press'
import { OptionList } from '@/components/select/OptionList'
import { OptionRow } from '@/components/select/OptionRow'
import { OptionSearch } from '@/components/select/OptionSearch'
import { space, touchTarget } from '@/components/style'
import { $t } from '@/i18n/language'

import type { LoadedOptions, Option } from './registration'

interface OptionPickerProps extends LoadedOptions {
  /** Accessible name of the picker, and title of its list. */
  title: string
  value: string
  onChange: (option: Option) => void
  /** Reloads options that failed to load. */
  retry?: () => void
  /** Translates the label of an option. */
  textOf?: (label: string) => string
  /** Renders the closed picker. */
  children: (chosen: string | undefined) => ReactNode
  fill?: boolean
}

/** Select field with a searchable list. The search finds original and translated labels. */
export function OptionPicker({
  title,
  options,
  status,
  value,
  onChange,
  retry,
  textOf = (label) => label,
  children,
  fill,
}: OptionPickerProps) {
  const sheet = useRef<PopupHandle>(null)
  const [word, setWord] = useState('')
  const chosen = options.find((option) => option.value === value)

  const open = () => {
    if (status === 'failed') retry?.()
    setWord('')
    sheet.current?.open()
  }
  const pick = (option: Option) => {
    sheet.current?.close()
    onChange(option)
  }
  const wanted = word.trim().toLowerCase()
  const found = options.filter(({ label }) => `${label} ${textOf(label)}`.toLowerCase().includes(wanted))
  const failed = status === 'failed'
  return (
    <>
      <Press role="combobox" label={title} onPress={open} style={[styles.closed, fill && styles.fill]}>
        {children(chosen && textOf(chosen.label))}
        <Chevron to="down" />
      </Press>
      <TitledSheet ref={sheet} title={title} height="75%" showCloseButton>
        <OptionSearch value={word} onChangeText={setWord} placeholder={$t('actions.search')} />
        <OptionList
          options={found}
          keyOf={({ label }) => label}
          renderOption={(option) => (
            <OptionRow label={textOf(option.label)} chosen={option === chosen} onPress={() => pick(option)} />
          )}
          empty={
            <LoadStatus
              loading={status === 'loading'}
              text={$t(failed ? 'common.loadError' : 'messages.noData')}
              onRetry={failed ? retry : undefined}
            />
          }
          style={styles.fill}
        />
      </TitledSheet>
    </>
  )
}

const styles = StyleSheet.create({
  closed: { flexDirection: 'row', alignItems: 'center', gap: space.xs, minHeight: touchTarget },
  fill: { flex: 1 },
})
