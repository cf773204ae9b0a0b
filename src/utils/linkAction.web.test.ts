/*
 * Checks that `urlToPage` follows a hash link within the page, and that it refuses a `javascript:`
 * address with a warning.
 */
import { urlToPage } from './linkAction'

test('a link opens in the current tab, but runs no JavaScript', () => {
  urlToPage({ type: 'link', value: '#parcels' })
  expect(window.location.hash).toBe('#parcels')

  const warn = jest.spyOn(console, 'warn').mockImplementation(() => {})
  const navigationError = jest.spyOn(console, 'error').mockImplementation(() => {})
  for (const type of ['link', 'linkOpen'])
    urlToPage({ type, value: 'javascript:void(document.title = "taken")' })
  // One warning per link type: both refuse the address.
  expect(warn).toHaveBeenCalledTimes(2)
  // jsdom logs an error for each navigation that it can't perform.
  expect(navigationError).not.toHaveBeenCalled()
})
