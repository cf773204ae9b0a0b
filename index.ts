import { createElement, useEffect, useState, type ComponentType } from 'react'
import { Platform } from 'react-native'

import { prefetchShop } from '@/app/prefetchShop'
import { retryImport } from '@/base/retryImport'
import { initLanguage } from '@/i18n/language'
import { installChunkLoader } from '@/platform/chunkLoader'
import { drawRoot } from '@/platform/root'

// The texts of the language in force and the root view arrive side by side, and what the view needs from the back end
// is asked for as soon as it can be. Nothing is drawn before texts and view are there.
prefetchShop()
installChunkLoader()

let App: ComponentType | undefined
/** Whoever waits longer than this for the shop's records sees that they are on their way. */
const patience = 800

const loading = retryImport(async () => {
  const [start] = await Promise.all([
    // The shop's records load beside the texts; only what follows waits for them.
    import('@/app/App').then((file) => ({ App: file.App, records: file.startAhead() })),
    initLanguage(),
  ])
  await Promise.race([start.records, new Promise((late) => setTimeout(late, patience))])
  App = start.App
})

function Root() {
  const [isThere, setThere] = useState(Boolean(App))
  useEffect(() => void loading.then(() => setThere(true)), [])
  return isThere && App ? createElement(App) : null
}

// Phones ask for the root at once; the page draws it when there is something to see.
if (Platform.OS === 'web') loading.then(() => drawRoot(Root))
else drawRoot(Root)
