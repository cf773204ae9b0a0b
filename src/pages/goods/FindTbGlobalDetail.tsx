/*
 * Sets up `FindGoods` for Taobao goods: its texts, decoder and order source, with short link
 * domains accepted besides the marketplace's own.
 */
import { decodeTbGoodsLinkToId } from '@/base/links'
import { shortLinkDomains, taobaoDomains } from '@/config/site'

import { FindGoods } from './FindGoods'
import { taobao } from './market'

const FindTbGlobalDetail = () => (
  <FindGoods
    texts="findTbGlobalDetail"
    decode={decodeTbGoodsLinkToId}
    domains={[...taobaoDomains, ...shortLinkDomains]}
    orderSource="1"
    open={taobao.openItem}
  />
)
export default FindTbGlobalDetail
