import type { Amount } from './mainApi/types'

/** The first such entry in a list of the back end, however long that is. `load` counts pages from 0. */
export async function findInPages<Entry>(
  load: (pageNo: number) => Promise<{ rows?: Entry[]; total?: Amount }>,
  isIt: (entry: Entry) => boolean,
): Promise<Entry | undefined> {
  for (let pageNo = 0, seen = 0; ; pageNo++) {
    const { rows = [], total = 0 } = await load(pageNo)
    const found = rows.find(isIt)
    seen += rows.length
    if (found || !rows.length || seen >= Number(total)) return found
  }
}
