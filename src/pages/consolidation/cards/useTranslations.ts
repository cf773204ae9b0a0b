import { useEffect, useState } from 'react'

import { transferKeysConfigToSetMap } from '@/services/translation'

/** Fetches the translations of back-end texts that are on screen already, and draws them once they are there. */
export function useTranslations(texts: (string | undefined)[]) {
  const [, redraw] = useState(0)
  const content = JSON.stringify(texts.filter(Boolean))
  useEffect(() => {
    const reply = { texts: JSON.parse(content) as string[] }
    transferKeysConfigToSetMap({ transferKeysConfig: [['texts']], isSystemText: 1 }, reply).then(() =>
      redraw((count) => count + 1),
    )
  }, [content])
}
