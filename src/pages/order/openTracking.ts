import { $t } from '@/i18n/language'
import type { ParcelOrder } from '@/services/mainApi/types'
import { showAlert } from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'

/** Opens the tracking of an order's parcels, by the waybill numbers of their last leg. */
export function openTracking({ tailWaybillNoList }: Partial<ParcelOrder>) {
  if (!tailWaybillNoList?.length) return showAlert($t('messages.noTracking'))
  navigationService.navigate('TailWaybillNoListLog', { expressNoList: tailWaybillNoList.join(',') })
}
