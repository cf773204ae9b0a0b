/*
 * Builds the group of HTML samples, which run `HtmlRender` through its modes: inline, as a
 * separate document, scaled down and images only. The HTML strings cover a plain notice, a wide
 * product description and markup that tries to run code. Each sample is then wrapped in the same
 * card, and the width passed to most of them allows for the padding of that card.
 */
import { Dimensions, View } from 'react-native'

import { tpx } from '@/base/scale'
import { showToast } from '@/utils/messages'

import { HtmlRender } from '../../html/HtmlRender'
import { colors, radius, space } from '../../style'
import type { KitGroup } from '../KitPage'

/**
 * Makes a picture of an exact size without a network request. The encoding matters: a bare `#` of
 * the colour would start a URL fragment, and the quotes of the SVG would end the `src` attribute
 * around it.
 */
const svgUrl = (width: number, height: number, colour: string) =>
  `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}"><rect width="100%" height="100%" fill="${colour}"/></svg>`,
  )}`

const notice = `
  <h3>春節期間倉庫休息</h3>
  <p>廣州倉 <strong>2月8日至2月15日</strong> 暫停收貨，包裹會在節後依序入庫。</p>
  <p>詳情見 <a href="https://shop.example/notice">公告</a>。</p>
  <ul><li>海運照常</li><li>空運延後兩天</li></ul>`

/**
 * Both pictures are 790 wide, the same as the layout width of the scaled sample, so they fill the
 * document before it shrinks.
 */
const description = `
  <style>.shade { background: #fdf0e7; padding: 20px }</style>
  <p class="shade" style="font-size: 28px">Stainless steel, 500 ml</p>
  <a href="https://detail.1688.com/offer/712345678.html"><img src="${svgUrl(790, 400, '#4770db')}"></a>
  <img src="${svgUrl(790, 500, '#fdf0e7')}">`

/**
 * HTML parsers read `<!-->` as a complete, empty comment, so the script after it is real markup.
 * Code that did run would show itself by changing the page title to 'broken into'.
 */
const hostile = `</div><!--><script>parent.document.title = 'broken into'</script>
  <img src="gone" onerror="document.title = 'broken into'">
  <meta http-equiv="refresh" content="0;url=https://shop.example/">
  <a href="javascript:document.title='broken into'">A link that would run</a>
  <div style="position: fixed; inset: 0; background: #f006">This may not cover the page</div>
  <p>None of this runs.</p>`

/**
 * Subtracts `space.l` four times: left and right for the padding of the group in `KitPage`, and
 * again for the card around the sample. If either padding changes, this has to follow. As a
 * function, it reads the window at each render.
 */
const width = () => Dimensions.get('window').width - 4 * space.l

/**
 * Wraps each sample in a card under its old title. The wrapping runs once, when the module loads,
 * so the components keep their identity and React doesn't remount them on a new render.
 */
const group: KitGroup = {
  title: 'HTML',
  samples: Object.fromEntries(
    Object.entries({
      'Notice, the usual way': () => <HtmlRender html={notice} width={width()} />,
      'Notice without links': () => <HtmlRender html={notice} width={width()} disableAnchorClick />,
      'Separate document': () => <HtmlRender html={notice} width={width()} useWebView disableAnchorClick />,
      'Wide description, scaled down': () => (
        <HtmlRender
          html={description}
          width={790}
          scaleWidth={tpx(311)}
          useWebView
          onClickLink={(url) => showToast(url)}
        />
      ),
      'Images only': () => (
        <HtmlRender html={description} width={width()} useNativeRendering useRealImageSize />
      ),
      'Hostile HTML': () => <HtmlRender html={hostile} width={width()} />,
      'Hostile HTML as a page of its own': () => <HtmlRender html={hostile} width={width()} useWebView />,
    }).map(([name, Sample]) => [
      name,
      () => (
        <View style={{ padding: space.l, borderRadius: radius.l, backgroundColor: colors.surface }}>
          <Sample />
        </View>
      ),
    ]),
  ),
}
export default group
