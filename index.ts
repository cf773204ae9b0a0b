import { registerRootComponent } from 'expo'
import { createElement, useEffect, useState, type ComponentType } from 'react'

import { startLanguages } from '@/i18n/language'

// The table of the language in force and the root view arrive side by side. Nothing is drawn before both are there.
const load = () => Promise.all([import('@/app/App'), startLanguages()])
const firstLoad = load()
const retryAfter = 3000

function Root() {
  const [App, setApp] = useState<ComponentType>()

  useEffect(() => {
    const show = (loading: typeof firstLoad) =>
      loading.then(
        ([module]) => setApp(() => module.App),
        (error) => {
          // A page can lose its connection between its first file and the next.
          console.error('The client did not start:', error)
          setTimeout(() => show(load()), retryAfter)
        },
      )
    show(firstLoad)
  }, [])

  return App ? createElement(App) : null
}

registerRootComponent(Root)
