import { NativeModules } from 'react-native'

/** Where a development build got its code from: there the stand-in answers too. */
export function pageOrigin(): string {
  const source: string =
    NativeModules.SourceCode?.getConstants?.().scriptURL ?? NativeModules.SourceCode?.scriptURL ?? ''
  return /^https?:\/\/[^/]+/.exec(source)?.[0] ?? 'http://localhost:8081'
}
