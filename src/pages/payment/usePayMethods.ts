import { useState } from 'react'

import { useLoad } from '@/components/useLoad'
import type { ApiResponse } from '@/services/response'

import type { OfferedMethods } from './payMethods'

/**
 * Payment methods and the selected one. The first one is selected until the member selects another, which stays
 * selected after a reload.
 */
export function usePayMethods(
  load: () => Promise<ApiResponse<OfferedMethods>> | undefined,
  dependencies: readonly unknown[] = [],
) {
  const { data, loading, failed, error, reload } = useLoad(load, dependencies)
  const [selectedValue, choose] = useState('')
  const methods = data?.methods ?? []
  return {
    methods,
    taobao: data?.taobao ?? {},
    selected: methods.find(({ value }) => value === (selectedValue || methods[0].value)),
    choose,
    loading,
    /** Set if the methods failed to load. */
    loadingError: failed && !methods.length ? { error, onRetry: () => void reload() } : undefined,
    reload,
  }
}
