import { unwrapData, type ApiResponse, type PageListResult } from './response'

/** Searches a paged list from the first page (0) on. Resolves to `undefined` if no entry matches. */
export async function findInPages<Entry>(
  load: (pageNo: number) => Promise<ApiResponse<PageListResult<Entry>>>,
  matches: (entry: Entry) => boolean,
): Promise<Entry | undefined> {
  for (let pageNo = 0, seen = 0; ; pageNo++) {
    const { dataList = [], totalRecord = 0 } = unwrapData(await load(pageNo)) ?? {}
    const found = dataList.find(matches)
    seen += dataList.length
    if (found || !dataList.length || seen >= Number(totalRecord)) return found
  }
}
