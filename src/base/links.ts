/** The item id in a Taobao or Tmall link; the empty text for any other link, also a short one. */
export async function decodeTbGoodsLinkToId(link: string | null | undefined): Promise<string> {
  if (!link || !/tmall|taobao/.test(link)) return ''
  // Tracking parameters such as "ali_trackid" may stand before the item's own.
  const match = link.match(/(?:^|[?&;#])id=(\d+)/) ?? link.match(/id=(\d+)/)
  return match?.[1] ?? ''
}

/** The offer id in a 1688 link, else the empty text. */
export async function decode1688GoodsLinkToId(link: string | null | undefined): Promise<string> {
  return link?.match(/offer\/(\d+)\.html/)?.[1] ?? ''
}
