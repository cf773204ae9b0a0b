import { useDispatch, useSelector } from 'react-redux'

import type { AppState } from '@/config/stateTypes'

import type { AppDispatch } from './store'

export const useAppSelector = useSelector.withTypes<AppState>()
export const useAppDispatch = useDispatch.withTypes<AppDispatch>()

/** What the shop has set up for this client; nothing before its record is there. */
export const useShopSettings = () =>
  useAppSelector((state) => state.app.shopInfor.offiaccountFollowData?.otherJson)
