import { NativeModules } from 'react-native'

/** Origin of the development server that served the JavaScript, and also runs the mock server. */
export function pageOrigin(): string {
  const source: string =
    NativeModules.SourceCode?.getConstants?.().scriptURL ?? NativeModules.SourceCode?.scriptURL ?? ''
  return /^https?:\/\/[^/]+/.exec(source)?.[0] ?? 'http://localhost:8081'
}
