/*
 * Checks that `HtmlRender` recovers through its retry button after the import of its renderers
 * fails once.
 */
import { fireEvent, render, screen } from '@testing-library/react-native'

import { HtmlRender } from './HtmlRender'

/**
 * Jest lets a mock factory use outer variables only if their names start with `mock`. The first
 * run throws, the second succeeds.
 */
let mockTries = 0
jest.mock('@/i18n/language', () => ({ $t: (key: string) => key }))
jest.mock('./HtmlRenderers', () => {
  if (++mockTries === 1) throw new Error('lost')
  const { Txt } = jest.requireActual('../Txt')
  return { __esModule: true, default: ({ html }: { html: string }) => Txt({ children: html }) }
})

test('offers a retry if the renderer failed to load', async () => {
  jest.spyOn(console, 'warn').mockReturnValue()
  render(<HtmlRender html="How we pack" />)
  fireEvent.press(await screen.findByText('actions.retry'))
  await screen.findByText('How we pack')
})
