/*
 * Checks the web image URLs against the files in `public`.
 */
import fs from 'node:fs'
import path from 'node:path'

import { loadImage } from './images'
import { imageSources } from './imageSources'

test('finds every image on the web app’s server', () => {
  expect(loadImage('back')).toEqual({ uri: '/apph5/assets/theme/pyk/back.png' })
  expect(loadImage('closeIcon')).toEqual(loadImage('close'))

  // `/apph5/assets/theme/pyk/back.png` is looked up as `public/assets/theme/pyk/back.png`,
  // relative to the working directory.
  const missing = Object.values(imageSources).filter(
    (source) => !fs.existsSync(path.join('public', (source as { uri: string }).uri.replace('/apph5/', ''))),
  )
  expect(missing).toEqual([])
})
