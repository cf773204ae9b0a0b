import { useEffect, useState } from 'react'

import { getTransfersTextByKey, transferKeysConfigToSetMap } from '@/services/translation'

/**
 * Translates back-end texts that are on screen already: the originals are shown until the translations are loaded.
 * `isSystemText` is 0 for free texts, 1 for the back end's own vocabulary.
 */
export function useTranslations(
  texts: (string | undefined)[],
  isSystemText: 0 | 1 = 1,
): (text?: string) => string {
  const [translations, setTranslations] = useState<Record<string, string>>({})
  const content = JSON.stringify(texts.filter(Boolean))
  useEffect(() => {
    if (content === '[]') return
    const batch = { texts: JSON.parse(content) as string[] }
    transferKeysConfigToSetMap({ transferKeysConfig: [['texts']], isSystemText }, batch).then(() =>
      setTranslations(Object.fromEntries(batch.texts.map((text) => [text, getTransfersTextByKey(text)]))),
    )
  }, [content, isSystemText])
  return (text = '') => translations[text] ?? getTransfersTextByKey(text)
}
