import { addition } from '@/base/decimal'
import { parseFlag, parseList } from '@/base/json'
import { memberStorage } from '@/base/memberStorage'
import { newEntryRules, createIdempotentSubmit } from '@/services/createIdempotentSubmit'
import { unwrapData } from '@/services/response'
import {
  invoiceApi,
  type InvoiceApplication,
  type InvoiceApplyRecord,
  type InvoiceTitle,
  type TitleSnapshot,
} from '@/services/mainApi/invoice'
import type { BalanceFlow, Id } from '@/services/mainApi/types'

import { snapshotOf } from './titles'

// The screen that chooses the movements hands them over in storage, so that a reload of the form finds them.
const handOverKey = 'invoice_order_data'

export const storeSelectedFlows = (flows: BalanceFlow[]) =>
  memberStorage.setItem(handOverKey, JSON.stringify(flows))
export const removeSelectedFlows = () => memberStorage.removeItem(handOverKey)

export const readSelectedFlows = () => parseList<BalanceFlow>(memberStorage.getItem(handOverKey))

/** What the balance changed by altogether. */
export const totalOf = (flows: BalanceFlow[]) =>
  flows.reduce((sum, flow) => addition(sum, flow.changeFundBalanceAmount), 0)

/** The buyer as far as the form knows them. */
export interface InvoiceDraft {
  fields: TitleSnapshot
  /** The title of the book that filled the form last. */
  titleId?: Id
  /** That title still stands for the buyer. */
  isChosen: boolean
  /** The member has had a hand in it: nothing may be filled in unasked. */
  isTouched: boolean
}

export const newDraft = (): InvoiceDraft => ({
  fields: snapshotOf({ titleType: '2' }),
  isChosen: false,
  isTouched: false,
})

const filledFrom = (title: InvoiceTitle, isTouched: boolean): InvoiceDraft => ({
  fields: snapshotOf({ ...title, titleType: title.titleType || '1' }),
  titleId: title.id,
  isChosen: true,
  isTouched,
})

export const withTitle = (title: InvoiceTitle) => filledFrom(title, true)

/** The default title is a help at the start, never a replacement of what the member has entered. */
export function withDefaultTitle(draft: InvoiceDraft, titles: InvoiceTitle[]): InvoiceDraft {
  const title = titles.find(({ isDefault }) => parseFlag(isDefault))
  return title && !draft.isTouched && !draft.isChosen ? filledFrom(title, false) : draft
}

export const withText = (draft: InvoiceDraft, field: keyof TitleSnapshot, text: string): InvoiceDraft => ({
  ...draft,
  fields: { ...draft.fields, [field]: text },
  isTouched: true,
})

/** A person has no tax number, no bank and no registered address. */
export const withType = (draft: InvoiceDraft, titleType: string): InvoiceDraft => ({
  ...draft,
  fields: {
    ...draft.fields,
    ...(titleType === '1' && { taxNumber: '', bankName: '', bankAccount: '', address: '' }),
    titleType,
  },
  isChosen: false,
  isTouched: true,
})

export function isComplete({ fields }: InvoiceDraft, flows: BalanceFlow[]): boolean {
  const needed = [fields.titleName, fields.email, ...(fields.titleType === '2' ? [fields.taxNumber] : [])]
  return flows.length > 0 && needed.every((text) => text.trim())
}

export const applicationOf = (
  { fields, titleId }: InvoiceDraft,
  flows: BalanceFlow[],
): InvoiceApplication => ({
  flowIdList: flows.map(({ id }) => id),
  ...(titleId !== undefined && { titleId }),
  titleSnapshot: fields,
  applyAmount: totalOf(flows),
  invoiceType: '2',
})

/** The filters of the list of applications, none of them set. */
export const anyApplication = { invoiceType: null, status: null, applyTimeStart: null, applyTimeEnd: null }

const sorted = (ids: Id[]) => ids.map(String).sort().join()

const add = createIdempotentSubmit({
  key: 'invoice application',
  ...newEntryRules({
    async list(_: InvoiceApplication, how): Promise<InvoiceApplyRecord[]> {
      const query = { pageNum: 1, pageSize: 20, ...anyApplication }
      return unwrapData(await invoiceApi.queryInvoiceApplyList(query, how))?.dataList ?? []
    },
    idOf: ({ id }) => id,
    find: (added, { flowIdList }) =>
      added.find(({ flowIds }) => sorted(String(flowIds).split(',')) === sorted(flowIdList)),
  }),
})

export const fileApplication = (application: InvoiceApplication) =>
  add(application, () => invoiceApi.createInvoiceApply(application))
