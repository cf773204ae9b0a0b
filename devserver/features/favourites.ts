/*
 * Stores favourites and recently viewed goods, both of which belong to a member by memberCode
 * rather than by a numeric id. Reading goes through memberRecords, which requires a member and
 * filters by that code. isSameFavourite decides what counts as the same entry when checking,
 * adding and removing, and new entries go to the front of their lists.
 */
import type { BrowseRecord, FavoriteItem } from '../../src/services/mallApi/types'
import { ok, pageOf, type Call, type Feature } from '../backend'
import { daysAgo, nextId, currentTime } from '../dates'
import { marketItem } from '../seeds/goods'
import { addNames } from '../translate'

// Favourites and recently viewed goods. Prices in fen.

const firstItem = 620_000_000_000

/** The fields that favourites and recently viewed goods have in common. */
function itemFields(number: number) {
  // Also registers the English and Japanese names of the item, so that its title can be
  // translated. The price is multiplied by 100 and rounded to whole fen.
  const { id, title, titles, picture, price, shopId, shopName } = marketItem(firstItem + number)
  addNames({ [title]: [titles.en, titles.ja] })
  return {
    memberCode: 'HT501',
    platformType: 'tbGlobal',
    itemId: id,
    itemTitle: title,
    itemPic: `/storage${picture}`,
    itemPrice: Math.round(price * 100),
    itemShopId: shopId,
    itemShopName: shopName,
  }
}

/**
 * The position in the list sets the age of the goods: item 14 was added 2 days ago, 27 three and
 * 35 four. The last favourite is a shop, which has collectType 2 and no item fields.
 */
export const seedFavourites = () => ({
  favorites: [
    ...[14, 27, 35].map((number, days) => ({
      ...itemFields(number),
      id: nextId(),
      collectType: 1,
      collectNum: 1,
      createdAt: daysAgo(days + 2),
    })),
    {
      id: nextId(),
      memberCode: 'HT501',
      platformType: 'tbGlobal',
      collectType: 2,
      itemShopId: 8802,
      itemShopName: '小满杂货',
      collectNum: 1,
      createdAt: daysAgo(6),
    },
  ] as FavoriteItem[],
  /** Newest first. */
  visits: [
    { ...itemFields(14), lastVisitTime: daysAgo(1, '21:40:00') },
    { ...itemFields(45), lastVisitTime: daysAgo(1, '21:32:00') },
    { ...itemFields(27), lastVisitTime: daysAgo(5, '12:05:00') },
  ].map((visit): BrowseRecord & { id: number } => ({ ...visit, id: nextId(), behaviorType: 1 })),
})

/**
 * Shops are compared by shop id and everything else by item id, as strings, so 8802 and "8802"
 * match. Both sides need a memberCode, so the bodies of check and remove have to contain it.
 */
const isSameFavourite = (one: FavoriteItem, other: FavoriteItem) =>
  one.memberCode === other.memberCode &&
  one.collectType === other.collectType &&
  (one.collectType === 2
    ? String(one.itemShopId) === String(other.itemShopId)
    : String(one.itemId) === String(other.itemId))

const memberRecords = <Entry extends { memberCode: string }>(call: Call, list: Entry[]) => {
  const { memberCode } = call.requireMember()
  return list.filter((one) => one.memberCode === memberCode)
}

function recordVisit(call: Call) {
  const { memberCode } = call.requireMember()
  const { body, db } = call
  // An item has at most one visit per member.
  const isRepeated = (one: BrowseRecord) =>
    one.memberCode === memberCode && String(one.itemId) === String(body.itemId)
  // Viewing an item again moves it to the front with a new id and time. The body is spread first,
  // so it cannot replace the id, member or time set here.
  db.visits = [
    { ...body, id: nextId(), memberCode, lastVisitTime: currentTime() },
    ...db.visits.filter((one) => !isRepeated(one)),
  ]
  return ok(true)
}

export const favourites: Feature = {
  main: {
    '/frontserver/favorites/list': (call) => {
      const { collectType, platformType, page, pageSize } = call.body
      const rows = memberRecords(call, call.db.favorites).filter(
        (one) => one.collectType === collectType && one.platformType === platformType,
      )
      // The total beside this page counts all matching rows.
      const data = pageOf(rows, page, pageSize, 1)
      return ok({ data, total: rows.length })
    },
    '/frontserver/favorites/check': (call) =>
      ok({
        isFavorited: memberRecords(call, call.db.favorites).some((one) => isSameFavourite(one, call.body)),
      }),
    '/frontserver/favorites/add': (call) => {
      const { memberCode } = call.requireMember()
      // The member comes from the session check and overrides any memberCode in the body.
      const added = { ...call.body, memberCode, id: nextId(), collectNum: 1, createdAt: currentTime() }
      // Adding a favourite twice succeeds without creating a second entry.
      if (!call.db.favorites.some((one) => isSameFavourite(one, added))) call.db.favorites.unshift(added)
      return ok(true)
    },
    '/frontserver/favorites/remove': (call) => {
      const existing = memberRecords(call, call.db.favorites)
      // Entries that are not the caller's own are kept even if the body names another member.
      // Removing something that is not a favourite succeeds too.
      call.db.favorites = call.db.favorites.filter(
        (one) => !existing.includes(one) || !isSameFavourite(one, call.body),
      )
      return ok(true)
    },
    '/frontserver/behavior/record': recordVisit,
    '/frontserver/behavior/recentItems': (call) => {
      const { pageNum, pageSize } = call.body
      const rows = memberRecords(call, call.db.visits)
      const data = pageOf(rows, pageNum, pageSize, 1)
      return ok({ data, total: rows.length })
    },
  },
}
