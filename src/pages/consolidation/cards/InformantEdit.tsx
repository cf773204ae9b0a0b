/*
 * Edits the declaration on a card that folds, and offers several ways to fill it: typing, the fill
 * methods of the form, and a record picked from recent orders in a sheet. The values live in the
 * form state: input goes out through `form.edit` and is read back from `state`, while this
 * component keeps only the fold states, the loaded history and the busy flag. The rules in
 * `declareDefaultInfo` decide which fields appear. Both field tables go through the same `input`
 * function, so a field is added or moved in the tables.
 */
import { useEffect, useRef, useState } from 'react'
import { ScrollView, StyleSheet, View, type KeyboardTypeOptions } from 'react-native'

import { multiplication } from '@/base/decimal'
import { tpx } from '@/base/scale'
import { Chevron } from '@/components/Chevron'
import { Empty } from '@/components/Empty'
import { AutoHeightTextInput } from '@/components/form/AutoHeightTextInput'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { TitledSheet } from '@/components/overlays/TitledSheet'
import { Press } from '@/components/Press'
import { colors, radius, space, touchTarget, type } from '@/components/style'
import { Tip } from '@/components/Tip'
import { Txt } from '@/components/Txt'
import { TxtInput } from '@/components/TxtInput'
import { useBusy } from '@/components/useBusy'
import { useScreenActiveCheck } from '@/components/useScreenActiveCheck'
import { siteConfigs } from '@/config/site'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import { useShopSettings } from '@/store/hooks'
import { showError } from '@/utils/errors'

import type { ConsolidationForm } from '../form/controller'
import { isAllHidden, visibleFields, type DeclarationField } from '../form/declarationRules'
import type { DeclareDefaultInfo, FormState, FormValues } from '../types'
import { FoldButton, FormCard, FormRow } from './FormCard'
import { InformantHistoryItem, type DeclarationHistoryRecord } from './InformantHistoryItem'
import { useTranslations } from '@/components/useTranslations'

interface InformantEditProps {
  state: FormState
  /**
   * Narrowed to the three methods used here, so the card can't come to depend on the rest of the
   * controller.
   */
  form: Pick<ConsolidationForm, 'edit' | 'fillDeclaration' | 'autoFillDeclaration'>
}

interface Field {
  /**
   * The total price is excluded because it is computed from price and quantity and shown as plain
   * text.
   */
  field: Exclude<DeclarationField, 'declarationItemTotalPrice'>
  label: string
  /** Key of the text in the placeholder, if it differs from the label. */
  placeholderLabel?: string
  /**
   * Any value here also switches `inputMode` to decimal.
   */
  keyboard?: KeyboardTypeOptions
  /**
   * Chooses `AutoHeightTextInput` over `TxtInput`, and the text style that sets no minimum height.
   */
  isMultiline?: boolean
}

/**
 * The order here is the order on screen. Labels are keys under `text.` and can differ from the
 * field name: `declarationItemQt` is labelled with `text.declarationQuantity`.
 */
const goods: Field[] = [
  { field: 'declarationItemName', label: 'declarationItemName', isMultiline: true },
  { field: 'declarationItemNameEn', label: 'declarationItemNameEn', isMultiline: true },
  { field: 'declarationItemQt', label: 'declarationQuantity', keyboard: 'numeric' },
  { field: 'declarationItemPrice', label: 'declarationUnitPrice', keyboard: 'numeric' },
]
/**
 * Rendered only while the declarant section is open. The mobile phone has a text of its own for
 * the placeholder; the other fields reuse their label.
 */
const declarant: Field[] = [
  { field: 'declarationName', label: 'declarantName' },
  { field: 'declarationMobilePhone', label: 'phoneNumber', placeholderLabel: 'declarantPhoneNumber' },
  { field: 'declarationCardNo', label: 'declarantIdCardNumber' },
  { field: 'declarationTelephone', label: 'declarantPhone' },
  { field: 'declarationZipCode', label: 'zipCode' },
  { field: 'declarationAddress', label: 'address' },
]

/**
 * Builds the key of the rule from the field name: `declarationItemQt` reads
 * `declarationItemQt_Illustrate`. The casts are needed because TypeScript can't derive a known key
 * from the composed string. A field without an explanation gives undefined, and no tip is shown.
 */
const explanationOf = (rules: DeclareDefaultInfo, field: Field['field']) =>
  rules[`${field}_Illustrate` as keyof DeclareDefaultInfo] as string | undefined

/** The customs declaration: the goods and the declarant. */
export function InformantEdit({ state, form }: InformantEditProps) {
  const { formData, declareDefaultInfo, failedValidations } = state
  const isAutoFill = Boolean(useShopSettings()?.isAutoFormOneClickFill)
  // Pairs the member's choice with the `failedValidations` value at the time of that choice. If
  // the value in `state` then goes from 1 to 2, for example, the pair no longer matches and the
  // card counts as expanded. Pressing the fold button stores 2 together with the collapsed state,
  // so the card stays closed until the next failure.
  const [fold, setFold] = useState({
    expanded: !isAutoFill && Boolean(siteConfigs.defaultDeclarationIsExpanded),
    failedValidations,
  })
  // Each failed validation expands the card, so that the member sees its fields.
  const expanded = fold.expanded || fold.failedValidations !== failedValidations
  // Independent of the card's own fold, so it survives collapsing the card. The header of the
  // section shows the name and the mobile phone whether it is open or not.
  const [isDeclarantOpen, setIsDeclarantOpen] = useState(false)
  const [history, setHistory] = useState<DeclarationHistoryRecord[]>([])
  const [loading, run] = useBusy()
  const isScreenActive = useScreenActiveCheck()
  const sheet = useRef<PopupHandle>(null)
  const visible = visibleFields(declareDefaultInfo)
  const translate = useTranslations(goods.map(({ field }) => explanationOf(declareDefaultInfo, field)))

  // Runs after mounting, and again if the setting is turned on later or `form` is another object.
  // `form` must therefore keep its identity between renders, or each render would fill the
  // declaration again.
  useEffect(() => {
    if (isAutoFill) form.autoFillDeclaration()
  }, [isAutoFill, form])

  // Must stay below the hooks: React needs the same hooks in each render, and the rules can change
  // between renders.
  if (isAllHidden(visible)) return null

  const openHistory = () =>
    run(async () => {
      try {
        // Requests only the first ten orders; the sheet has no paging.
        const reply = await mainApi.queryOrdersOnPage({ pageNum: 1, pageSize: 10 })
        // No reply, or one that reports a failure, ends here: the sheet stays closed and the
        // earlier history is kept.
        if (!reply?.success) return showError(reply, 'feedback.loadFailed')
        // A successful reply without a list counts as an empty history, for which the sheet shows
        // `Empty`.
        setHistory((reply.data?.list as DeclarationHistoryRecord[] | undefined) ?? [])
        // The member may have left the screen during the request, and a sheet must not open over
        // another screen.
        if (isScreenActive()) sheet.current?.open()
      } catch (error) {
        showError(error, 'feedback.loadFailed')
      }
    })
  // Copies the goods and the buyer's message in a single edit. A value missing from the record
  // becomes an empty string, which clears the field, so the goods of two declarations don't get
  // mixed. The declarant's details stay as they are in the form.
  const applyRecord = (record: DeclarationHistoryRecord) => {
    sheet.current?.close()
    form.edit({
      declarationItemName: record.declarationItemName ?? '',
      declarationItemNameEn: record.declarationItemNameEn ?? '',
      declarationItemQt: record.declarationItemQt ?? '',
      declarationItemPrice: record.declarationItemPrice ?? '',
      buyerMessage: record.buyerMessage ?? '',
    })
  }

  // Renders one field, or nothing if the rules hide it. It is called as a function and not used as
  // a component: a component defined in here would be a new type in each render, so React would
  // remount the input and the member would lose focus while typing.
  const input = ({ field, label, placeholderLabel = label, keyboard, isMultiline }: Field) => {
    if (!visible[field]) return null
    const Input = isMultiline ? AutoHeightTextInput : TxtInput
    const explanation = explanationOf(declareDefaultInfo, field)
    // The input needs a string. Undefined, null and the number 0 become an empty one, so that the
    // placeholder shows.
    return (
      <View key={field}>
        <FormRow label={$t(`text.${label}`)}>
          <Input
            value={String(formData[field] || '')}
            onChangeText={(text) => form.edit({ [field]: text })}
            placeholder={$t('common.formCheck.pleaseInput{field}', { field: $t(`text.${placeholderLabel}`) })}
            label={$t(`text.${label}`)}
            inputMode={keyboard ? 'decimal' : undefined}
            keyboardType={keyboard}
            maxLength={field === 'declarationItemName' ? 500 : undefined}
            style={isMultiline ? styles.text : styles.input}
          />
        </FormRow>
        {explanation ? <Tip gray text={translate(explanation)} width="auto" /> : null}
      </View>
    )
  }

  // Collapsing removes the inputs and the two fill buttons, but loses no text, because the values
  // are in the form state.
  return (
    <FormCard
      title={$t('declaration.title')}
      actions={
        expanded ? (
          <View style={styles.actions}>
            <SmallButton text={$t('actions.oneClickFill')} onPress={form.fillDeclaration} />
            <SmallButton
              text={$t(loading ? 'messages.loading' : 'actions.fillFromCommonlyUsed')}
              disabled={loading}
              onPress={openHistory}
            />
          </View>
        ) : null
      }
    >
      {expanded ? (
        <>
          {goods.map(input)}
          {visible.declarationItemTotalPrice ? (
            <FormRow label={$t('text.declarationTotalPrice')}>
              <Txt style={[styles.input, styles.total]}>{declaredTotal(formData)}</Txt>
            </FormRow>
          ) : null}
          {declarant.some(({ field }) => visible[field]) ? (
            <Press
              aria-expanded={isDeclarantOpen}
              onPress={() => setIsDeclarantOpen(!isDeclarantOpen)}
              style={styles.declarant}
            >
              <Txt style={styles.declarantLabel}>{$t('text.declarant')}</Txt>
              <Txt numberOfLines={1} style={styles.declarantName}>
                {[formData.declarationName, formData.declarationMobilePhone].filter(Boolean).join(' ')}
              </Txt>
              <Chevron size={16} to={isDeclarantOpen ? 'up' : 'down'} />
            </Press>
          ) : null}
          {isDeclarantOpen ? declarant.map(input) : null}
        </>
      ) : null}
      <FoldButton
        expanded={expanded}
        text={
          expanded
            ? $t('actions.collapse')
            : $t(isAutoFill ? 'actions.openViewDetailFillDefault' : 'actions.expand')
        }
        onPress={() => setFold({ expanded: !expanded, failedValidations })}
      />

      <TitledSheet ref={sheet} height="80%" title={$t('declaration.commonlyUsedInfo')}>
        <ScrollView contentContainerStyle={styles.history}>
          {history.map((record) => (
            <InformantHistoryItem key={record.id} itemData={record} onItemClick={applyRecord} />
          ))}
          {history.length ? null : <Empty />}
        </ScrollView>
      </TitledSheet>
    </FormCard>
  )
}

/**
 * An empty or unreadable entry counts as 0, so the total remains a number while the member is
 * typing. A price of 12.5 and a quantity of 3 give 37.5; with the quantity still empty, the total
 * is 0.
 */
function declaredTotal({ declarationItemPrice, declarationItemQt }: FormValues): number {
  const [price, quantity] = [Number(declarationItemPrice) || 0, Number(declarationItemQt) || 0]
  return multiplication(price, quantity)
}

interface SmallButtonProps {
  text: string
  disabled?: boolean
  onPress: () => void
}

const SmallButton = ({ text, disabled, onPress }: SmallButtonProps) => (
  <Press small disabled={disabled} onPress={onPress} style={styles.button}>
    <Txt style={styles.buttonText}>{text}</Txt>
  </Press>
)

/**
 * `total` is added to `input`, and its line height equals the minimum height of the inputs, which
 * centres the text like theirs.
 */
const styles = StyleSheet.create({
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: space.m },
  button: {
    paddingHorizontal: space.s,
    paddingVertical: space.xs,
    borderWidth: 1,
    borderColor: colors.accent,
    borderRadius: radius.pill,
  },
  buttonText: { ...type.caption, color: colors.accent },
  text: { ...type.body, fontSize: tpx(13), textAlign: 'right' },
  input: {
    ...type.body,
    fontSize: tpx(13),
    minHeight: touchTarget,
    textAlign: 'right',
    textAlignVertical: 'center',
  },
  history: { paddingHorizontal: space.l },
  total: { lineHeight: touchTarget, color: colors.textFaint },
  declarant: { flexDirection: 'row', alignItems: 'center', gap: space.m, minHeight: touchTarget },
  declarantLabel: { ...type.body, color: colors.textSoft },
  declarantName: { ...type.body, flex: 1, textAlign: 'right' },
})
