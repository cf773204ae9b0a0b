import { useEffect, useState } from 'react'

import { retryImport } from '@/base/retryImport'

/** Returns a function that converts texts to simplified Chinese. Until its table has loaded, texts stay unchanged. */
export function useSimplified(isNeeded = true) {
  const [convert, setConvert] = useState(() => (text: string) => text)
  useEffect(() => {
    if (!isNeeded) return
    void retryImport(() => import('@/base/chineseScript')).then(({ simplified }) =>
      setConvert(() => simplified),
    )
  }, [isNeeded])
  return convert
}
