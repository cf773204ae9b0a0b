import { info } from './home'
import { banner, shortcuts } from './shopWindow'
import { memberParts } from './user'
import { langJson } from './words'

/** The one page of clients without tabs: what the home page offers, and the member's own. */
export const deepPage = (() => {
  const [member, ...others] = memberParts('deepPage', 9021)
  return [{ info, langJson, elements: [member, banner, shortcuts('deepPage'), ...others] }]
})()
