const list = '/pages/collectiveTransport/ParcelList'

/** The parcel list, opened on the tab whose parcels the link promises. */
export const parcelLists = {
  onTheWay: `${list}?currentStatus=110`,
  arrived: `${list}?currentStatus=120,130`,
}

const page = (url: string) => `/pages/active/detail?url=${url}`

/** The shop's own pages with the member's parcels. */
export const parcelPageLinks = { toShip: page('my-parcels'), byState: page('parcel-states') }
