import { useDispatch, useSelector } from 'react-redux'

import type { AppState } from '@/config/stateTypes'

import type { AppDispatch } from './store'

export const useAppSelector = useSelector.withTypes<AppState>()
export const useAppDispatch = useDispatch.withTypes<AppDispatch>()

/** The shop's settings for this app. `undefined` until the shop's record has loaded. */
export const useShopSettings = () =>
  useAppSelector((state) => state.app.shopInfor.offiaccountFollowData?.otherJson)
