import type { mainApi } from '@/services/mainApi'
import type { UserAddress } from '@/services/mainApi/types'
import { sendOrLook } from '@/services/sendOrLook'

type AddressApi = Pick<typeof mainApi, 'getAddressPageList' | 'deleteAddress'>

/** Whether the member's book holds such an address of this receiver. */
export async function findInBook(
  api: Pick<AddressApi, 'getAddressPageList'>,
  { addressType = 0, userRealname }: UserAddress,
  isIt: (address: UserAddress) => boolean,
): Promise<boolean> {
  const query = { pageNo: 0, pageSize: 50, addressType: String(addressType), userRealname }
  const { success, data } = await api.getAddressPageList({ param: query })
  if (!success) throw new Error('no address book')
  return Boolean(data?.dataList?.some(isIt))
}

/** Deletes an address as the book holds it. */
export const removeAddress = (api: AddressApi, address: UserAddress) =>
  sendOrLook(
    () => api.deleteAddress({ param: { addressId: address.id! } }),
    async () => !(await findInBook(api, address, ({ id }) => String(id) === String(address.id))),
  )
