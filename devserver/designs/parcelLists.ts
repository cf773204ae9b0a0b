const list = '/pages/collectiveTransport/ParcelList'

/** Links that open the parcel list with one of its tabs selected. */
export const parcelLists = {
  onTheWay: `${list}?currentStatus=110`,
  arrived: `${list}?currentStatus=120,130`,
}

const page = (url: string) => `/pages/active/detail?url=${url}`

/** Links to page designs that contain the parcel lists. */
export const parcelPageLinks = { toShip: page('my-parcels'), byState: page('parcel-states') }
