import { urlToPage } from './linkAction'

test('a link leads the page on, but runs no code in it', () => {
  urlToPage({ type: 'link', value: '#parcels' })
  expect(window.location.hash).toBe('#parcels')

  const refused = jest.spyOn(console, 'warn').mockImplementation(() => {})
  const unsupported = jest.spyOn(console, 'error').mockImplementation(() => {})
  for (const type of ['link', 'linkOpen'])
    urlToPage({ type, value: 'javascript:void(document.title = "taken")' })
  expect(refused).toHaveBeenCalledTimes(2)
  // The test page reports every address that it is led to and cannot open.
  expect(unsupported).not.toHaveBeenCalled()
})
