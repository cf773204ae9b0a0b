/*
 * Covers the string-based helpers for HTML images and styles. The expected values are complete
 * strings or objects, so any unintended change to the surrounding markup fails too.
 */
import { normalizeHtmlImages, parseHtmlForImages } from './htmlImages'
import { styleObjectToScopedCSS } from './styleObjectToScopedCSS'

test('adds a missing scheme to image URLs', () => {
  const cases = [
    ['//img.test/a.jpg', 'https://img.test/a.jpg'],
    ['img.test/a.jpg', 'https://img.test/a.jpg'],
    ['HTTP://img.test/a.jpg', 'HTTP://img.test/a.jpg'],
    ['data:image/png;base64,AAAA', 'data:image/png;base64,AAAA'],
  ]
  // The upper-case tag and the single quotes must survive, as only the URL may change.
  for (const [original, expected] of cases) {
    expect(normalizeHtmlImages(`<p>x</p><IMG alt="" src='${original}'>`)).toBe(
      `<p>x</p><IMG alt="" src='${expected}'>`,
    )
  }
  // With both attributes present, only `data-src` gets a scheme; an empty `src` stays empty.
  expect(normalizeHtmlImages('<img alt="" src="//a" data-src="//b"><img alt="" src="">')).toBe(
    '<img alt="" src="//a" data-src="https://b"><img alt="" src="">',
  )
})

test('adds an empty alt text only to images without any', () => {
  // The second image has no space before `alt`, and the third has a bare `alt`, which counts as
  // present.
  const written = `<img width="9"><img src='a.jpg'alt='A cup'><img data-alt="x" alt>`
  expect(normalizeHtmlImages(written)).toBe(
    `<img alt="" width="9"><img src='https://a.jpg'alt='A cup'><img data-alt="x" alt>`,
  )
})

test('finds the images of a description and their sizes', () => {
  // Mixes quoted and unquoted attributes. Sizes stay strings, and the image without a `src` is
  // left out.
  const html = `<p>Cup</p><img width="750" height=500 alt='A "blue" cup' src="//img.test/a.jpg"><img alt="none">`
  expect(parseHtmlForImages(html)).toEqual([
    {
      type: 'image',
      src: 'https://img.test/a.jpg',
      alt: 'A "blue" cup',
      width: '750',
      height: '500',
      style: undefined,
    },
  ])
})

test('limits styles to their own block', () => {
  // `body` stands for the block itself, and the null entry for `img` produces no rule.
  const styles = { body: { color: '#333' }, p: { marginTop: '5px', marginBottom: '5px' }, img: null }
  expect(styleObjectToScopedCSS(styles, 'block')).toBe(
    '#block {color: #333;}#block p {margin-top: 5px;margin-bottom: 5px;}',
  )
})
