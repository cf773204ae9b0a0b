/*
 * Shows the member's stored bank account and ID card photos, and lets the member change or remove
 * them. The screen loads the fund record, passes its card fields to a form, and supplies `store`,
 * which adds the ids of the user and the record. Removal uses the same `store` with empty strings,
 * and one busy flag covers both actions. Saving requires consent, which is kept in member storage:
 * without it, the first attempt opens a notice sheet, whose button records the consent and starts
 * the save again.
 */
import { useRef, useState } from 'react'
import { Platform, StyleSheet, View } from 'react-native'

import { memberStorage } from '@/base/memberStorage'
import { tpx } from '@/base/scale'
import { StickyFooter } from '@/components/StickyFooter'
import { FormScroll } from '@/components/form/FormScroll'
import { LoadStatus } from '@/components/LoadStatus'
import { PrimaryButton } from '@/components/PrimaryButton'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { Card } from '@/components/rows/Card'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, space, touchTarget, type } from '@/components/style'
import { Checkbox } from '@/components/Checkbox'
import { Txt } from '@/components/Txt'
import { TxtInput } from '@/components/TxtInput'
import { useBusy } from '@/components/useBusy'
import { useDelayedGoBack } from '@/components/useDelayedGoBack'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import type { MallFundInfo } from '@/services/mallApi/types'
import { useAppSelector } from '@/store/hooks'
import { confirmAlert } from '@/utils/confirmAlert'
import { errorText, showError } from '@/utils/errors'
import { urlToPage } from '@/utils/linkAction'
import { showToast } from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'

import { storeCard } from './bankCard'
import { IdCardPhotos, idCardSides } from './IdCardPhotos'
import { NoticeSheet } from './NoticeSheet'
import { useGoldFund } from './useGoldFund'

/**
 * Consent is recorded by the presence of a value under this key. Withdrawing it removes the entry
 * instead of storing a "no".
 */
const agreedKey = 'allowWaitPay'

/**
 * Each entry holds a field name, the key of its label and the key of its placeholder. The order is
 * that of the rows on the screen.
 */
const lines = [
  ['userBankName', 'goldRecharge.accountName', 'goldRecharge.enterAccountName'],
  ['userBankingInstitutionName', 'goldRecharge.bank', 'goldRecharge.enterBank'],
  ['userBankingInstitutionSubbranchName', 'goldRecharge.branchName', 'goldRecharge.enterBranchName'],
  ['userBankAccount', 'goldRecharge.accountNumber', 'goldRecharge.enterAccountNumber'],
] as const

/**
 * Derived from the two tables, so a new entry there also joins the form's state and the fields
 * that a removal empties.
 */
type CardField = (typeof lines)[number][0] | (typeof idCardSides)[number][0]

type BankCard = Record<CardField, string>

/**
 * Picks the card fields and turns missing ones into empty strings: a fund with id 7 and the name
 * "Wang" gives "Wang", empty strings for the other fields, and no id. Without an argument it
 * returns an empty card, which `storeCard` takes as a removal.
 */
const cardOf = (fund: MallFundInfo = {}) =>
  Object.fromEntries([...lines, ...idCardSides].map(([field]) => [field, fund[field] ?? ''])) as BankCard

/** The required fields, each with its error message. */
const requiredFields: [CardField, string][] = [
  ['userBankName', 'goldRecharge.enterAccountName'],
  ['userBankAccount', 'goldRecharge.enterAccountNumber'],
  ['idCardFront', 'goldRecharge.uploadIdCardFront'],
  ['idCardBack', 'goldRecharge.uploadIdCardBack'],
]

/** The bank account from which the member pays for gold. */
export default function SetBankCard() {
  const [busy, run] = useBusy()
  /**
   * Number of removals. Reloads the form after each removal, so that "Confirm" does not store the removed card again.
   */
  const [removalCount, setRemovalCount] = useState(0)
  const fund = useGoldFund([removalCount])
  // The form is mounted only once `fund.data` is there, with the JSON text of this card as its
  // key. If a reload brings different values, the form starts anew and drops what was typed. Equal
  // values keep it.
  const card = cardOf(fund.data)
  const userId = useAppSelector((state) => state.user.id)
  // The parameter hides the loaded card of the same name: the form passes its edited values, and
  // `unbind` passes an empty card.
  const store = (card: BankCard) => storeCard({ ...card, userId, id: fund.data?.id })

  const unbind = async () => {
    // Asks twice, one question after the other. Declining either one ends the removal before a
    // request is sent.
    if (!(await confirmAlert($t('common.tip'), $t('goldRecharge.unbindAccount')))) return
    if (!(await confirmAlert($t('common.alert.prompt'), $t('goldRecharge.confirmUnbind')))) return
    try {
      // The empty card also covers the ID card photos, so they are removed together with the bank
      // account.
      const reply = await store(cardOf())
      if (!reply.success) return showToast(errorText(reply, 'goldRecharge.unbindFailed'))
      showToast($t('goldRecharge.unbindSuccess'))
    } catch (error) {
      showError(error, 'goldRecharge.unbindFailed')
    }
    // Also reached after an exception, when it may be unknown whether the card was removed.
    // Loading again then shows what is really stored. A refused removal has returned above and
    // keeps the form as it is.
    setRemovalCount(removalCount + 1)
  }

  return (
    <View style={styles.screen}>
      <ScreenHeader
        title={$t('goldRecharge.setRechargeAccount')}
        rightIcon="shareMore"
        rightLabel={$t('goldRecharge.unbindAccount')}
        onRightClick={() => void run(unbind)}
      />
      {fund.data ? (
        <CardForm
          key={JSON.stringify(card)}
          initial={card}
          busy={busy}
          onSave={(save) => void run(save)}
          store={store}
        />
      ) : (
        <LoadStatus loading={fund.loading} error={fund.error} onRetry={fund.reload} />
      )}
    </View>
  )
}

interface CardFormProps {
  initial: BankCard
  busy: boolean
  /**
   * Receives the save as a function and runs it under the busy flag of the screen, which `unbind`
   * uses too.
   */
  onSave: (save: () => Promise<unknown>) => void
  store: (card: BankCard) => ReturnType<typeof storeCard>
}

function CardForm({ initial, busy, onSave, store }: CardFormProps) {
  const [card, setCard] = useState(initial)
  const [agreed, setAgreed] = useState(() => Boolean(memberStorage.getItem(agreedKey)))
  // Stays true after a successful save, so that the form and the button remain locked until the
  // delayed return to the former screen.
  const [isSaved, setIsSaved] = useState(false)
  const consent = useRef<PopupHandle>(null)
  const leaveLater = useDelayedGoBack()
  // Builds on the latest state instead of the rendered card, so that two changes before the next
  // render are both kept.
  const change = (field: CardField, value: string) => setCard((before) => ({ ...before, [field]: value }))

  // Changes storage and state together, because the checkbox is drawn from the state while `save`
  // reads the storage.
  const agree = (agrees: boolean) => {
    if (agrees) memberStorage.setItem(agreedKey, '1')
    else memberStorage.removeItem(agreedKey)
    setAgreed(agrees)
  }
  const save = async () => {
    if (isSaved) return
    // Reads the storage and not `agreed`: the notice sheet calls `save` from a render in which
    // `agreed` is still false, so the state would open the sheet again.
    if (!memberStorage.getItem(agreedKey)) return consent.current?.open()
    // Names only the first missing field, in the order of `requiredFields`. The bank and its
    // branch are not in that list and may stay empty.
    const missingField = requiredFields.find(([field]) => !card[field])
    if (missingField) return showToast($t(missingField[1]))
    try {
      const reply = await store(card)
      // A refusal and an exception both leave `isSaved` false, so the member can correct the card
      // and confirm again.
      if (!reply.success) return showError(reply, 'goldRecharge.modifyBankInfoFailed')
      setIsSaved(true)
      leaveLater()
    } catch (error) {
      showError(error, 'common.messages.networkError')
    }
  }

  return (
    <>
      <FormScroll busy={busy || isSaved} contentContainerStyle={styles.content}>
        <Card>
          {lines.map(([field, label, placeholder], index) => (
            <View key={field} style={[styles.line, index > 0 && styles.parted]}>
              <Txt style={styles.label}>{$t(label)}</Txt>
              <TxtInput
                label={$t(label)}
                value={card[field]}
                onChangeText={(text) => change(field, text)}
                placeholder={$t(placeholder)}
                style={styles.input}
              />
            </View>
          ))}
        </Card>
        <IdCardPhotos card={card} onChange={change} />
        <View style={styles.safety}>
          <Picture source={loadImage('safe')} fit="contain" style={styles.icon} />
          <Txt style={styles.soft}>{$t('goldRecharge.idCardSecurityNotice')}</Txt>
        </View>
        <View style={styles.row}>
          <Press role="checkbox" aria-checked={agreed} onPress={() => agree(!agreed)} style={styles.consent}>
            <Checkbox isSelected={agreed} />
            <Txt style={type.body}>{$t('goldRecharge.readAndAgree')}</Txt>
          </Press>
          <NoticeLink />
        </View>
      </FormScroll>
      <StickyFooter>
        <PrimaryButton
          text={$t('goldRecharge.confirm')}
          busy={busy || isSaved}
          onPress={() => onSave(save)}
          style={styles.save}
        />
      </StickyFooter>
      <NoticeSheet
        ref={consent}
        title={$t('goldRecharge.readAndAgree')}
        button={$t('goldRecharge.agreeAndContinue')}
        onConfirm={() => {
          // The consent has to be in storage before `save` runs, as `save` checks it there.
          agree(true)
          onSave(save)
        }}
      >
        <View style={styles.row}>
          <Txt style={type.body}>{$t('goldRecharge.readAndAgree')}</Txt>
          <NoticeLink />
        </View>
      </NoticeSheet>
    </>
  )
}

/** Native: the notice is a screen of the mini program. Web: it is a page design of the shop. */
const openNotice = () =>
  Platform.OS === 'web'
    ? navigationService.navigate('ActiveDetailPage', { url: 'WaitPayRule' })
    : urlToPage({ type: 'appPage', value: '/pages/mall/center/WaitPayRule' })

/**
 * Stands beside the checkbox and not inside it, so that opening the notice does not change the
 * consent. The notice sheet uses the same link.
 */
const NoticeLink = () => (
  <Press role="link" onPress={openNotice} style={styles.notice}>
    <Txt style={styles.link}>{$t('goldRecharge.procurementNotice')}</Txt>
  </Press>
)

/**
 * `parted` applies from the second row on, which puts lines between the rows but none above the
 * first.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  content: { padding: space.m, gap: space.l, paddingBottom: space.xxl },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.m, minHeight: tpx(50) },
  parted: { borderTopWidth: 1, borderTopColor: colors.line },
  label: { ...type.body, color: colors.textSoft, maxWidth: '45%' },
  input: { flex: 1, minWidth: 0, height: touchTarget, textAlign: 'right' },
  row: { flexDirection: 'row', alignItems: 'center', flexWrap: 'wrap', gap: space.s },
  safety: { flexDirection: 'row', gap: space.s },
  icon: { width: tpx(18), height: tpx(18) },
  soft: { ...type.caption, flexShrink: 1, color: colors.textSoft },
  consent: { flexDirection: 'row', alignItems: 'center', gap: space.s, minHeight: touchTarget },
  notice: { minHeight: touchTarget, justifyContent: 'center' },
  link: { ...type.body, color: colors.accent },
  save: { flex: 1 },
})
