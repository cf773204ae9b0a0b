import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import * as Clipboard from 'expo-clipboard'
import { createRef } from 'react'

import { RequestError } from '@/services/response'
import { mainApi } from '@/services/mainApi'
import { translationCache } from '@/services/translation'

import { normalizeWarehouse, type Warehouse } from './warehouse'
import { addressLines, addressTexts } from './warehouseAddress'
import { WarehouseSelectPopup, type WarehouseSelectHandle } from './WarehouseSelectPopup'

jest.mock('@/i18n/language', () => ({ $t: (key: string) => key, currentLanguage: () => 'en' }))
jest.mock('@/store/hooks', () => ({ useAppSelector: () => 'HT501' }))
jest.mock('expo-clipboard', () => ({ setStringAsync: jest.fn(async () => true) }))

const contact = {
  contactName: '张三',
  contactMobile: '13800000000',
  country: '中国',
  province: '广东省',
  city: '深圳市',
  district: '宝安区',
  address: 'A仓3楼',
  postCode: '',
}
const shenzhen = {
  id: 2,
  warehouseCode: 'SZ',
  warehouseName: '深圳仓',
  address: 'A仓',
  postCode: '510000',
  concatInfos: [contact],
}
const yiwu = {
  id: 3,
  warehouseCode: 'YW',
  warehouseName: '义乌仓',
  address: '杨村路315号（{ClientID}）（务必要写上哦）',
  shortCode: '0579',
}

jest.useFakeTimers()

test('a warehouse shows the fields of its first contact, and its own if the contact lacks them', () => {
  expect(normalizeWarehouse(shenzhen)).toMatchObject({
    ...contact,
    address: 'A仓3楼',
    orgAddress: 'A仓',
    postCode: '510000',
    concatInfos: [contact],
  })
  expect(normalizeWarehouse(yiwu)).toMatchObject({ address: yiwu.address, orgAddress: yiwu.address })
})

test('shows an address translated, but copies the original', () => {
  translationCache.data.get('en')!.set('A仓', 'Hall A ').set('深圳市', 'Shenzhen')
  const record = normalizeWarehouse(shenzhen)
  expect(addressLines(record).address).toBe('中国-广东省-Shenzhen-宝安区 Hall A 3楼')
  expect(addressTexts(record)).toEqual({
    name: '张三',
    mobile: '13800000000',
    address: 'A仓3楼',
    all: '张三\r\n13800000000\n中国-广东省-深圳市-宝安区  A仓3楼',
  })

  // The region of the contact replaces that of the warehouse completely.
  const bare = { ...record, area: '西乡', concatInfos: [{ contactName: '张三', address: 'B仓' }] }
  expect(addressLines({ ...bare, orgAddress: undefined }).address).toBe(' - -  B仓')
  expect(addressTexts(bare).all).toBe('张三\r\n\n--  B仓')

  const site = {
    siteName: '松山門市',
    siteCode: 'TP42',
    userMobile: '02',
    city: '台北市',
    area: '松山區',
    detailAddress: '八德路',
  }
  expect(addressLines(site, true)).toMatchObject({
    recipient: '松山門市  TP42',
    phone: '02',
    address: ' - -台北市-松山區 八德路',
  })
  expect(addressTexts(site, true)).toMatchObject({ name: '松山門市(TP42)', mobile: '', address: '八德路' })
})

test('the picker retries after an error, loads the list once for all screens and reports the selected warehouse', async () => {
  const loadList = jest.spyOn(mainApi, 'queryCollectionWarehoustList')
  loadList.mockRejectedValueOnce(new RequestError('Network Error', 0, ''))
  loadList.mockResolvedValue({ success: true, data: [shenzhen, yiwu] })
  const onSelect = jest.fn()
  const onError = jest.fn()
  const loaded: Warehouse[][] = []
  const picker = createRef<WarehouseSelectHandle>()
  const renderPicker = () =>
    render(
      <WarehouseSelectPopup
        ref={picker}
        selectedWarehouseCode="SZ"
        onSelect={onSelect}
        onError={onError}
        onDataLoaded={(list) => loaded.push(list)}
      />,
    )

  const first = renderPicker()
  act(() => picker.current!.open())
  await screen.findByText('messages.networkError')
  expect(onError).toHaveBeenCalledTimes(1)
  fireEvent.press(screen.getByText('重试'))
  await screen.findByText('杨村路315号', { exact: false })
  first.unmount()

  renderPicker()
  await waitFor(() => expect(loaded).toHaveLength(2))
  act(() => picker.current!.refresh())
  await waitFor(() => expect(loaded).toHaveLength(3))
  expect(loadList).toHaveBeenCalledTimes(2)

  act(() => picker.current!.open())
  expect(screen.getAllByText('common.selected')).toHaveLength(1)
  fireEvent.press(screen.getAllByLabelText('actions.copy text.address')[1])
  expect(Clipboard.setStringAsync).toHaveBeenCalledWith('杨村路315号（HT501）')
  expect(onSelect).not.toHaveBeenCalled()
  fireEvent.press(screen.getByText('actions.select'))
  expect(onSelect).toHaveBeenCalledWith(expect.objectContaining({ warehouseCode: 'YW' }))
})
