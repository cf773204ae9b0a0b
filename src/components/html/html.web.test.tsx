/*
 * Mounts `HtmlRender` in a DOM and checks what ends up in the document: which markup survives
 * cleaning, how a frame sizes itself and reports links, and which heights the images-only mode
 * gives. The tests share one helper that empties the page before it mounts a new root, so they can
 * query the whole document.
 */
import { act } from 'react'
import { createRoot } from 'react-dom/client'

import { HtmlRender } from './HtmlRender'
import type { HtmlRenderProps } from './htmlProps'

// React reads this global flag. Without it, `act` warns that the environment isn't set up for it.
Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true })

async function show(props: HtmlRenderProps) {
  document.body.replaceChildren()
  const root = createRoot(document.body.appendChild(document.createElement('div')))
  await act(async () => root.render(<HtmlRender {...props} />))
  // The empty second `act` flushes updates that follow from promises and effects of the first
  // render, so the assertions see a settled page.
  await act(async () => {})
}

test('keeps the styles of HTML and removes everything that could run or leave its block', async () => {
  await show({
    html: `<style>body { display: none }</style><script>alert(1)</script>
      <img src="//img.test/a.jpg" onerror="alert(1)"><img src="data:image/png;base64,AAAA">
      <a href="java\tscript:alert(1)">run</a><a href="line://shop">shop</a><form action="//a"><b>ask</b></form>`,
  })
  const block = document.querySelector('[id^=html-render-]')!
  // `getAttribute` gives the text of the attribute, or null if it's missing. The property `href`
  // would give '' for a removed link target.
  const texts = (selector: string, name: string) =>
    Array.from(block.querySelectorAll(selector), (element) => element.getAttribute(name))
  expect(block.querySelectorAll('script, form, [onerror]')).toHaveLength(0)
  expect(block.querySelectorAll('style')).toHaveLength(1)
  expect(texts('img', 'src')).toEqual(['https://img.test/a.jpg', 'data:image/png;base64,AAAA'])
  // `\t` is a real tab here. URL parsers drop tabs, so the address would still count as
  // `javascript:`. The link stays, but without its `href`.
  expect(texts('a', 'href')).toEqual([null, 'line://shop'])
  // The form element goes, while the text in it stays.
  expect(block.textContent).toContain('ask')
})

test('a frame runs no scripts, grows with its content and reports clicks on links', async () => {
  // Maps each observed element to the callback of its observer, so that the test can report a new
  // size by hand.
  const reports = new Map<Element, () => void>()
  globalThis.ResizeObserver = class {
    constructor(private report: () => void) {}
    observe = (element: Element) => void reports.set(element, this.report)
    unobserve() {}
    disconnect() {}
  } as never
  const links: string[] = []
  await show({
    html: '<script>alert(1)</script><a href="https://shop.example/2">2</a>',
    width: 790,
    scaleWidth: 355,
    useWebView: true,
    onClickLink: (url) => links.push(url),
  })
  const frame = document.querySelector('iframe')!
  expect(frame.getAttribute('sandbox')).toBe('allow-same-origin')
  expect(frame.srcdoc).not.toContain('<script')

  // jsdom doesn't load frames, so the test parses the document that a browser would show.
  const inside = new DOMParser().parseFromString(frame.srcdoc, 'text/html')
  // An own property hides the getter of the prototype. It has to be there before the `load` event,
  // when the document is first needed.
  Object.defineProperty(frame, 'contentDocument', { value: inside })
  act(() => void frame.dispatchEvent(new Event('load')))
  const content = inside.body.firstElementChild!
  const grow = (height: number) => {
    // `configurable` lets the second call define the property again; without it, that call would
    // throw.
    Object.defineProperty(content, 'scrollHeight', { value: height, configurable: true })
    act(() => reports.get(content)!())
  }
  // A content height of 980 gives a frame of 1000, which is 20 more. A height of 40 gives 120 and
  // not 60, so small content meets a lower limit.
  grow(40)
  expect(frame.style.height).toBe('120px')
  grow(980)
  expect(frame.style.height).toBe('1000px')
  const block = frame.parentElement!.parentElement!
  // The outer block has the scaled size: 1000 × 355 / 790 = 449.4, and `parseInt` cuts the
  // fraction.
  expect([block.style.width, parseInt(block.style.height)]).toEqual(['355px', 449])

  const tap = new MouseEvent('click', { bubbles: true, cancelable: true })
  act(() => void inside.querySelector('a')!.dispatchEvent(tap))
  // The click must reach the callback and also be cancelled, or the frame would follow the link
  // itself.
  expect([links, tap.defaultPrevented]).toEqual([['https://shop.example/2'], true])
})

test('shows only the images, in the proportions of the HTML', async () => {
  await show({
    html: 'Cup <img width="750" height="500" src="//img.test/a.jpg"><img width="auto" src="//img.test/b.jpg">',
    width: 375,
    useNativeRendering: true,
  })
  expect(document.body.textContent).toBe('')
  const heights = Array.from(document.querySelectorAll('img'), (image) => image.parentElement!.style.height)
  // At a width of 375, the first image gets 375 × 500 / 750 = 250. A width of "auto" gives no
  // proportion, so the second image gets 200.
  expect(heights).toEqual(['250px', '200px'])
})
