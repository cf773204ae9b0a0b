import { col, layout, sides, text } from './elements'

/** Page design behind the sign-in card. The card begins 175 units below the top of the screen. */
export const login = [
  {
    info: {},
    langJson: {
      '淘好货，集运回家': {
        en: 'Shop China, ship home',
        ja: '中国からまとめてお届け',
        'zh-TW': '淘好貨，集運回家',
      },
      '到仓拍照称重，运费先看清再付': {
        en: 'See the freight before you pay',
        ja: '撮影・計量後に送料を確認',
        'zh-TW': '到倉拍照秤重，運費先看清再付',
      },
    },
    elements: [
      layout(9031, [
        col(
          [
            text('淘好货，集运回家', { fontSize: 20, fontWeight: '700' }),
            text('到仓拍照称重，运费先看清再付', {
              fontSize: 13,
              fontColor: '#5B6478',
              margin: sides(6, 0, 0),
            }),
          ],
          {
            width: 375,
            height: 200,
            padding: sides(72, 125, 0, 24),
            backgroundImage: '/apph5/assets/designs/login-top.png',
          },
        ),
      ]),
    ],
  },
]
