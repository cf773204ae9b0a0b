import { NativeModules } from 'react-native'

/** Returns the origin of the development server that has served the JavaScript. The mock server runs there, too. */
export function pageOrigin(): string {
  const source: string =
    NativeModules.SourceCode?.getConstants?.().scriptURL ?? NativeModules.SourceCode?.scriptURL ?? ''
  return /^https?:\/\/[^/]+/.exec(source)?.[0] ?? 'http://localhost:8081'
}
