/*
 * Adapts the shared goods finder to 1688 by supplying the link decoder, domains, texts and the
 * function that opens an item.
 */
import { decode1688GoodsLinkToId } from '@/base/links'
import { alibabaDomains } from '@/config/site'
import { FindGoods } from '@/pages/goods/FindGoods'

import { alibaba } from './market'

const AlibabaFindDetail = () => (
  <FindGoods
    texts="alibabaFindDetail"
    decode={decode1688GoodsLinkToId}
    domains={alibabaDomains}
    orderSource="4"
    open={alibaba.openItem}
  />
)
export default AlibabaFindDetail
