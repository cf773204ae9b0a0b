import { registerRootComponent } from 'expo'
import { createElement, useEffect, useState, type ComponentType } from 'react'

import { startLanguages } from '@/i18n/language'

// The table of the language in force and the root view arrive side by side. Nothing is drawn before both are there.
const start = Promise.all([import('@/app/App'), startLanguages()])

function Root() {
  const [App, setApp] = useState<ComponentType>()

  useEffect(() => {
    start.then(
      ([module]) => setApp(() => module.App),
      (error) => console.error('The client did not start:', error),
    )
  }, [])

  return App ? createElement(App) : null
}

registerRootComponent(Root)
