import { isOnDomain } from '@/base/links'

const itemAddress = /^[a-z]+:\/\/[^?#]*\/(?:item|detail)(?:\.htm)?\?(?:[^#]*&)?id=(\d+)/i

/** The goods id when an address, of the site or of its app, opens an item; else the empty text. */
export const taobaoItemId = (url: string, domains: string[]): string =>
  isOnDomain(url, domains) || /^(taobao|tmall):\/\//i.test(url) ? (itemAddress.exec(url)?.[1] ?? '') : ''
