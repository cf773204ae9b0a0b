const list = '/pages/collectiveTransport/ParcelList'

/** The parcel list, opened on the tab whose parcels the link promises. */
export const parcelLists = {
  onTheWay: `${list}?currentStatus=110`,
  arrived: `${list}?currentStatus=120,130`,
}
