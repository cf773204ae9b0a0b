import { useEffect, useState } from 'react'

import { getTransfersTextByKey, transferKeysConfigToSetMap } from '@/services/translation'

/**
 * Translates back-end texts that are on screen already: as they are at first, and once more when it can. `isSystemText` is
 * 0 for what is no word of the back end's own.
 */
export function useTranslations(
  texts: (string | undefined)[],
  isSystemText: 0 | 1 = 1,
): (text?: string) => string {
  const [translations, setTranslations] = useState<Record<string, string>>({})
  const content = JSON.stringify(texts.filter(Boolean))
  useEffect(() => {
    if (content === '[]') return
    const reply = { texts: JSON.parse(content) as string[] }
    transferKeysConfigToSetMap({ transferKeysConfig: [['texts']], isSystemText }, reply).then(() =>
      setTranslations(Object.fromEntries(reply.texts.map((text) => [text, getTransfersTextByKey(text)]))),
    )
  }, [content, isSystemText])
  return (text = '') => translations[text] ?? getTransfersTextByKey(text)
}
