/*
 * Contract for the views that draw the pages of tabs by index.
 */
import type { ReactElement } from 'react'

export interface TabPagesProps {
  count: number
  current: number
  onChange: (index: number) => void
  height: number
  scrollEnabled: boolean
  renderPage: (index: number) => ReactElement
}
