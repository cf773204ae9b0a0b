import { isOnDomain } from '@/base/links'

const itemUrl = /^[a-z]+:\/\/[^?#]*\/(?:item|detail)(?:\.htm)?\?(?:[^#]*&)?id=(\d+)/i

/** Returns the item id if the URL (of Taobao's site or app) opens an item, otherwise an empty string. */
export const taobaoItemId = (url: string, domains: string[]): string =>
  isOnDomain(url, domains) || /^(taobao|tmall):\/\//i.test(url) ? (itemUrl.exec(url)?.[1] ?? '') : ''
