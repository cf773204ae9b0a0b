/*
 * Collects the page designs and serves them one at a time, as a list of at most one record with
 * the design as a JSON string.
 */
import { ok, type Feature } from '../backend'
import { deepPage } from '../designs/deepPage'
import { layoutsOf } from '../designs/elements'
import { about, guide, procurementNotice } from '../designs/articles'
import { markets } from '../designs/goodsPages'
import { home } from '../designs/home'
import { login } from '../designs/login'
import { parcelPages } from '../designs/parcelPages'
import { rebateMall, rebateMember } from '../designs/rebateMall'
import { slides } from '../designs/shopWindow'
import { user } from '../designs/user'

/**
 * The keys are the names under which designs are requested. Only these pages are searched for
 * embedded layouts; the designs spread in separately below are not.
 */
const pages = {
  home,
  user,
  qzLoginBg: login,
  deepPage,
  mobileAboutus: about,
  'no-pay-guide': guide,
  WaitPayRule: procurementNotice,
  distributionMallReactIndex: rebateMall,
  distributionMallReactUser: rebateMember,
}

/** Page designs by name or id, and the layouts embedded in them by id. */
export const seedDesigns = () => ({
  designs: {
    ...pages,
    ...markets,
    ...parcelPages,
    ...slides,
    ...Object.assign({}, ...Object.values(pages).map(layoutsOf)),
  } as Record<string, unknown>,
})

export const designs: Feature = {
  main: {
    '/cmsadmin/platform/admin/manage/activityPage/activePageList': ({ db, body }) => {
      // The url takes precedence over the id.
      const key = String(body.url || body.id || '')
      // Checks own properties only, so a key such as "toString" is not mistaken for a design.
      const found = Object.hasOwn(db.designs, key)
      const record = { id: key, url: key, areaData: JSON.stringify(db.designs[key]) }
      return ok({ dataList: found ? [record] : [], totalRecord: Number(found) })
    },
  },
}
