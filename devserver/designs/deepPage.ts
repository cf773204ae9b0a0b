import { info } from './home'
import { banner, shortcuts } from './shopWindow'
import { memberParts } from './user'
import { langJson } from './words'

/** Page design of apps without tabs: the home screen and the profile in one. */
export const deepPage = (() => {
  const [member, ...others] = memberParts('deepPage', 9021)
  return [{ info, langJson, elements: [member, banner, shortcuts('deepPage'), ...others] }]
})()
