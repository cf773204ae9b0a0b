/*
 * Shows a dialog in which a member corrects the goods and remark of one parcel. The parcel is
 * loaded when the dialog mounts, and the member's edits are kept apart from it and laid over it on
 * each render. Saving sends the merged form; on failure the dialog stays open with the edits. On
 * success the order matters: screens holding a copy get the new goods at once, then the reloaded
 * record is stored, then the lists are told to refresh, and the dialog closes last.
 */
import { useEffect, useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { ButtonRow } from '@/components/ButtonRow'
import { AutoHeightTextInput } from '@/components/form/AutoHeightTextInput'
import { FormScroll } from '@/components/form/FormScroll'
import { LoadStatus } from '@/components/LoadStatus'
import { CenterPanel } from '@/components/overlays/CenterPanel'
import { LabelRow } from '@/components/rows/LabelRow'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useBusy } from '@/components/useBusy'
import { useLoad } from '@/components/useLoad'
import { $t } from '@/i18n/language'
import type { Id, MemberPackage } from '@/services/mainApi/types'
import { getTransfersTextByKey } from '@/services/translation'
import { errorText } from '@/utils/errors'
import { showAlert } from '@/utils/messages'
import { notifyListsChanged } from '@/utils/notifyListsChanged'

import { FormCard, FormRow } from '../forecast/ForecastForm'
import { declarationOf, findParcel, saveDeclaration } from './declaration'
import { declaredTotal } from './declaredLines'
import { DeclaredLinesEditor } from './DeclaredLinesEditor'
import { notifyGoodsSaved, storeEditedParcel } from './editedParcel'

/**
 * Nothing is rendered without an `id`, and an `id` of 0 or an empty string counts as none.
 */
interface DeclarationEditItemFormCompProps {
  visible: boolean
  id?: Id
  onClose: () => void
}

const placeholderKey = 'common.messages.pleaseInput'

/** Dialog to edit the declared goods of a parcel. */
export function DeclarationEditItemFormComp({ visible, id, onClose }: DeclarationEditItemFormCompProps) {
  // With a `key`, each parcel has its own form, so that input is never saved to another parcel.
  return visible && id ? <Dialog key={String(id)} id={id} onClose={onClose} /> : null
}

/** Stores the saved parcel for other screens. Errors are only logged, since the goods themselves have been saved. */
async function storeSavedParcel(id: Id) {
  // Catching here keeps a failed reload from rejecting in `save`, which would otherwise skip
  // refreshing the lists and closing the dialog.
  try {
    const { success, data } = await findParcel(id)
    // A reply without success or data leaves whatever was stored before in place.
    if (success && data) storeEditedParcel({ idx: 0, data })
  } catch (error) {
    console.warn('The saved parcel failed to reload:', String(error))
  }
}

/**
 * Mounted only while visible, so closing it drops unsaved edits and opening it again loads the
 * parcel afresh.
 */
function Dialog({ id, onClose }: { id: Id; onClose: () => void }) {
  const { data: parcel, loading, error, reload } = useLoad(() => findParcel(id), [id])
  // Holds just the fields the member has touched; an empty object means that the form equals the
  // loaded parcel.
  const [changes, setChanges] = useState<Partial<ReturnType<typeof declarationOf>>>({})
  const [saving, run] = useBusy()
  // Saving goes on after the dialog is unmounted, so the code after the awaits needs a ref to
  // learn whether it is still mounted.
  const isOpen = useRef(false)
  // The effect sets the flag to true itself, since React's Strict Mode runs the cleanup and then
  // the effect again in development; an initial value of true would be left at false.
  useEffect(() => {
    isOpen.current = true
    return () => void (isOpen.current = false)
  }, [])
  // Stays undefined until the parcel is there. Edited fields win, even empty ones: with a loaded
  // remark "gift" and changes of { remark: '' }, the form shows an empty remark and the loaded
  // lines.
  const form = parcel && { ...declarationOf(parcel), ...changes }
  // Merges into the latest state, so that two changes before the next render, such as one to the
  // lines and one to the remark, are both kept.
  const change = (next: typeof changes) => setChanges((latest) => ({ ...latest, ...next }))

  const save = () => {
    // The confirm button stays enabled while the parcel loads, so a press at that time gets this
    // message instead of sending anything.
    if (loading) return showAlert($t('messages.didNotReSubmit'))
    if (!parcel || !form) return
    void run(async () => {
      try {
        // No customs code is sent, so if the response is lost, the check in `saveDeclaration`
        // compares the goods and the remark but accepts any customs code.
        const reply = await saveDeclaration({
          detailList: form.lines,
          id: parcel.id,
          remark: form.remark,
        })
        if (!reply.success) return showAlert('Error', errorText(reply, 'common.messages.updateFail'))
        showAlert('Success', getTransfersTextByKey(reply.msg) || $t('common.messages.updateSuccess'))
      } catch (failure) {
        return showAlert('Error', errorText(failure, 'common.messages.updateFail'))
      }
      // Sent before the reload below, so that other screens get the new goods even if that reload
      // fails.
      notifyGoodsSaved(parcel, { detailList: form.lines })
      // Awaited so that the attempt to store the new record is over before lists refresh and the
      // dialog closes.
      await storeSavedParcel(parcel.id)
      // Home screens may contain several parcel lists, of which `onClose` reloads only one.
      notifyListsChanged()
      // The member may have closed this dialog meanwhile, and opened the dialog of another parcel.
      if (isOpen.current) onClose()
    })
  }

  // The buttons stay outside the form, so the member can cancel while the parcel loads or after
  // loading has failed.
  return (
    <CenterPanel visible label={$t('text.modify')} onRequestClose={onClose} style={styles.panel}>
      {form ? (
        <FormScroll busy={saving} style={styles.scroll} contentContainerStyle={styles.content}>
          <Head parcel={parcel} />
          <DeclaredLinesEditor
            lines={form.lines}
            onChange={(lines) => change({ lines })}
            placeholderKey={placeholderKey}
            priceLabel={`${$t('goods.unitPrice')}(￥)`}
          />
          <FormCard>
            <LabelRow label={`${$t('goods.totalPrice')}(¥)`}>
              <Txt style={styles.total}>{declaredTotal(form.lines)}</Txt>
            </LabelRow>
            <FormRow label={$t('parcel.remark')}>
              <AutoHeightTextInput
                label={$t('parcel.remark')}
                placeholder={$t(placeholderKey, { text: $t('parcel.remark') })}
                value={form.remark}
                onChangeText={(remark) => change({ remark })}
                style={styles.remark}
              />
            </FormRow>
          </FormCard>
        </FormScroll>
      ) : (
        <LoadStatus loading={loading} error={error} onRetry={reload} />
      )}
      <View style={styles.foot}>
        <ButtonRow
          buttons={[
            { text: $t('actions.cancel'), onPress: onClose },
            {
              text: $t(saving ? 'messages.submiting' : 'actions.sure'),
              isPrimary: true,
              disabled: saving || (!loading && !parcel),
              onPress: save,
            },
          ]}
        />
      </View>
    </CenterPanel>
  )
}

const Head = ({ parcel }: { parcel: MemberPackage }) => (
  <>
    <Txt selectable style={type.strong}>
      {`${$t('common.domesticWaybillNo')}: ${parcel.firstWaybillNo ?? ''}`}
    </Txt>
    <Txt style={styles.hint}>{$t('parcel.editDeclarationItemTip')}</Txt>
  </>
)

/**
 * The scroll area takes the height of its content but may shrink, so a long form scrolls within
 * the panel's 80% limit and the buttons below remain in view.
 */
const styles = StyleSheet.create({
  panel: {
    width: '96%',
    maxWidth: tpx(500),
    maxHeight: '80%',
    padding: 0,
    gap: 0,
    overflow: 'hidden',
    backgroundColor: colors.page,
  },
  scroll: { flexGrow: 0, flexShrink: 1 },
  content: { gap: space.m, padding: space.m },
  hint: {
    ...type.caption,
    padding: space.m,
    borderRadius: radius.m,
    color: colors.text,
    backgroundColor: colors.warningSoft,
  },
  total: { ...type.strong, color: colors.price },
  remark: { flex: 1, minWidth: 0, textAlign: 'right' },
  foot: { flexDirection: 'row', padding: space.m, backgroundColor: colors.surface },
})
