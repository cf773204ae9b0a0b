/** The marketplaces at which the shop buys for its members, in their usual order. */
export const platforms = [
  { code: '1', label: 'waitPay.Taobao', icon: 'importIconTb' },
  { code: '4', label: 'waitPay.1688', icon: 'importIcon1688' },
  { code: '3', label: 'waitPay.pinduoduo', icon: 'importIconPdd' },
  { code: '2', label: 'waitPay.jd', icon: 'importIconJd' },
  { code: '5', label: 'text.rednote', icon: 'importIconRedNode' },
  { code: '6', label: 'text.xfish', icon: 'importIconXFish' },
] as const

export type PlatformCode = (typeof platforms)[number]['code']

/** A code from a page address; an unknown one stands for the first marketplace. */
export const platformOf = (code: unknown): PlatformCode =>
  (platforms.find((platform) => platform.code === String(code)) ?? platforms[0]).code
