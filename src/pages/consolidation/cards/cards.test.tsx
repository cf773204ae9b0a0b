/*
 * Checks the cards of the consolidation form together with the controller and the fill logic
 * behind them. Components are rendered with the real store, while the one API method needed here
 * is a mock and time is faked. Most cases press or type as a member would and then look at the
 * form data, the callback or the request. The store is shared by the whole file, so what one test
 * dispatches is still there in the next.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { useSyncExternalStore } from 'react'
import { StyleSheet, View } from 'react-native'
import { Provider } from 'react-redux'

import { initLanguage } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import type { MemberPackage } from '@/services/mainApi/types'
import { setShopInfor } from '@/store/app'
import { store } from '@/store/store'

import { createConsolidationForm, type FormOptions } from '../form/controller'
import { oneClickFill } from '../form/oneClickFill'
import type { FormState } from '../types'
import { EditPackageItemList } from './EditPackageItemList'
import { InformantEdit } from './InformantEdit'
import { PriceDetail } from './PriceDetail'
import { SelectExpressItemList } from './SelectExpressItemList'

// Jest lifts this call above the imports, so the components get the mock as well. Other methods of
// mainApi do not exist here, and a card that calls one needs it added.
jest.mock('@/services/mainApi', () => ({ mainApi: { logisticServiceQueryPageList: jest.fn() } }))
// The tests find elements by their English texts, so the language has to be set before the first
// render.
beforeAll(() => initLanguage('en'))
beforeEach(() => jest.spyOn(console, 'warn').mockImplementation(() => {}))
// Applies to the whole file. Code that waits for a timer goes on when a test advances the clock.
jest.useFakeTimers()

// The sums run over all entries: 1 + 2 + 3 = 6 pieces and 10 + 5 + 20 = 35. Prices are not
// multiplied by quantities, and the "x" and the empty entries of the third parcel add nothing. The
// repeated English name appears once, while "hat" from the second parcel is kept beside the one
// from the first.
test('one-click fill declares the contents of the parcels, unless the country has defaults', () => {
  const parcels = [
    { id: 1, itemName: 'shoes,hat', itemEnName: 'shoes', itemQty: '1,2', itemPrice: '10,5' },
    { id: 2, itemName: 'hat', itemEnName: 'shoes', itemQty: '3', itemPrice: '20' },
    { id: 3, itemQty: 'x,', itemPrice: '' },
  ]
  expect(oneClickFill(parcels, {})).toEqual({
    declarationItemName: 'shoes,hat,hat',
    declarationItemNameEn: 'shoes',
    declarationItemQt: 6,
    declarationItemPrice: 35,
  })
  // Defaults win over the parcels: 50 replaces 35, and the quantity stays the string "1" as it was
  // given. The text under declarationItemCn_Default is expected in the English name.
  const rules = {
    declarationItemQt_Default: '1',
    declarationItemDefaultPrice: 50,
    declarationItemCn_Default: 'goods',
  }
  expect(oneClickFill(parcels, rules)).toMatchObject({
    declarationItemNameEn: 'goods',
    declarationItemQt: '1',
    declarationItemPrice: 50,
  })
})

test('automatic fill keeps what the member has typed', () => {
  // Turns the automatic fill on through the shop settings, which the form reads from the store.
  store.dispatch(setShopInfor({ offiaccountFollowData: { otherJson: { isAutoFormOneClickFill: true } } }))
  const form = createConsolidationForm({
    api: {} as FormOptions['api'],
    // Resolves at once, so that waiting in the controller does not depend on the faked clock.
    wait: async () => {},
    alert: () => {},
    reportError: () => {},
    parcels: [{ id: 1, itemName: 'shoes', itemQty: '1', itemPrice: '10' }],
    usesLogisticServices: false,
  })
  // Subscribes the card to the controller, so a change of the form draws it again, as the typed
  // quantity needs.
  const Form = () => <InformantEdit state={useSyncExternalStore(form.subscribe, form.get)} form={form} />
  render(
    <Provider store={store}>
      <Form />
    </Provider>,
  )
  fireEvent.press(screen.getByRole('button', { name: /view details/ }))
  fireEvent.changeText(screen.getByLabelText('Declared Quantity'), '5')
  const detailList = [{ itemName: 'hat', itemQty: '2', itemPrice: '20' }]
  // The edited contents would give a quantity of 2. Name and price follow the edit, but the typed
  // "5" has to survive, still as a string.
  act(() => form.onParcelEdited({ id: 1, data: { detailList } }))
  expect(form.get().formData).toMatchObject({
    declarationItemName: 'hat',
    declarationItemQt: '5',
    declarationItemPrice: 20,
  })
})

test('shows 20 more parcels with each press, and removes the parcel whose icon is pressed', async () => {
  // The ids run from 0 to 44 and equal the positions, so the third delete button must report 2.
  const parcels = Array.from({ length: 45 }, (_, id): MemberPackage => ({ id, firstWaybillNo: `SF${id}` }))
  const onDeleteItem = jest.fn()
  render(
    <Provider store={store}>
      <EditPackageItemList items={parcels} totalpagesWeight="--.--" onDeleteItem={onDeleteItem} />
    </Provider>,
  )
  await act(async () => fireEvent.press(screen.getByText('Expand')))
  fireEvent.press(screen.getAllByRole('button', { name: 'Delete' })[2])
  expect(onDeleteItem).toHaveBeenCalledWith(2)
  // The steps are 20, 40 and then all 45, so the notice is gone after the second press. The delete
  // callback is a mock that removes nothing, which is why the total is still 45.
  for (const shown of [20, 40]) {
    fireEvent.press(screen.getByText(new RegExp(`only showing ${shown} items out of 45`)))
  }
  expect(screen.queryByText(/only showing/)).toBeNull()
})

test('lists the logistics services for the order, and selects another one', async () => {
  // The ids are 0 and 1, so the selected service has the id 0 and the test also covers a falsy id.
  const services = ['Sea', 'Air'].map((name, id) => ({ id, code: name, name }))
  const query = jest.mocked(mainApi.logisticServiceQueryPageList)
  query.mockResolvedValue({ success: true, data: { dataList: services, totalRecord: 2 } })
  const onItemClick = jest.fn()
  render(
    <Provider store={store}>
      <SelectExpressItemList
        totalpagesWeight="3.25"
        country="TW"
        warehouseCode="GZ"
        currentLogisticServiceDataItem={services[0]}
        onItemClick={onItemClick}
      />
    </Provider>,
  )
  // Moves the clock on and lets the resolved reply reach the list before the request and the
  // entries are checked.
  await act(async () => jest.advanceTimersByTime(1000))
  // The 3.25 kg arrive as 3250, and ztFlag takes its default of false. The paging values come from
  // the list, not from the props.
  expect(query).toHaveBeenLastCalledWith({
    param: {
      ztFlag: false,
      weight: 3250,
      country: 'TW',
      warehouseCode: 'GZ',
      pageNum: 1,
      hasNextPage: true,
      pageSize: 20,
    },
  })
  fireEvent.press(screen.getByText('Change'))
  // getByRole throws if several elements match, so this also proves that a single entry is
  // checked.
  expect(screen.getByRole('radio', { checked: true })).toHaveTextContent(/Sea/)
  fireEvent.press(screen.getByText('Air'))
  expect(onItemClick).toHaveBeenCalledWith(services[1])
})

test('keeps the native view of the points field while a quote is loading', () => {
  // Holds just the fields the card needs for this case, hence the cast.
  const state = {
    formData: {},
    quotation: {},
    shop: {},
    coupons: [],
    parcels: [],
    destinationCountry: {},
    isLoading: true,
  } as unknown as FormState
  render(
    <Provider store={store}>
      <PriceDetail state={state} form={{} as never} />
    </Provider>,
  )
  // Finds the dimmed view by its flattened style, because opacity may come from any entry of a
  // style array.
  const pale = screen
    .UNSAFE_getAllByType(View)
    .filter(({ props }) => StyleSheet.flatten(props.style)?.opacity === 0.5)
  // React Native may leave out a native view that only affects layout. With collapsable set to
  // false the view is kept, so it is not created anew around the field when the dimming comes or
  // goes.
  expect(pale.map(({ props }) => props.collapsable)).toEqual([false])
})
