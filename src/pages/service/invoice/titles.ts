import type { ApiResponse } from '@/services/envelope'
import type { InvoiceTitle, TitleSnapshot } from '@/services/mainApi/invoice'

const text = (value: unknown) => String(value ?? '')

/** The texts of a title as forms and applications hold them. */
export const snapshotOf = (title: InvoiceTitle): TitleSnapshot => ({
  titleType: text(title.titleType),
  titleName: text(title.titleName),
  taxNumber: text(title.taxNumber),
  address: text(title.address),
  email: text(title.email),
  phone: text(title.phone),
  bankName: text(title.bankName),
  bankAccount: text(title.bankAccount),
})

export const isEmailAddress = (address: string) =>
  /^[a-zA-Z0-9._%+-]+@[a-zA-Z0-9.-]+\.[a-zA-Z]{2,}$/.test(address.trim())

/** How the lists of titles and applications want their pages. */
export const invoicePages = { flat: true, firstPage: 1, pageField: 'pageNum' } as const

/** A single record that a screen cannot do without: an answer that lacks it is a refusal. */
export const wholeRecord = <Data>(reply: ApiResponse<Data>): ApiResponse<Data> =>
  reply.success && reply.data ? reply : { ...reply, success: false }

/** "2024-05-01T10:20:30.123Z" as the member reads it. */
export const applyTimeText = (time = '') => time?.replace('T', ' ').replace(/\.\d{3}Z?$/, '') ?? ''
