import { parseAmount } from '@/base/decimal'
import { $t } from '@/i18n/language'

/** Returns a validation error if an input isn't a number. `label` is the translation key of the field's label. */
export const validateNumber = (label: string, typed: string) =>
  typed.trim() && parseAmount(typed) === undefined
    ? $t('common.formCheck.notANumber', { field: $t(label), typed })
    : undefined
