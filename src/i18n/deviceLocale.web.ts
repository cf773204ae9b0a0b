export const deviceLocale = (): string => navigator.languages?.[0] ?? navigator.language ?? 'zh-CN'
