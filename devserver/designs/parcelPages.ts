import type { Element } from './elements'
import { info } from './home'
import { langJson } from './words'

const page = (title: string, view: string) => [
  {
    info: { ...info, title },
    langJson,
    elements: [{ type: 'originalComponentsItem', config: { name: view } } satisfies Element],
  },
]

/** Page designs with the built-in parcel lists. Every shop can publish such page designs. */
export const parcelPages = {
  'my-parcels': page('我的包裹', 'QebParcelList'),
  'parcel-states': page('我的包裹', 'QebStateList'),
}
