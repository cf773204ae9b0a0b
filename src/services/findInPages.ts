import { unwrapData, type ApiResponse, type PageListResult } from './response'

/** The first such entry in a list of the back end, however long that is. `load` counts pages from 0. */
export async function findInPages<Entry>(
  load: (pageNo: number) => Promise<ApiResponse<PageListResult<Entry>>>,
  isIt: (entry: Entry) => boolean,
): Promise<Entry | undefined> {
  for (let pageNo = 0, seen = 0; ; pageNo++) {
    const { dataList = [], totalRecord = 0 } = unwrapData(await load(pageNo)) ?? {}
    const found = dataList.find(isIt)
    seen += dataList.length
    if (found || !dataList.length || seen >= Number(totalRecord)) return found
  }
}
