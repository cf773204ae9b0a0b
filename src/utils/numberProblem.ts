import { isUnreadable } from '@/base/decimal'
import { $t } from '@/i18n/language'

/** Why a form waits for the number in a field: what was typed there is none. `label` is the key of the field's label. */
export const numberProblem = (label: string, typed: string) =>
  isUnreadable(typed) ? $t('common.formCheck.notANumber', { field: $t(label), typed }) : undefined
