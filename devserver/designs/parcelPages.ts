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

/** The member's parcels as the client's own views, which a shop places where it likes. */
export const parcelPages = {
  'my-parcels': page('我的包裹', 'QebParcelList'),
  'parcel-states': page('我的包裹', 'QebStateList'),
}
