import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { Text } from 'react-native'

import { RequestFailure } from '@/services/envelope'

import { PagedList } from './PagedList'
import { useList } from './useList'

jest.mock('@/i18n/language', () => ({ $t: (key: string) => key }))

test('a list whose first page failed says so, and loads it when the member tries again', async () => {
  jest.spyOn(console, 'warn').mockReturnValue()
  const fetchData = jest.fn()
  fetchData.mockRejectedValueOnce(new RequestFailure('Request failed with status code 502', 502, '/parcels'))
  fetchData.mockResolvedValueOnce({ data: { list: [{ id: 1 }, { id: 2 }], total: 2 } })
  function Parcels() {
    const list = useList<{ id: number }>({ fetchData })
    return <PagedList list={list} renderRow={({ id }) => <Text>{`Parcel ${id}`}</Text>} />
  }
  render(<Parcels />)
  expect(screen.queryByText('text.noData')).toBeNull()

  await screen.findByText('feedback.loadFailed')
  expect(screen.queryByText('text.noData')).toBeNull()
  fireEvent.press(screen.getByText('actions.retry'))
  await screen.findByText('Parcel 2')
  await screen.findByText('text.noMoreData')
  expect(screen.queryByText('text.noData')).toBeNull()
  expect(fetchData).toHaveBeenCalledTimes(2)
})

test('a list that only adds to its header leaves its own failure unsaid', async () => {
  jest.spyOn(console, 'warn').mockReturnValue()
  const fetchData = jest.fn().mockRejectedValue(new RequestFailure('Request failed', 502, '/goods'))
  function Order() {
    const list = useList<{ id: number }>({ fetchData })
    return <PagedList list={list} renderRow={() => null} header={<Text>Order</Text>} empty={null} />
  }
  render(<Order />)
  await waitFor(() => expect(fetchData).toHaveBeenCalled())
  await act(async () => {})
  screen.getByText('Order')
  expect(screen.queryByText('feedback.loadFailed')).toBeNull()
})
