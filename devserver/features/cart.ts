/*
 * Keeps the shopping cart of each member in db.cartLines, one line per item and SKU. Handlers see
 * only the caller's lines through ownLines, while removeLines replaces the shared list and leaves
 * other members' lines in it. Creating a purchase order also calls removeLines to take the ordered
 * goods out.
 */
import type { MallCartLine } from '../../src/services/mallApi/types'
import { isSameId, ok, ownRecords, pageOf, fail, type Call, type Feature } from '../backend'
import { nextId } from '../dates'
import type { Db } from '../db'
import { soldGoods } from '../seeds/purchases'
import { translateName } from '../translate'

/**
 * A stored line together with its owner, which list leaves out of its response.
 */
type CartLine = MallCartLine & { id: number; memberId?: number }

/** Cart lines of the first member. */
function linesOf(quantities: Record<string, number>, origin: 1 | 2): CartLine[] {
  // Goods are chosen by title, so a title that matches no sold goods adds nothing. The first SKU
  // of each is put in the cart and must exist.
  const found = soldGoods().filter(({ title }) => title && quantities[title])
  return found.map(({ id, itemId, title, picUrls, price, shopId, shopName, skuList }) => ({
    id: id + origin,
    memberId: 501,
    itemId: itemId!,
    itemSkuId: skuList![0].skuId!,
    title,
    image: picUrls?.[0],
    specsInfo: skuList![0].properties?.[0].valueName,
    shopId,
    shopNick: shopName,
    quantity: quantities[title!],
    price,
    origin,
  }))
}

export const seedCart = () => ({
  cartLines: linesOf({ 低帮百搭帆布鞋: 1, 重磅纯棉T恤: 2, 青瓷茶具套装: 1 }, 1),
})

/**
 * The cart lines of the calling member.
 */
const ownLines = (call: Call) => ownRecords(call.db.cartLines, call)

function list(call: Call) {
  const { origin = 1, pageNo, pageSize } = call.param
  // Requests that name no origin get the lines of origin 1.
  const found = ownLines(call).filter((line) => isSameId(line.origin, origin))
  const rows = pageOf(found, pageNo, pageSize).map(({ memberId, ...line }) => ({
    ...line,
    title: translateName(call, line.title),
    specsInfo: translateName(call, line.specsInfo),
  }))
  return ok({ dataList: rows, totalRecord: found.length })
}

/** Adds items to the cart. If a SKU is already in the cart, its quantity is increased. */
function add(call: Call) {
  const { id: memberId } = call.requireMember()
  const lines: MallCartLine[] = Array.isArray(call.param) ? call.param : []
  // Checked for all lines before any is added, so a bad one leaves the cart unchanged. The negated
  // comparison also rejects quantities that are not numbers.
  if (!lines.length || lines.some(({ itemId, quantity }) => !itemId || !(Number(quantity) > 0)))
    return fail('请选择商品')
  for (const line of lines) {
    // Searched again for each line, so a SKU that occurs twice in one request, with 2 and 3
    // pieces, ends up as one line of 5.
    const existing = ownLines(call).find(
      ({ itemId, itemSkuId }) => isSameId(itemId, line.itemId) && isSameId(itemSkuId, line.itemSkuId),
    )
    // Converted to numbers, because adding strings would join 2 and 3 to 23.
    if (existing) existing.quantity = Number(existing.quantity) + Number(line.quantity)
    else call.db.cartLines.unshift({ ...line, id: nextId(), memberId })
  }
  return ok()
}

/**
 * Changes the quantity of a cart line. Requests only name the SKU, although all items without variants have the same
 * one.
 */
function modify(call: Call) {
  const { dealerItemSkuId, quantity } = call.param
  const line = ownLines(call).find(({ itemSkuId }) => isSameId(itemSkuId, dealerItemSkuId))
  if (!line) return fail('商品不在购物车中')
  if (!(quantity > 0)) return fail('请选择商品')
  // Replaces the quantity, whereas add increases it.
  line.quantity = quantity
  return ok()
}

export function removeLines(db: Db, memberId: number, isRemoved: (line: MallCartLine) => boolean) {
  // Assigns a new array, so a reference to db.cartLines taken earlier no longer shows the cart.
  db.cartLines = db.cartLines.filter((line) => line.memberId !== memberId || !isRemoved(line))
}

function remove({ db, param, requireMember }: Call) {
  // A parameter that is not a list removes nothing and still succeeds.
  const lines: { itemSkuId: unknown }[] = Array.isArray(param) ? param : []
  removeLines(db, requireMember().id, (line) =>
    lines.some(({ itemSkuId }) => isSameId(itemSkuId, line.itemSkuId)),
  )
  return ok()
}

export const cart: Feature = {
  mall: {
    '/admin/mallShoppingCart/list': list,
    '/admin/mallShoppingCart/add': add,
    '/admin/mallShoppingCart/modify': modify,
    '/admin/mallShoppingCart/delete': remove,
  },
}
