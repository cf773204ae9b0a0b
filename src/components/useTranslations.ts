import { useEffect, useState } from 'react'

import { getTransfersTextByKey, transferKeysConfigToSetMap } from '@/services/translation'

/** Translates back-end texts that are on screen already: as they are at first, and once more when it can. */
export function useTranslations(texts: (string | undefined)[]): (text?: string) => string {
  const [translations, setTranslations] = useState<Record<string, string>>({})
  const content = JSON.stringify(texts.filter(Boolean))
  useEffect(() => {
    if (content === '[]') return
    const reply = { texts: JSON.parse(content) as string[] }
    transferKeysConfigToSetMap({ transferKeysConfig: [['texts']], isSystemText: 1 }, reply).then(() =>
      setTranslations(Object.fromEntries(reply.texts.map((text) => [text, getTransfersTextByKey(text)]))),
    )
  }, [content])
  return (text = '') => translations[text] ?? getTransfersTextByKey(text)
}
