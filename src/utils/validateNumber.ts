import { parseAmount } from '@/base/decimal'
import { $t } from '@/i18n/language'

/** Why a form waits for its member: what he typed for a number is none. `label` is the key of the field's label. */
export const validateNumber = (label: string, typed: string) =>
  typed.trim() && parseAmount(typed) === undefined
    ? $t('common.formCheck.notANumber', { field: $t(label), typed })
    : undefined
