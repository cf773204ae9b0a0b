/*
 * Builds the sample warehouses of the mock back end, serves them through one route and registers
 * translations for their texts. The route doesn't build anything: it returns the list that the
 * `db` of the call holds. The translation tables are filled when the module loads, and their keys
 * are the Chinese texts of the seed, so a changed text needs a changed key.
 */
import { ok, type Feature } from '../backend'
import { addNames, addVocabulary } from '../translate'

/** The region fields, which a warehouse and its contact have in common. */
const place = (province: string, city: string, district: string) => ({
  country: '中国',
  province,
  city,
  district,
})

/**
 * `more` is spread last, so it can add fields such as `shortCode` and also override any default
 * above it.
 */
const warehouse = (
  id: number,
  warehouseCode: string,
  warehouseName: string,
  area: ReturnType<typeof place>,
  address: string,
  more: object,
): Record<string, any> => ({
  id,
  warehouseCode,
  warehouseName,
  warehouseType: '1',
  warehouseTypeName: '集货仓',
  zone: 'CN',
  ...area,
  address,
  activeFlag: true,
  syncFlag: true,
  ...more,
})

const fuyongStreet = '福永街道凤凰社区兴业二路16号'
/** `{ClientID}` is a placeholder for the member's code. Many shops add a reminder not to leave out the code. */
const fuyong = `${fuyongStreet}（{ClientID}）（务必要写上哦）`

/**
 * Builds new objects on every call, so changes to one result don't reach the next. `{ClientID}`
 * may be in the contact's name (301) or in the address (302, 303), and 303 has no `concatInfos`.
 */
export const seedWarehouses = () => ({
  warehouses: [
    warehouse(301, 'QVYT-GZ', '广州仓', place('广东省', '广州市', '白云区'), '石井街道庆丰一路88号', {
      description: '收件人后面是您的会员编号',
      shortCode: 'GZ01',
      concatInfos: [
        {
          warehouseCode: 'QVYT-GZ',
          contactName: '陈志强{ClientID}',
          contactMobile: '13800138001',
          ...place('广东省', '广州市', '白云区'),
          address: '石井街道庆丰一路88号 B2',
          postCode: '510430',
        },
      ],
    }),
    warehouse(302, 'QVYT-SZ', '深圳仓', place('广东省', '深圳市', '宝安区'), fuyong, {
      description: '含电池、液体的商品寄到这里',
      shortCode: 'SZ01',
      concatInfos: [
        {
          warehouseCode: 'QVYT-SZ',
          contactName: '李文婷',
          contactMobile: '13800138002',
          ...place('广东省', '深圳市', '宝安区'),
          address: fuyong,
          postCode: '518103',
        },
      ],
    }),
    warehouse(303, 'QVYT-YW', '义乌仓', place('浙江省', '义乌市', '稠江街道'), '杨村路315号 {ClientID}', {
      description: '大件商品请先联系客服',
      shortCode: '0579-85550103',
    }),
  ],
})

/**
 * The key lacks the URL prefix, which `handleRequest` cuts off before the lookup:
 * `/api/mall/dealer-shop-warehouse/...` arrives as `/dealer-shop-warehouse/...`. The route doesn't
 * call `requireMember`, so it also answers visitors who haven't signed in.
 */
export const warehouses: Feature = {
  main: {
    'GET /dealer-shop-warehouse/query/warehouseList': ({ db }) => ok(db.warehouses),
  },
}

// Each pair is English, then Japanese.
addVocabulary({
  集货仓: ['Collection warehouse', '集荷倉庫'],
  中国: ['China', '中国'],
  广东省: ['Guangdong', '広東省'],
  浙江省: ['Zhejiang', '浙江省'],
  广州市: ['Guangzhou', '広州市'],
  深圳市: ['Shenzhen', '深圳市'],
  义乌市: ['Yiwu', '義烏市'],
  白云区: ['Baiyun', '白雲区'],
  宝安区: ['Baoan', '宝安区'],
  稠江街道: ['Choujiang', '稠江街道'],
  石井街道庆丰一路88号: ['88 Qingfeng 1st Road, Shijing', '石井街道慶豊一路88号'],
  '石井街道庆丰一路88号 B2': ['88 Qingfeng 1st Road, Shijing, B2', '石井街道慶豊一路88号 B2'],
  // The warehouse address in orders, which lacks `{ClientID}`.
  [fuyongStreet]: ['16 Xingye 2nd Road, Fuyong', '福永街道鳳凰社区興業二路16号'],
  杨村路315号: ['315 Yangcun Road', '楊村路315号'],
  [fuyong]: ['16 Xingye 2nd Road, Fuyong ({ClientID})', '福永街道鳳凰社区興業二路16号（{ClientID}）'],
  '杨村路315号 {ClientID}': ['315 Yangcun Road {ClientID}', '楊村路315号 {ClientID}'],
})

addNames({
  收件人后面是您的会员编号: ['The name ends in your member number', '宛名の末尾は会員番号です'],
  '含电池、液体的商品寄到这里': ['For goods with batteries or liquids', '電池や液体を含む商品はこちらへ'],
  大件商品请先联系客服: ['Please ask us first about bulky goods', '大型商品は事前にお問い合わせください'],
})
