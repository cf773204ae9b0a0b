/**
 * Declares the type of a function that creates an element from a tag name and props.
 */
declare module 'react-native-web' {
  import type { ReactElement } from 'react'

  export function unstable_createElement(type: string, props: object): ReactElement<object>
}
