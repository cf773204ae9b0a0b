import { Fragment, useEffect, useRef } from 'react'
import { View } from 'react-native'

import type { TabPagesProps } from './tabPagesProps'

/** Renders the selected tab only. */
export function TabPages({ current, height, renderPage }: TabPagesProps) {
  const frame = useRef<View>(null)

  // On the web the list of a tab can always scroll. When it starts to, the tabs move to the top of the window, so that
  // the goods fill it.
  useEffect(() => {
    const element = frame.current as unknown as HTMLElement
    let wasMoved = false
    const follow = ({ target }: Event) => {
      const isMoved = (target as HTMLElement).scrollTop > 0
      if (isMoved && !wasMoved) element.scrollIntoView({ block: 'end', behavior: 'smooth' })
      wasMoved = isMoved
    }
    element.addEventListener('scroll', follow, { capture: true, passive: true })
    return () => element.removeEventListener('scroll', follow, { capture: true })
  }, [])

  return (
    <View ref={frame} style={{ minHeight: height }}>
      <Fragment key={current}>{renderPage(current)}</Fragment>
    </View>
  )
}
