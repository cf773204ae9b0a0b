import { render } from '@testing-library/react-native'
import { Image, Platform } from 'react-native'

import { HtmlBlock } from './html/HtmlBlock'
import { Picture } from './Picture'

const development = __DEV__
afterEach(() => Object.assign(globalThis, { __DEV__: development }))

test('pictures named without TLS show on iPhones, too, which load none of these', () => {
  jest.spyOn(Image, 'getSize').mockImplementation()
  Object.assign(globalThis, { __DEV__: false })
  const view = render(
    <>
      <Picture source="http://shop.example/row.png" />
      <Picture source="http://shop.example/poster.png" captured />
      <HtmlBlock html='<img src="http://shop.example/text.png" width="10" height="10">' />
    </>,
  )
  const drawn = JSON.stringify(view.toJSON())
  const scheme = Platform.OS === 'ios' ? 'https' : 'http'
  expect([...new Set(drawn.match(/https?:[^"]+png/g))]).toEqual(
    ['row', 'poster', 'text'].map((name) => `${scheme}://shop.example/${name}.png`),
  )
})
