/*
 * Tests how PagedList and useList together show loading errors, retries, empty lists and late row
 * sizes. Each test renders a small component around a mocked fetchData, whose queued answers
 * decide which loads fail. Translations return their keys, so the tests look for keys instead of
 * words.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { Text } from 'react-native'

import { RequestError } from '@/services/response'

import { PagedList } from './PagedList'
import { useList } from './useList'

jest.mock('@/i18n/language', () => ({ $t: (key: string) => key }))
// Uses the row views of the web version.
jest.mock('./ListFrame', () => ({
  ...jest.requireActual('./ListFrame'),
  ListCell: jest.requireActual('./ListFrame.web').ListCell,
}))
// Only browsers have elements to sort.
jest.mock('./rowOrder', () => ({ sortCells: () => {} }))

test('shows an error if the first page fails, and loads it on a retry', async () => {
  jest.spyOn(console, 'warn').mockReturnValue()
  // Has exactly two answers, a failure and then a complete page: total equals the number of rows,
  // so the list ends there.
  const fetchData = jest.fn()
  fetchData.mockRejectedValueOnce(new RequestError('Request failed with status code 502', 502, '/parcels'))
  fetchData.mockResolvedValueOnce({ data: { list: [{ id: 1 }, { id: 2 }], total: 2 } })
  const loadFigures = jest.fn()
  function Parcels() {
    const list = useList<{ id: number }>({ fetchData })
    return (
      <PagedList list={list} onRefresh={loadFigures} renderRow={({ id }) => <Text>{`Parcel ${id}`}</Text>} />
    )
  }
  render(<Parcels />)
  // The first page is still loading here, and a list that is loading must not claim to be empty.
  expect(screen.queryByText('text.noData')).toBeNull()

  await screen.findByText('feedback.loadFailed')
  expect(screen.queryByText('text.noData')).toBeNull()
  fireEvent.press(screen.getByText('actions.retry'))
  await screen.findByText('Parcel 2')
  await screen.findByText('text.noMoreData')
  expect(screen.queryByText('text.noData')).toBeNull()
  expect(fetchData).toHaveBeenCalledTimes(2)
  // The first load doesn't call onRefresh; only the retry does, to reload the rest of the screen.
  expect(loadFigures).toHaveBeenCalledTimes(1)
})

test('shows the error of a reload above the outdated rows, until a retry succeeds', async () => {
  jest.spyOn(console, 'warn').mockReturnValue()
  const fetchData = jest.fn().mockResolvedValue({ data: { list: [{ id: 1 }], total: 1 } })
  // Replaced by list.refresh on each render, so the test can reload without a pull gesture.
  let reload = async () => {}
  function Orders() {
    const list = useList<{ id: number }>({ fetchData })
    reload = list.refresh
    return <PagedList list={list} renderRow={({ id }) => <Text>{`Order ${id}`}</Text>} />
  }
  render(<Orders />)
  // Results follow the order of the tree, so the position in the array shows whether the error is
  // above the row.
  const texts = () => screen.getAllByText(/^Order|actions.retry/).map(({ props }) => props.children)
  await screen.findByText('Order 1')
  const failure = new RequestError('Request failed', 500, '/orders')
  // Rejects one call only; later calls get the default answer again. A single failure in a reload
  // is expected to leave no error.
  fetchData.mockRejectedValueOnce(failure)
  await act(() => reload())
  expect(texts()).toEqual(['Order 1'])

  // Two rejections in a row do bring up the error. Once both are used up, the default answer lets
  // the retry succeed.
  fetchData.mockRejectedValueOnce(failure).mockRejectedValueOnce(failure)
  await act(() => reload())
  expect(texts()).toEqual(['actions.retry', 'Order 1'])
  fireEvent.press(screen.getByText('actions.retry'))
  await waitFor(() => expect(texts()).toEqual(['Order 1']))
})

test('an empty list with `empty={null}` shows only its header, and no error', async () => {
  jest.spyOn(console, 'warn').mockReturnValue()
  const fetchData = jest.fn().mockRejectedValue(new RequestError('Request failed', 502, '/goods'))
  function Order() {
    const list = useList<{ id: number }>({ fetchData })
    return <PagedList list={list} renderRow={() => null} header={<Text>Order</Text>} empty={null} />
  }
  render(<Order />)
  await waitFor(() => expect(fetchData).toHaveBeenCalled())
  // Lets the updates after the rejection finish. Otherwise the check below could pass merely
  // because the error had not been rendered yet.
  await act(async () => {})
  screen.getByText('Order')
  expect(screen.queryByText('feedback.loadFailed')).toBeNull()
})

test('accepts the size of a row that was measured before the list became shorter', async () => {
  const fetchData = jest
    .fn()
    .mockResolvedValue({ data: { list: [{ id: 1 }, { id: 2 }, { id: 3 }], total: 3 } })
  // Removes a row through the rows prop, so the list becomes shorter without another load.
  function Parcels({ removedId }: { removedId?: number }) {
    const list = useList<{ id: number }>({ fetchData })
    const rows = list.items.filter(({ id }) => id !== removedId)
    return <PagedList list={list} rows={rows} renderRow={({ id }) => <Text>{`Parcel ${id}`}</Text>} />
  }
  render(<Parcels />)
  let row = await screen.findByText('Parcel 3')
  // Climbs to the nearest ancestor with a layout handler, the view that ListCell puts around the
  // row.
  while (!row.props.onLayout) row = row.parent!
  const { onLayout } = row.props

  screen.rerender(<Parcels removedId={1} />)
  expect(screen.queryByText('Parcel 1')).toBeNull()
  // Calls the handler taken while there were three rows. Parcel 3 had index 2 then, but only 0 and
  // 1 remain, so ListCell has to pass the size to its current handler.
  act(() => onLayout({ nativeEvent: { layout: { x: 0, y: 0, width: 300, height: 80 } } }))
  screen.getByText('Parcel 3')
})
