import { Fragment, useEffect, useRef } from 'react'
import { View } from 'react-native'

import type { TabPagesProps } from './tabPagesProps'

/** The page of the chosen tab. */
export function TabPages({ current, height, renderPage }: TabPagesProps) {
  const frame = useRef<View>(null)

  // Its list scrolls at once; the tabs come up to the top with it, so that the goods get the whole window.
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
