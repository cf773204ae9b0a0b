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

// The previous screen stores the top-ups for the invoice, so that the form still has them after a reload.
const selectedFlowsKey = 'invoice_order_data'

export const storeSelectedFlows = (flows: BalanceFlow[]) =>
  memberStorage.setItem(selectedFlowsKey, JSON.stringify(flows))
export const removeSelectedFlows = () => memberStorage.removeItem(selectedFlowsKey)

export const readSelectedFlows = () => parseList<BalanceFlow>(memberStorage.getItem(selectedFlowsKey))

/** Returns the sum of the balance changes. */
export const totalOf = (flows: BalanceFlow[]) =>
  flows.reduce((sum, flow) => addition(sum, flow.changeFundBalanceAmount), 0)

/** The buyer, as entered so far. */
export interface InvoiceDraft {
  fields: TitleSnapshot
  /** Id of the saved buyer that filled the form last. */
  titleId?: Id
  /** Whether the saved buyer with the id `titleId` is still selected. */
  isChosen: boolean
  /** Whether the member has changed the form. A changed form is not filled automatically. */
  isTouched: boolean
}

export const newDraft = (): InvoiceDraft => ({
  fields: snapshotOf({ titleType: '2' }),
  isChosen: false,
  isTouched: false,
})

const draftFrom = (title: InvoiceTitle, isTouched: boolean): InvoiceDraft => ({
  fields: snapshotOf({ ...title, titleType: title.titleType || '1' }),
  titleId: title.id,
  isChosen: true,
  isTouched,
})

export const withTitle = (title: InvoiceTitle) => draftFrom(title, true)

/** Fills an untouched form with the default buyer. Never replaces what the member has entered. */
export function withDefaultTitle(draft: InvoiceDraft, titles: InvoiceTitle[]): InvoiceDraft {
  const title = titles.find(({ isDefault }) => parseFlag(isDefault))
  return title && !draft.isTouched && !draft.isChosen ? draftFrom(title, false) : draft
}

export const withText = (draft: InvoiceDraft, field: keyof TitleSnapshot, text: string): InvoiceDraft => ({
  ...draft,
  fields: { ...draft.fields, [field]: text },
  isTouched: true,
})

/** Persons have no tax number, bank account or registered address. */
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
  const requiredFields = [
    fields.titleName,
    fields.email,
    ...(fields.titleType === '2' ? [fields.taxNumber] : []),
  ]
  return flows.length > 0 && requiredFields.every((text) => text.trim())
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

/** Empty filters for the list of applications. */
export const anyApplication = { invoiceType: null, status: null, applyTimeStart: null, applyTimeEnd: null }

const sortedIds = (ids: Id[]) => ids.map(String).sort().join()

const add = createIdempotentSubmit({
  key: 'invoice application',
  ...newEntryRules({
    async list(_: InvoiceApplication, options): Promise<InvoiceApplyRecord[]> {
      const query = { pageNum: 1, pageSize: 20, ...anyApplication }
      return unwrapData(await invoiceApi.queryInvoiceApplyList(query, options))?.dataList ?? []
    },
    idOf: ({ id }) => id,
    find: (added, { flowIdList }) =>
      added.find(({ flowIds }) => sortedIds(String(flowIds).split(',')) === sortedIds(flowIdList)),
  }),
})

export const submitApplication = (application: InvoiceApplication) =>
  add(application, () => invoiceApi.createInvoiceApply(application))
