import { Fragment, useEffect, useRef } from 'react'
import { View, type ViewInstance } from 'react-native'

import type { TabPagesProps } from './tabPagesProps'

/** Renders the selected tab only. */
export function TabPages({ current, height, renderPage }: TabPagesProps) {
  const frame = useRef<ViewInstance>(null)

  // When the list of a tab starts to scroll, the tabs move to the top of the window, so that the goods fill it.
  useEffect(() => {
    const element = frame.current as unknown as HTMLElement
    let wasScrolled = false
    const handleScroll = ({ target }: Event) => {
      const isScrolled = (target as HTMLElement).scrollTop > 0
      if (isScrolled && !wasScrolled) element.scrollIntoView({ block: 'end', behavior: 'smooth' })
      wasScrolled = isScrolled
    }
    element.addEventListener('scroll', handleScroll, { capture: true, passive: true })
    return () => element.removeEventListener('scroll', handleScroll, { capture: true })
  }, [])

  return (
    <View ref={frame} style={{ minHeight: height }}>
      <Fragment key={current}>{renderPage(current)}</Fragment>
    </View>
  )
}
