/*
 * Builds the page designs of three text pages from simplified Chinese texts and their
 * translations. The source text itself is the key of its translations in `langJson`, so the text
 * of an element and its key must be the same string, character by character. `article` joins
 * elements and translations into a page, while `inSections` derives both from one list of
 * sections, which keeps them in step.
 */
import { image, sides, text, type Element } from './elements'

/**
 * `sides(0, 16, 14)` leaves out the left side, which then equals the right one: 0 above, 16 on
 * both sides, 14 below.
 */
const paragraph = (words: string) => text(words, { fontSize: 15, lineHeight: 1.7, margin: sides(0, 16, 14) })
const heading = (words: string) => text(words, { fontSize: 17, fontWeight: '600', margin: sides(10, 16, 8) })

/** Texts with their translations: English, Japanese, traditional Chinese. */
type Words = Record<string, [string, string, string]>

/**
 * Returns a list with a single page. Translations are told apart by position only: `['About us',
 * '会社概要', '關於我們']` becomes `en`, `ja` and `zh-TW` in this order, so swapped entries would compile
 * but show the wrong language.
 */
const article = (title: string, elements: Element[], words: Words) => [
  {
    info: { title, backgroundColor: '#ffffff' },
    langJson: Object.fromEntries(
      Object.entries(words).map(([source, [en, ja, traditional]]) => [
        source,
        { en, ja, 'zh-TW': traditional },
      ]),
    ),
    elements,
  },
]

/**
 * Constants, because `about` needs each text twice: as a paragraph and as the key of its
 * translations. An edit here keeps both equal, but the translations have to be adapted by hand.
 */
const ownWarehouses = '我们在广州、深圳和义乌有自己的仓库，替会员代收、保管并合并寄送在中国大陆买的商品。'
const clearPrices = '每个包裹到仓都会拍照称重；运费按实际重量计算，付款前看得见每一项。'

/**
 * The image fills the whole width of 375 units and so has no side margins, unlike the paragraphs.
 */
export const about = article(
  '关于我们',
  [
    image('/apph5/assets/designs/first-shipment.png', 375, 128, { margin: sides(0, 0, 16) }),
    paragraph(ownWarehouses),
    paragraph(clearPrices),
  ],
  {
    关于我们: ['About us', '会社概要', '關於我們'],
    [ownWarehouses]: [
      'We run our own warehouses in Guangzhou, Shenzhen and Yiwu. They receive what our members buy in mainland China, keep it safe and send it on in one parcel.',
      '広州・深圳・義烏の自社倉庫で、会員が中国本土で購入した商品を受け取り、保管し、ひとつにまとめて発送します。',
      '我們在廣州、深圳和義烏有自己的倉庫，替會員代收、保管並合併寄送在中國大陸買的商品。',
    ],
    [clearPrices]: [
      'Every parcel is photographed and weighed on arrival. Freight follows the real weight, and you see each item before you pay.',
      '荷物は到着時に撮影・計量します。送料は実重量で計算し、お支払い前に内訳をすべて確認できます。',
      '每個包裹到倉都會拍照秤重；運費按實際重量計算，付款前看得到每一項。',
    ],
  },
)

/**
 * Each section holds the heading, the paragraph, the translations of the heading and those of the
 * paragraph. The annotation is needed: without it, TypeScript would infer plain arrays instead of
 * tuples, and `Section` would lose the positions.
 */
const lessons: [string, string, Words[string], Words[string]][] = [
  [
    '1. 复制仓库地址',
    '在购物网站把它设为收货地址，里面已经有你的会员编号。',
    ['1. Copy the warehouse address', '1. 倉庫の住所をコピー', '1. 複製倉庫地址'],
    [
      'Give it to the shop as your delivery address. Your member number is in it already.',
      'お店の届け先に登録してください。会員番号はもう入っています。',
      '在購物網站把它設為收貨地址，裡面已經有你的會員編號。',
    ],
  ],
  [
    '2. 预报包裹',
    '卖家发货后，把快递单号填进「预报包裹」，到仓就会通知你。',
    ['2. Tell us what is coming', '2. 荷物を登録', '2. 預報包裹'],
    [
      'Once the seller has sent it, enter the tracking number under Forecast. We let you know when it arrives.',
      '発送されたら伝票番号を「荷物登録」に入力してください。倉庫に着いたらお知らせします。',
      '賣家出貨後，把快遞單號填進「預報包裹」，到倉就會通知你。',
    ],
  ],
  [
    '3. 申请打包',
    '选好要一起寄的包裹和线路，确认运费并付款，我们就出货。',
    ['3. Ship it home', '3. まとめて発送', '3. 申請打包'],
    [
      'Choose the parcels that travel together and a route, check the freight and pay. We send them on.',
      '一緒に送る荷物と配送方法を選び、送料を確認してお支払いください。すぐに発送します。',
      '選好要一起寄的包裹和線路，確認運費並付款，我們就出貨。',
    ],
  ],
]

type Section = (typeof lessons)[number]

/**
 * A section yields two elements and two translations, so the three lessons give six elements and,
 * with the title, seven entries. A text that occurs twice has one entry only, and the last
 * translation wins.
 */
const inSections = (title: string, titles: Words[string], sections: Section[]) =>
  article(
    title,
    sections.flatMap(([head, words]) => [heading(head), paragraph(words)]),
    {
      [title]: titles,
      ...Object.fromEntries(
        sections.flatMap(([head, words, heads, translations]) => [
          [head, heads],
          [words, translations],
        ]),
      ),
    },
  )

export const guide = inSections('新手教学', ['How it works', 'ご利用ガイド', '新手教學'], lessons)

export const procurementNotice = inSections(
  '代购须知',
  ['Before we buy for you', '購入代行の注意事項', '代購須知'],
  [
    [
      '请先核对商品',
      '我们按你填写的链接、规格和数量付款，付款后卖家可能不接受取消。',
      ['Check the goods first', '商品をご確認ください', '請先核對商品'],
      [
        'We pay for exactly the link, variant and quantity that you enter. Once paid, the seller may not accept a cancellation.',
        '入力されたリンク・種類・数量のとおりにお支払いします。支払い後は販売者が取消に応じない場合があります。',
        '我們按你填寫的連結、規格和數量付款，付款後賣家可能不接受取消。',
      ],
    ],
    [
      '付款人资料',
      '银行卡和证件资料只用于核对付款人，不会用于其他用途。',
      ['Who pays', 'お支払い者の情報', '付款人資料'],
      [
        'Your bank card and identity card are only used to verify who pays, and for nothing else.',
        '銀行口座と身分証の情報は、お支払い者の確認にのみ使用します。',
        '銀行帳戶和證件資料只用於核對付款人，不會用於其他用途。',
      ],
    ],
  ],
)
