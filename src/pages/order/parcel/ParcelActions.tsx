/*
 * Draws the footer of the parcel screen with buttons to edit, delete or track the parcel,
 * depending on its state. Editing hands the parcel to the form through a store. Deleting asks
 * first, then sends the request under a busy flag, and what follows depends on whether the screen
 * is still the active one.
 */
import { useNavigation } from '@react-navigation/native'

import { ButtonRow, type RowButton } from '@/components/ButtonRow'
import { StickyFooter } from '@/components/StickyFooter'
import { useBusy } from '@/components/useBusy'
import { useScreenActiveCheck } from '@/components/useScreenActiveCheck'
import { $t } from '@/i18n/language'
import { cancelForecast } from '@/pages/parcels/goodsLines/declaration'
import { storeEditedParcel } from '@/pages/parcels/goodsLines/editedParcel'
import type { MemberPackage } from '@/services/mainApi/types'
import { getTransfersTextByKey } from '@/services/translation'
import { showError } from '@/utils/errors'
import { showAlert, showToast } from '@/utils/messages'
import { saveGetback } from '@/utils/navigation'
import { navigationService } from '@/utils/navigationService'
import { notifyListsChanged } from '@/utils/notifyListsChanged'

import { canBeChanged, tailWaybillsOf } from './parcelFacts'

interface ParcelActionsProps {
  parcel: MemberPackage
  /** The route parameters of the parcel screen. */
  id: string
  memberPackageNo: string
  /** Called after an error: the parcel may have arrived, or been deleted on another device. */
  onError: () => void
}

export function ParcelActions({ parcel, id, memberPackageNo, onError }: ParcelActionsProps) {
  const navigation = useNavigation()
  const [isBusy, run] = useBusy()
  const isScreenActive = useScreenActiveCheck()
  // Comes after the hooks, which must run on every render. It hides the whole footer, tracking
  // included.
  if (!canBeChanged(parcel)) return null

  const edit = () => {
    // The route carries only the two identifiers, so the parcel itself is stored before the form
    // opens.
    storeEditedParcel({ idx: -1, data: parcel })
    navigationService.navigate('DeclarationEditItemForm', { memberPackageNo, id })
  }
  const remove = () =>
    run(async () => {
      try {
        const reply = await cancelForecast(parcel.id)
        // A refusal arrives as a reply without success, other failures as an exception. Both
        // continue after the try block, while success returns from here.
        if (reply.success) {
          showToast(getTransfersTextByKey(reply.msg) || $t('cart.deleteSuccess'))
          // If the member has left during the request, going back would close some other screen,
          // so only the lists are notified.
          return isScreenActive() ? saveGetback(navigation) : notifyListsChanged()
        }
        showError(reply, 'cart.deleteFailed')
      } catch (error) {
        showError(error)
      }
      if (isScreenActive()) onError()
      else notifyListsChanged()
    })
  const confirmRemove = () =>
    showAlert($t('common.tip'), $t('common.confirmDelete'), [
      { text: $t('common.cancel'), style: 'cancel' },
      { text: $t('common.confirm'), style: 'destructive', onPress: remove },
    ])

  const actions: RowButton[] = [{ text: $t('parcelDetail.modify'), isPrimary: true, onPress: edit }]
  // Compared as text, so that 110 matches whether it arrives as a number or a string.
  if (String(parcel.packageStatus) === '110') {
    actions.push({ text: $t('parcelDetail.delete'), danger: true, disabled: isBusy, onPress: confirmRemove })
  }
  const waybills = tailWaybillsOf(parcel)
  if (parcel.trajectoryInfo && waybills.length) {
    actions.push({
      text: $t('parcelDetail.viewLogistics'),
      // Several numbers travel as one parameter: A1 and B2 become "A1,B2".
      onPress: () =>
        navigationService.navigate('TailWaybillNoListLog', { expressNoList: waybills.join(',') }),
    })
  }
  return (
    <StickyFooter>
      <ButtonRow buttons={actions} />
    </StickyFooter>
  )
}
