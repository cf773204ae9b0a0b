/*
 * Checks, with a mocked file system and image module, that a large picture is limited by its
 * longer side and that the output format follows the transparency of the source.
 */
import { requireOptionalNativeModule } from 'expo'

import { shrinkPicture } from './shrinkPicture'

/**
 * Colour type that the mock puts in byte 25: 2 is opaque RGB, 6 has an alpha channel. `photo`
 * needs no entry, since only PNGs are opened. Jest hoists the mocks and lets them use outer
 * variables only with the prefix `mock`.
 */
const mockFiles: Record<string, number> = { opaque: 2, 'see-through': 6 }
jest.mock('expo', () => ({ requireOptionalNativeModule: jest.fn() }))
jest.mock('expo-file-system', () => ({
  File: function MockFile(uri: string) {
    return { open: () => ({ readBytesSync: () => new Uint8Array(26).fill(mockFiles[uri], 25), close() {} }) }
  },
}))

test.each([
  ['photo', 'image/jpeg', 'jpeg'],
  ['opaque', 'image/png', 'jpeg'],
  // Transparent images stay PNGs: Android would give a JPEG a black background.
  ['see-through', 'image/png', 'png'],
])('scales down an image and keeps its transparency: %s, %s → %s', async (uri, mimeType, format) => {
  const resize = jest.fn()
  const saveAsync = jest.fn(async () => ({ uri: 'copy', width: 600, height: 300 }))
  const renderAsync = async () => ({ saveAsync, release() {} })
  jest.mocked(requireOptionalNativeModule).mockReturnValue({
    manipulate: () => ({ resize, renderAsync, release() {} }),
  })
  const copy = await shrinkPicture({ uri, mimeType, width: 1200, height: 600 }, { largestSide: 600 })
  // 1200 exceeds 600 and is the longer side, so only the width is passed.
  expect(resize).toHaveBeenCalledWith({ width: 600 })
  expect(saveAsync).toHaveBeenCalledWith(expect.objectContaining({ format }))
  expect(copy).toMatchObject({ uri: 'copy', mimeType: `image/${format}` })
})
