import { info } from './home'
import { banner, shortcuts } from './shopWindow'
import { memberParts } from './user'
import { langJson } from './words'

/** The only page design of apps without tabs. It combines the home screen and the profile. */
export const deepPage = (() => {
  const [member, ...others] = memberParts('deepPage', 9021)
  return [{ info, langJson, elements: [member, banner, shortcuts('deepPage'), ...others] }]
})()
