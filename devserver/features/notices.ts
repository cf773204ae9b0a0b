import { ok, pageOf, type Feature } from '../backend'
import { daysAgo } from '../dates'
import { addVocabulary } from '../translate'

/** A notice of type 0, which shows `content`. Notices of other types open the screen in `linkArg`. */
const notice = (id: number, title: string, content: string) => ({
  id,
  title,
  content,
  startTime: daysAgo(10, '00:00:00'),
  endTime: daysAgo(-30, '23:59:59'),
  status: 1,
  type: 0,
})

const newYear =
  '<p>春节期间仓库<strong>照常收货</strong>。</p><p>放假期间到仓的包裹，将在节后两个工作日内出库。</p>'
const airFreight = '<p>台湾空运专线现为出库后 <strong>3 至 5 天</strong>送达。</p>'
const stores = '<p>单件 5 公斤以内的包裹可寄到住家附近的超商。</p><p>下单时选择「自提点」即可。</p>'

export const seedNotices = () => ({
  notices: [
    notice(801, '春节仓库放假安排', newYear),
    notice(802, '台湾空运时效恢复正常', airFreight),
    notice(803, '超商取货服务上线', stores),
  ] as Record<string, any>[],
})

export const notices: Feature = {
  main: {
    // The requested notice comes first.
    '/admin/manage/notices/noticesList': ({ db, body }) => {
      const isRequested = ({ id }: Record<string, any>) => String(id) === String(body.id)
      const sorted = [...db.notices.filter(isRequested), ...db.notices.filter((one) => !isRequested(one))]
      return ok({ dataList: pageOf(sorted, body.pageNo, body.pageSize), totalRecord: sorted.length })
    },
  },
}

addVocabulary({
  春节仓库放假安排: ['Warehouse hours over the New Year', '春節期間の倉庫営業について'],
  台湾空运时效恢复正常: ['Air freight to Taiwan is on time again', '台湾航空便は通常通りです'],
  超商取货服务上线: ['New: pick up your parcel at a store', 'コンビニ受け取りが始まりました'],
  [newYear]: [
    '<p>Our warehouses <strong>receive parcels as usual</strong> over the New Year.</p><p>What arrives during the holidays leaves within two working days after them.</p>',
    '<p>春節期間も倉庫は<strong>通常どおり荷物を受け取ります</strong>。</p><p>休業中に届いた荷物は、休み明け2営業日以内に発送します。</p>',
  ],
  [airFreight]: [
    '<p>Air freight to Taiwan takes <strong>3 to 5 days</strong> again from the day it leaves.</p>',
    '<p>台湾航空便は出庫から <strong>3〜5日</strong>でお届けします。</p>',
  ],
  [stores]: [
    '<p>Parcels of up to 5 kg can go to a store near your home.</p><p>Choose a pickup point when you order.</p>',
    '<p>5 kg までの荷物は、お近くのコンビニで受け取れます。</p><p>ご注文時に受取場所をお選びください。</p>',
  ],
})
