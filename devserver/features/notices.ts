import { ok, pageOf, type Feature } from '../backend'
import { daysAgo } from '../dates'
import { addVocabulary } from '../translate'

const notice = (id: number, title: string, text: string, linkArg = '') => ({
  id,
  title,
  content: `<p>${text}</p>`,
  startTime: daysAgo(10, '00:00:00'),
  endTime: daysAgo(-30, '23:59:59'),
  status: 1,
  type: 1,
  linkArg,
})

export const seedNotices = () => ({
  notices: [
    notice(801, '春节仓库放假安排', '春节期间仓库照常收货，放假期间的包裹将在节后两个工作日内出库。'),
    notice(802, '台湾空运时效恢复正常', '台湾空运专线现为出库后 3 至 5 天送达。'),
    notice(803, '超商取货服务上线', '单件 5 公斤以内的包裹可寄到住家附近的超商。'),
  ] as Record<string, any>[],
})

export const notices: Feature = {
  main: {
    // The notice that was asked for comes first, the others follow.
    '/admin/manage/notices/noticesList': ({ db, body }) => {
      const isWanted = ({ id }: Record<string, any>) => String(id) === String(body.id)
      const sorted = [...db.notices.filter(isWanted), ...db.notices.filter((one) => !isWanted(one))]
      return ok({ dataList: pageOf(sorted, body.pageNo, body.pageSize), totalRecord: sorted.length })
    },
  },
}

addVocabulary({
  春节仓库放假安排: ['Warehouse hours over the New Year', '春節期間の倉庫営業について'],
  台湾空运时效恢复正常: ['Air freight to Taiwan is on time again', '台湾航空便は通常通りです'],
  超商取货服务上线: ['New: pick up your parcel at a store', 'コンビニ受け取りが始まりました'],
})
