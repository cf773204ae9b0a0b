/*
 * Looks up a built-in view by its configured name and renders it, or renders nothing and logs a
 * warning if there is none.
 */
import { useEffect } from 'react'

import { renderElement } from '../../ElementView'
import type { BindData, ElementConfig } from '../../pageDesign'

export interface OriginalComponentsItemProps {
  config?: ElementConfig & { name?: string }
  bindData?: BindData
}

/**
 * One shared object, so that the default doesn't give the view new data on each render.
 */
const noData: BindData = {}

/** Renders a built-in view by the name in the design. */
export function OriginalComponentsItem({ config, bindData = noData }: OriginalComponentsItemProps) {
  const name = config?.name
  const view = name === undefined ? null : renderElement('byName', { name, config, bindData })
  const isKnown = view !== null

  // Logging in an effect ties the warning to a change of name and keeps repeated renders from
  // repeating it.
  useEffect(() => {
    if (!isKnown) console.warn(`Component ${name} not found`)
  }, [isKnown, name])

  return view
}
