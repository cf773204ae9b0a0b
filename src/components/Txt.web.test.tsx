/*
 * Checks that React can still change and remove the texts of `Txt` after a page translation has
 * swapped its text nodes for other elements. Each step renders, reads the page and then translates
 * it, so the following render works on replaced nodes.
 */
import { act } from 'react'
import { createRoot } from 'react-dom/client'

import { Txt } from './Txt'

Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true })

/** Replaces each text by a new element, as browsers do when they translate the page. */
function translatePage() {
  const walker = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT)
  // Collected before any is replaced: from a node that has left the document, the walker would
  // find no next one.
  const texts: Text[] = []
  while (walker.nextNode()) texts.push(walker.currentNode as Text)
  for (const text of texts) {
    const translation = document.createElement('font')
    translation.textContent = text.data.toUpperCase()
    text.replaceWith(translation)
  }
}

test('texts change and disappear on a translated page', () => {
  const root = createRoot(document.body)
  const show = (count: number, price?: number) => {
    act(() =>
      root.render(
        <Txt>
          {count} parcels
          {price ? (
            <>
              , total <Txt>{price}</Txt> NT$
            </>
          ) : null}
        </Txt>,
      ),
    )
    // Read before the translation, so it shows what React made of the previously translated page.
    const shown = document.body.textContent
    translatePage()
    return shown
  }
  // In the second step the words stay in capitals because React writes only texts that differ: 2
  // becomes 3 and 30 becomes 45.
  expect([show(2, 30), show(3, 45), show(1), show(0)]).toEqual([
    '2 parcels, total 30 NT$',
    '3 PARCELS, TOTAL 45 NT$',
    '1 parcels',
    '0 parcels',
  ])
})
