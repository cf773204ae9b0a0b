/*
 * Renders nothing and logs a warning on mount, outside the web.
 */
import { useEffect } from 'react'

import type { WebImageProps } from './webImageProps'

export function WebImage(_: WebImageProps) {
  useEffect(() => console.warn('WebImage 组件只能在 web 平台使用'), [])
  return null
}
