import { useDispatch, useSelector } from 'react-redux'

import type { AppState } from '@/config/stateTypes'

import type { AppDispatch } from './store'

export const useAppState = useSelector.withTypes<AppState>()
export const useAppDispatch = useDispatch.withTypes<AppDispatch>()
