import { useRef } from 'react'
import { StyleSheet } from 'react-native'

import { Chevron } from '@/components/Chevron'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { TitledSheet } from '@/components/overlays/TitledSheet'
import { Press } from '@/components/Press'
import { FieldText } from '@/components/select/FieldText'
import { OptionList } from '@/components/select/OptionList'
import { OptionRow } from '@/components/select/OptionRow'
import { space, touchTarget } from '@/components/style'
import { $t } from '@/i18n/language'

import { cargoTypes, type CargoType } from './importLines'

interface CargoTypeFieldProps {
  value?: CargoType
  onChange: (value: CargoType | undefined) => void
}

const nameOf = (cargoType: CargoType) => $t(`taobaoOrderSubmit.${cargoType}`)
/** Returns the name of a cargo type without the examples in brackets. */
const shortNameOf = (cargoType: CargoType) => nameOf(cargoType).split(/\s*[(（]/)[0]

/** Optional field for the cargo type. A second tap on an option clears it. */
export function CargoTypeField({ value, onChange }: CargoTypeFieldProps) {
  const sheet = useRef<PopupHandle>(null)
  const choose = (cargoType: CargoType) => {
    onChange(cargoType === value ? undefined : cargoType)
    sheet.current?.close()
  }
  return (
    <>
      <Press onPress={() => sheet.current?.open()} style={styles.field}>
        <FieldText
          text={value ? shortNameOf(value) : ''}
          placeholder={$t('common.optional')}
          style={styles.text}
        />
        <Chevron />
      </Press>
      <TitledSheet ref={sheet} title={$t('taobaoOrderSubmit.cargoType')} height="70%" showCloseButton>
        <OptionList
          options={cargoTypes}
          keyOf={(cargoType) => cargoType}
          renderOption={(cargoType) => (
            <OptionRow
              label={nameOf(cargoType)}
              isSelected={cargoType === value}
              onPress={() => choose(cargoType)}
            />
          )}
        />
      </TitledSheet>
    </>
  )
}

const styles = StyleSheet.create({
  field: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: space.xs, minHeight: touchTarget },
  text: { flex: 1, textAlign: 'right' },
})
