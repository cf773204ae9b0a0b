import type { Amount } from '@/base/decimal'

import type { PageListResult } from '../response'
import { request } from '../mainRequest'
import { get, getPlain, post } from './rows'
import type { Id } from './types'

/** The buyer as an invoice names them. All texts; what the member has not given is empty. */
export interface TitleSnapshot {
  /** "1" a person, "2" a business. */
  titleType: string
  titleName: string
  taxNumber: string
  address: string
  email: string
  phone: string
  bankName: string
  bankAccount: string
}

/** An entry of the member's book of titles. Numbers may come for texts, and any field may be missing. */
export type InvoiceTitle = { [Field in keyof TitleSnapshot]?: TitleSnapshot[Field] | number | null } & {
  id?: Id
  isDefault?: boolean | number | string
}

export interface InvoiceApplication {
  /** The balance movements that the invoice is for. */
  flowIdList: Id[]
  titleId?: Id
  titleSnapshot: TitleSnapshot
  applyAmount: number
  invoiceType: string
}

export interface InvoiceApplyRecord {
  id: Id
  invoiceSnapshot?: InvoiceTitle
  applyAmount?: Amount
  applyTime?: string
  /** 0 waits, 1 approved, 2 issued, 3 rejected, 4 failed. */
  status?: Id
  /** Joined with ",". */
  flowIds?: string
  remark?: string
}

/** Pages are counted from 1. */
interface InvoiceQuery {
  pageNum: number
  pageSize: number
  [filter: string]: unknown
}

/** The PDF as Base64, under one of these names or as it is. */
export type InvoiceFile = { fileBase64?: string; base64?: string } | string

const base = '/admin/invoice'
const titles = `${base}/invoiceTitle`
const applications = `${base}/invoiceApplyRecord`
// Ids may come from the page's address, where anybody can write what they like.
const behind = (path: string) => (id?: Id) => `${path}/${encodeURIComponent(String(id))}`

/** The member's invoices: the buyers they are made out to, the applications, and what was issued. */
export const invoiceApi = {
  queryInvoiceTitleList: post<InvoiceQuery, PageListResult<InvoiceTitle>>(`${titles}/queryListByPage`, {
    read: true,
  }),
  setDefaultInvoiceTitle: (id: Id) => request(behind(`${titles}/setDefault`)(id), {}, 'PUT'),
  getInvoiceTitleDetail: getPlain<{ id: Id }, InvoiceTitle>((given) => behind(titles)(given?.id)),
  deleteInvoiceTitle: ({ id }: { id: Id }) => request(behind(titles)(id), {}, 'DELETE'),
  updateInvoiceTitle: post<InvoiceTitle>(`${titles}/modify`),
  createInvoiceTitle: post<InvoiceTitle>(`${titles}/create`),
  createInvoiceApply: post<InvoiceApplication>(`${applications}/create`),
  modifyInvoiceApply: post<InvoiceApplication & { id: Id }>(`${applications}/modify`),
  queryInvoiceApplyList: post<InvoiceQuery, PageListResult<InvoiceApplyRecord>>(
    `${applications}/queryListByPage`,
    { read: true },
  ),
  getInvoiceApplyDetail: get<Id, InvoiceApplyRecord>(behind(applications)),
  downloadInvoiceFileBase64: get<Id, InvoiceFile>(behind(`${base}/invoiceFile/downloadBase64`)),
  /** Sends the e-mail once more; a lost reply must not send it twice. */
  resendInvoiceEmail: get<Id>(behind(`${base}/resendEmail`), { read: false }),
}
