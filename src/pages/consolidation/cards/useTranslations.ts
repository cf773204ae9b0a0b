import { useEffect, useState } from 'react'

import { getTransfersTextByKey, transferKeysConfigToSetMap } from '@/services/translation'

/**
 * Fetches the translations of back-end texts while these are on screen already. The lookup returned is a new
 * function once they are there, so that whatever uses it is drawn again.
 */
export function useTranslations(texts: (string | undefined)[]): typeof getTransfersTextByKey {
  const [lookup, setLookup] = useState({ translate: getTransfersTextByKey })
  const content = JSON.stringify(texts.filter(Boolean))
  useEffect(() => {
    const reply = { texts: JSON.parse(content) as string[] }
    transferKeysConfigToSetMap({ transferKeysConfig: [['texts']], isSystemText: 1 }, reply).then(() =>
      setLookup({ translate: (text) => getTransfersTextByKey(text) }),
    )
  }, [content])
  return lookup.translate
}
