import { urlToPage } from './linkAction'

test('a link opens in the current tab, but runs no JavaScript', () => {
  urlToPage({ type: 'link', value: '#parcels' })
  expect(window.location.hash).toBe('#parcels')

  const refused = jest.spyOn(console, 'warn').mockImplementation(() => {})
  const unsupported = jest.spyOn(console, 'error').mockImplementation(() => {})
  for (const type of ['link', 'linkOpen'])
    urlToPage({ type, value: 'javascript:void(document.title = "taken")' })
  expect(refused).toHaveBeenCalledTimes(2)
  // jsdom logs an error for each navigation that it can't perform.
  expect(unsupported).not.toHaveBeenCalled()
})
