import { registerRootComponent } from 'expo'
import { createElement, useEffect, useState, type ComponentType } from 'react'

import { askForShop } from '@/app/askForShop'
import { startLanguages } from '@/i18n/language'

// The texts of the language in force and the root view arrive side by side, and what the view needs from the back end
// is asked for as soon as it can be. Nothing is drawn before texts and view are there.
askForShop()
const load = () =>
  Promise.all([
    import('@/app/App').then(({ App, askAhead }) => {
      askAhead()
      return App
    }),
    startLanguages(),
  ])
const firstLoad = load()
const retryAfter = 3000

function Root() {
  const [App, setApp] = useState<ComponentType>()

  useEffect(() => {
    const show = (loading: typeof firstLoad) =>
      loading.then(
        ([loaded]) => setApp(() => loaded),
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
