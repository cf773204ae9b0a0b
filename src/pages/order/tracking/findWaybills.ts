import { mainApi } from '@/services/mainApi'
import type { WaybillTrajectory } from '@/services/mainApi/types'

/** Loads the tracking events of waybills, and leaves out waybills without events. */
export async function findWaybills(tailWaybillNoList: string[]): Promise<WaybillTrajectory[]> {
  const reply = await mainApi.queryTrajectoryByTailWaybillNoList({ tailWaybillNoList })
  // An error response doesn't mean that there are no events.
  if (reply.success === false) throw reply
  const data = reply.data as WaybillTrajectory[] | { dataList?: WaybillTrajectory[] } | undefined
  const found = Array.isArray(data) ? data : data?.dataList
  return (Array.isArray(found) ? found : []).filter(
    ({ infoResDTOS }) => Array.isArray(infoResDTOS) && infoResDTOS.length,
  )
}
