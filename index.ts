import { createElement, useEffect, useState, type ComponentType } from 'react'
import { Platform } from 'react-native'

import { prefetchShop } from '@/app/prefetchShop'
import { retryImport } from '@/base/retryImport'
import { initLanguage } from '@/i18n/language'
import { installChunkLoader } from '@/platform/chunkLoader'
import { renderRoot } from '@/platform/root'

// Translations, root view and the first requests to the back end load at the same time. Nothing is rendered before
// translations and root view have loaded.
prefetchShop()
installChunkLoader()

let App: ComponentType | undefined
/** Time in ms to wait for the shop's records. After that, the app is shown with a loading indicator. */
const recordsTimeoutMs = 800

const loading = retryImport(async () => {
  const [start] = await Promise.all([
    // The records load in parallel to the translations.
    import('@/app/App').then((file) => ({ App: file.App, records: file.prefetchRecords() })),
    initLanguage(),
  ])
  await Promise.race([start.records, new Promise((resolve) => setTimeout(resolve, recordsTimeoutMs))])
  App = start.App
})

function Root() {
  const [isLoaded, setLoaded] = useState(Boolean(App))
  useEffect(() => void loading.then(() => setLoaded(true)), [])
  return isLoaded && App ? createElement(App) : null
}

// Native apps need the root view at once. The web app renders it when there is something to show.
if (Platform.OS === 'web') loading.then(() => renderRoot(Root))
else renderRoot(Root)
