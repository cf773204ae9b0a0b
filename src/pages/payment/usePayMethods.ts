import { useState } from 'react'

import { useLoad } from '@/components/useLoad'
import type { ApiResponse } from '@/services/response'

import type { OfferedMethods } from './payMethods'

/**
 * Ways to pay, and which of them the member uses. The first one is marked until they choose; from then on nobody
 * but them changes it, whatever loads later.
 */
export function usePayMethods(
  ask: () => Promise<ApiResponse<OfferedMethods>> | undefined,
  asked: readonly unknown[] = [],
) {
  const { data, loading, failed, error, reload } = useLoad(ask, asked)
  const [chosen, choose] = useState('')
  const methods = data?.methods ?? []
  return {
    methods,
    taobao: data?.taobao ?? {},
    selected: methods.find(({ value }) => value === (chosen || methods[0].value)),
    choose,
    loading,
    /** Given while there is nothing to choose from. */
    problem: failed && !methods.length ? { error, onRetry: () => void reload() } : undefined,
    reload,
  }
}
