// All images by file. To change a tenant's look, edit the files here and src/config/theme.ts.
import { appPictures } from './appPictures.mjs'
import { backgrounds } from './backgrounds.mjs'
import { designs } from './designs.mjs'
import { emptyStates } from './emptyStates.mjs'
import { icons } from './icons.mjs'
import { marks } from './marks.mjs'

const under = (folder, pictures) =>
  Object.fromEntries(Object.entries(pictures).map(([file, drawing]) => [`${folder}/${file}`, drawing]))

export const drawings = (theme) => ({
  ...under('public/assets', icons(theme)),
  ...under('public/assets', marks(theme)),
  ...under('public/assets', backgrounds(theme)),
  ...under('public/assets/theme/empty', emptyStates(theme)),
  ...under('public/assets/designs', designs(theme)),
  ...appPictures(theme),
})
