import type { Amount } from '@/base/decimal'

import type { PageListResult } from '../response'
import { request } from '../mainRequest'
import { get, getPlain, post } from './rows'
import type { Id } from './types'

/** The buyer as printed on an invoice. Missing fields are empty strings. */
export interface TitleSnapshot {
  /** "1" for a person, "2" for a business. */
  titleType: string
  titleName: string
  taxNumber: string
  address: string
  email: string
  phone: string
  bankName: string
  bankAccount: string
}

/** A saved buyer. Back ends send some strings as numbers and leave fields out. */
export type InvoiceTitle = { [Field in keyof TitleSnapshot]?: TitleSnapshot[Field] | number | null } & {
  id?: Id
  isDefault?: boolean | number | string
}

export interface InvoiceApplication {
  /** Ids of the balance changes to be invoiced. */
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
  /** 0 pending, 1 approved, 2 issued, 3 rejected, 4 failed. */
  status?: Id
  /** Comma-separated ids. */
  flowIds?: string
  remark?: string
}

/** Pages are counted from 1. */
interface InvoiceQuery {
  pageNum: number
  pageSize: number
  [filter: string]: unknown
}

/** The PDF as Base64, in `fileBase64`, in `base64` or as a plain string. */
export type InvoiceFile = { fileBase64?: string; base64?: string } | string

const base = '/admin/invoice'
const titles = `${base}/invoiceTitle`
const applications = `${base}/invoiceApplyRecord`
// Ids are untrusted: they may come from the URL of the web app.
const withId = (path: string) => (id?: Id) => `${path}/${encodeURIComponent(String(id))}`

/** Invoices: saved buyers, applications and issued invoices. */
export const invoiceApi = {
  queryInvoiceTitleList: post<InvoiceQuery, PageListResult<InvoiceTitle>>(`${titles}/queryListByPage`, {
    read: true,
  }),
  setDefaultInvoiceTitle: (id: Id) => request(withId(`${titles}/setDefault`)(id), {}, 'PUT'),
  getInvoiceTitleDetail: getPlain<{ id: Id }, InvoiceTitle>((input) => withId(titles)(input?.id)),
  deleteInvoiceTitle: ({ id }: { id: Id }) => request(withId(titles)(id), {}, 'DELETE'),
  updateInvoiceTitle: post<InvoiceTitle>(`${titles}/modify`),
  createInvoiceTitle: post<InvoiceTitle>(`${titles}/create`),
  createInvoiceApply: post<InvoiceApplication>(`${applications}/create`),
  modifyInvoiceApply: post<InvoiceApplication & { id: Id }>(`${applications}/modify`),
  queryInvoiceApplyList: post<InvoiceQuery, PageListResult<InvoiceApplyRecord>>(
    `${applications}/queryListByPage`,
    { read: true },
  ),
  getInvoiceApplyDetail: get<Id, InvoiceApplyRecord>(withId(applications)),
  downloadInvoiceFileBase64: get<Id, InvoiceFile>(withId(`${base}/invoiceFile/downloadBase64`)),
  /** Counts as a write, although it is a GET: a retry would send the e-mail twice. */
  resendInvoiceEmail: get<Id>(withId(`${base}/resendEmail`), { read: false }),
}
