import type { MallUser } from '@/services/mallApi/types'
import { useAppState } from '@/store/useAppState'

/** The member as the mall knows them; empty until it has told. */
export const useMallUser = (): MallUser => useAppState((state) => state.user.mallUserInfo)
