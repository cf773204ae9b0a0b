import { mainApi } from '@/services/mainApi'
import type { WaybillTrajectory } from '@/services/mainApi/types'

/** The waybills that have been seen anywhere. */
export async function findWaybills(tailWaybillNoList: string[]): Promise<WaybillTrajectory[]> {
  const reply = await mainApi.queryTrajectoryByTailWaybillNoList({ tailWaybillNoList })
  // Nobody knows whether there are any.
  if (reply.success === false) throw reply
  const data = reply.data as WaybillTrajectory[] | { dataList?: WaybillTrajectory[] } | undefined
  const found = Array.isArray(data) ? data : data?.dataList
  return (Array.isArray(found) ? found : []).filter(
    ({ infoResDTOS }) => Array.isArray(infoResDTOS) && infoResDTOS.length,
  )
}
