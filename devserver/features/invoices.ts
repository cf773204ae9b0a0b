/*
 * Manages the buyers that members save for invoices and their applications to have top-ups
 * invoiced. apply checks the chosen balance changes and createApplication stores them as waiting;
 * the handler in reviews then issues a PDF or rejects. An application holds on to its balance
 * changes until it is rejected or failed. addInvoiceHistory uses the same path, so it needs
 * db.balanceFlows filled beforehand.
 */
import { addition, type Amount } from '../../src/base/decimal'
import type { InvoiceApplyRecord, InvoiceTitle, TitleSnapshot } from '../../src/services/mainApi/invoice'
import { isSameId, ok, ownRecords, pageOf, fail, type Call, type Feature } from '../backend'
import { daysAgo, nextId, currentTime } from '../dates'
import type { Db } from '../db'
import { reviews } from '../review'
import { addVocabulary, translateName } from '../translate'

interface Owned {
  memberId: number
}
type Title = InvoiceTitle & Owned
type Application = InvoiceApplyRecord & Owned & { fileBase64?: string }
type Flow = Db['balanceFlows'][number]

const firstMemberId = 501
/**
 * The gap skips status 1, which has no name here.
 */
const [waiting, , issued, rejected, failed] = [0, 1, 2, 3, 4]
const topUp = 13

/**
 * Type '2' is the kind for which saveTitle demands a name and a tax number. The second seeded
 * buyer overrides these fields with type '1'.
 */
const company = {
  titleType: '2',
  titleName: '小明貿易有限公司',
  taxNumber: '24536806',
  email: 'invoice@example.com',
  address: '',
  phone: '',
  bankName: '',
  bankAccount: '',
}

export const seedInvoices = () => ({
  invoiceTitles: [
    { id: 841, memberId: firstMemberId, ...company, isDefault: 1 },
    {
      id: 842,
      memberId: firstMemberId,
      ...company,
      titleType: '1',
      titleName: '王小明',
      taxNumber: '',
      isDefault: 0,
    },
  ] as Title[],
  /** Newest first. */
  invoiceApplies: [] as Application[],
})

/**
 * Ids are stored as one string: '7,9' gives ['7', '9']. A missing list gives [''], which matches
 * no numeric id.
 */
const idsOf = ({ flowIds = '' }: InvoiceApplyRecord) => flowIds.split(',')
/**
 * A rejected or failed application releases its balance changes, so they can be applied for again.
 */
const isActive = ({ status }: InvoiceApplyRecord) => status !== rejected && status !== failed

const isInvoiced = (db: Db, flow: Flow) =>
  db.invoiceApplies.some((one) => isActive(one) && idsOf(one).includes(String(flow.id)))

/**
 * An explicit type wins, even 0. Without one, a remark containing 充值 marks a top-up, and anything
 * else counts as 0.
 */
const changeTypeOf = ({ changeType, orderDetailRemark }: Flow) =>
  changeType ?? (orderDetailRemark?.includes('充值') ? topUp : 0)

/** Whether a balance change matches the filters of a query. */
export const matchesFilters =
  (db: Db, { changeTypeList, isInvoiced: wanted, idList }: Record<string, any>) =>
  (flow: Flow) =>
    (!changeTypeList || changeTypeList.includes(changeTypeOf(flow))) &&
    (!idList || idList.map(String).includes(String(flow.id))) &&
    (wanted === undefined || isInvoiced(db, flow) === Boolean(wanted))

/**
 * Decimal addition avoids binary fractions such as 0.1 + 0.2, which would upset the strict
 * comparison in apply. An empty list gives 0.
 */
const total = (flows: Flow[]) =>
  flows.reduce((sum, { changeFundBalanceAmount }) => addition(sum, changeFundBalanceAmount as Amount), 0)

function createApplication(
  db: Db,
  memberId: number,
  flows: Flow[],
  invoiceSnapshot: TitleSnapshot,
  more: Partial<Application> = {},
) {
  const flowIds = flows.map(({ id }) => id).join(',')
  const record = {
    id: nextId(),
    memberId,
    invoiceSnapshot,
    applyAmount: total(flows),
    flowIds,
    status: waiting,
  }
  // The fields in more come last, which lets the sample history replace the current time with an
  // earlier one.
  db.invoiceApplies.unshift({ ...record, applyTime: currentTime(), ...more })
  // Returns the stored object, not a copy, so a review of it changes the db.
  return db.invoiceApplies[0]
}

/** Creates an issued and a rejected invoice for the first member. */
export function addInvoiceHistory(db: Db) {
  // filter creates a new array, so reverse leaves the order of db.balanceFlows alone.
  const flows = db.balanceFlows
    .filter((flow) => flow.memberId === firstMemberId && changeTypeOf(flow) === topUp)
    .reverse()
  // This application takes the first two top-ups and the next one takes the third, so they never
  // overlap. The older is created first because new ones go to the front.
  const old = createApplication(db, firstMemberId, flows.slice(0, 2), company, {
    applyTime: daysAgo(70, '09:20:00'),
  })
  reviews.invoiceApplies(db, old, true, '')
  // One digit short, seven instead of eight, to fit the reason for the rejection.
  const wrong = { ...company, taxNumber: '2453680' }
  const refused = createApplication(db, firstMemberId, flows.slice(2, 3), wrong, {
    applyTime: daysAgo(60, '15:42:00'),
  })
  reviews.invoiceApplies(db, refused, false, '税号不正确')
}

/** A PDF with a few lines, as Base64. */
function pdf(lines: string[]): string {
  // Parentheses delimit strings in PDF and the backslash escapes, so all three get a backslash:
  // a(b) becomes a\(b\). T* moves down by the 24 set with TL.
  const text = lines.map((line) => `(${line.replace(/[\\()]/g, '\\$&')}) Tj T*`).join(' ')
  const content = `BT /F1 14 Tf 60 760 Td 24 TL ${text} ET`
  const objects = [
    '<</Type/Catalog/Pages 2 0 R>>',
    '<</Type/Pages/Kids[3 0 R]/Count 1>>',
    '<</Type/Page/Parent 2 0 R/MediaBox[0 0 595 842]/Contents 4 0 R/Resources<</Font<</F1 5 0 R>>>>>>',
    `<</Length ${content.length}>>stream\n${content}\nendstream`,
    '<</Type/Font/Subtype/Type1/BaseFont/Helvetica>>',
  ]
  // Character counts serve as byte offsets throughout, which holds because the result is encoded
  // as Latin-1, one byte per character. Text outside Latin-1 must not get in.
  let document = '%PDF-1.4\n'
  // Notes where each object starts. The header has 9 characters, so the first entry is 0000000009.
  // Entries must be exactly 20 bytes long, including the space before the line break.
  const offsets = objects.map((object, index) => {
    const place = document.length
    document += `${index + 1} 0 obj${object}endobj\n`
    return `${String(place).padStart(10, '0')} 00000 n \n`
  })
  // The 6 here and in the trailer is the five objects plus the free entry 0; adding an object
  // changes both.
  const table = `xref\n0 6\n0000000000 65535 f \n${offsets.join('')}`
  // document does not yet include the table, so its length is the position where the table starts.
  const end = `trailer<</Size 6/Root 1 0 R>>\nstartxref\n${document.length}\n%%EOF`
  return Buffer.from(document + table + end, 'latin1').toString('base64')
}

reviews.invoiceApplies = (db, record, approve, reason) => {
  // Deciding twice would replace an issued invoice or reopen its balance changes.
  if (record.status !== waiting) throw new Error('This application has already been decided')
  const { id, applyAmount, applyTime, invoiceSnapshot } = record
  const facts = [
    'INVOICE',
    `No. ${id}`,
    applyTime,
    `Tax number: ${invoiceSnapshot.taxNumber || '-'}`,
    `${db.shop.defaultCurrencyCode} ${applyAmount}`,
  ]
  // The PDF is built once, on approval, and stored, so later downloads return the same file. A
  // rejection keeps the reason as the remark.
  Object.assign(
    record,
    approve ? { status: issued, fileBase64: pdf(facts) } : { status: rejected, remark: reason },
  )
}

const page = (list: object[], { body }: Call) =>
  ok({ dataList: pageOf(list, body.pageNum, body.pageSize, 1), totalRecord: list.length })

const notFound = () => fail('记录不存在')
/**
 * The id comes from the path unless saveTitle passes the one in the body. Titles of other members
 * are not found.
 */
const titleOf = (call: Call, id: unknown = call.id) =>
  ownRecords(call.db.invoiceTitles, call).find((one) => isSameId(one.id, id))

/** Only one saved buyer can be the default. */
function makeDefault(call: Call, title: Title) {
  for (const one of ownRecords(call.db.invoiceTitles, call)) one.isDefault = one === title ? 1 : 0
}

function saveTitle(call: Call) {
  // The id is taken out so that the later Object.assign cannot change it.
  const { id, ...fields } = call.body
  if (!fields.email || (fields.titleType === '2' && !(fields.titleName && fields.taxNumber)))
    return fail('请完善发票抬头')
  const memberId = call.requireMember().id
  const title = id ? titleOf(call, id) : ({ id: nextId(), memberId } as Title)
  if (!title) return notFound()
  // Has to happen before makeDefault, which only walks through stored titles.
  if (!id) call.db.invoiceTitles.push(title)
  Object.assign(title, fields)
  if (title.isDefault) makeDefault(call, title)
  return ok(title)
}

function apply(call: Call) {
  const { db, body } = call
  const member = call.requireMember()
  const ids: string[] = (body.flowIdList ?? []).map(String)
  const flows = ownRecords(db.balanceFlows, call).filter(({ id }) => ids.includes(String(id)))
  // Comparing lengths catches unknown ids, ids of other members and duplicates: ['7', '7'] finds
  // one flow for two ids and is refused.
  if (!ids.length || flows.length !== ids.length || flows.some((flow) => changeTypeOf(flow) !== topUp))
    return fail('请选择可开票的记录')
  if (flows.some((flow) => isInvoiced(db, flow))) return fail('所选记录已申请开票')
  // The client's amount is only compared; the application stores its own total.
  if (total(flows) !== Number(body.applyAmount)) return fail('开票金额不正确')
  return ok({ id: createApplication(db, member.id, flows, body.titleSnapshot).id })
}

/**
 * Wraps a response so that it runs only for an application of the member, found by the id in the
 * path. withInvoice adds the condition that it has been issued.
 */
const withApplication = (createResponse: (record: Application) => unknown) => (call: Call) => {
  const record = ownRecords(call.db.invoiceApplies, call).find(({ id }) => isSameId(id, call.id))
  return record ? createResponse(record) : notFound()
}
const withInvoice = (createResponse: (record: Application) => unknown) =>
  withApplication((record) => (record.status === issued ? createResponse(record) : fail('发票尚未开具')))

export const invoices: Feature = {
  main: {
    '/admin/invoice/invoiceTitle/queryListByPage': (call) =>
      page(ownRecords(call.db.invoiceTitles, call), call),
    '/admin/invoice/invoiceTitle/create': saveTitle,
    '/admin/invoice/invoiceTitle/modify': saveTitle,
    'GET /admin/invoice/invoiceTitle/': (call) => {
      const title = titleOf(call)
      return title ? ok(title) : notFound()
    },
    'DELETE /admin/invoice/invoiceTitle/': (call) => {
      const title = titleOf(call)
      if (!title) return notFound()
      // Replaces the array instead of changing it, so code must read db.invoiceTitles afresh.
      // Applications are unaffected, as they carry their own snapshot.
      call.db.invoiceTitles = call.db.invoiceTitles.filter((one) => one !== title)
      return ok()
    },
    'PUT /admin/invoice/invoiceTitle/setDefault/': (call) => {
      const title = titleOf(call)
      if (!title) return notFound()
      makeDefault(call, title)
      return ok()
    },
    '/admin/invoice/invoiceApplyRecord/create': apply,
    '/admin/invoice/invoiceApplyRecord/queryListByPage': (call) =>
      page(ownRecords(call.db.invoiceApplies, call), call),
    'GET /admin/invoice/invoiceApplyRecord/': (call) =>
      withApplication(({ fileBase64, remark, ...record }) =>
        // The remark is translated here, since the client shows it as it is.
        ok({ ...record, remark: remark && translateName(call, remark) }),
      )(call),
    'GET /admin/invoice/invoiceFile/downloadBase64/': withInvoice(({ fileBase64 }) => ok({ fileBase64 })),
    'GET /admin/invoice/resendEmail/': withInvoice(() => ok()),
  },
}

// The keys must equal the messages above character for character; the first is the reason of the
// seeded rejection.
addVocabulary({
  税号不正确: ['The tax number is not correct', '税番号が正しくありません'],
  请完善发票抬头: ['Please complete the invoice title', '宛名を入力してください'],
  请选择可开票的记录: ['Please choose movements that can be invoiced', '発行できる記録を選択してください'],
  所选记录已申请开票: ['These movements have been invoiced already', '選択した記録は申請済みです'],
  开票金额不正确: ['The amount of the invoice is not correct', '領収書の金額が正しくありません'],
  发票尚未开具: ['The invoice has not been issued yet', '領収書はまだ発行されていません'],
})
