/*
 * Saves, changes and deletes the buyers to whom invoices are made out, and supplies small helpers
 * to the invoice screens. Each of the three writes comes with a way to look up its outcome in the
 * buyer list: adding and changing look for an entry with the same fingerprint, removing checks
 * that the id is gone.
 */
import { parseFlag } from '@/base/json'
import { newEntryRules, createIdempotentSubmit } from '@/services/createIdempotentSubmit'
import { unwrapData } from '@/services/response'
import { invoiceApi, type InvoiceTitle, type TitleSnapshot } from '@/services/mainApi/invoice'
import type { Id } from '@/services/mainApi/types'
import type { RequestOptions } from '@/services/operation'
import { sendOrVerify } from '@/services/sendOrVerify'

/**
 * Null and undefined become an empty string, while 0 becomes "0".
 */
const text = (value: unknown) => String(value ?? '')

/** Converts a saved buyer to the strings of forms and applications. */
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

async function loadTitles(options?: RequestOptions): Promise<InvoiceTitle[]> {
  return (
    unwrapData(await invoiceApi.queryInvoiceTitleList({ pageNum: 1, pageSize: 100 }, options))?.dataList ?? []
  )
}

/**
 * Compares ids as strings, so that 12 and "12" are the same id.
 */
const isSame = (one?: Id, other?: Id) => String(one) === String(other)

/**
 * `snapshotOf` lists its keys in a fixed order, so equal contents give equal JSON. The id isn't
 * part of the text.
 */
const fingerprintOf = (entry: InvoiceTitle) => JSON.stringify([snapshotOf(entry), parseFlag(entry.isDefault)])

export const addTitle = createIdempotentSubmit({
  key: 'invoice title',
  ...newEntryRules({
    list: (_: InvoiceTitle, options) => loadTitles(options),
    isWhole: true,
    idOf: ({ id }) => id,
    find: (added, title) => added.find((entry) => fingerprintOf(entry) === fingerprintOf(title)),
  }),
})

export const changeTitle = (title: InvoiceTitle) =>
  sendOrVerify(
    () => invoiceApi.updateInvoiceTitle(title),
    async () =>
      (await loadTitles()).some(
        (entry) => isSame(entry.id, title.id) && fingerprintOf(entry) === fingerprintOf(title),
      ),
  )

export const removeTitle = (id: Id) =>
  sendOrVerify(
    () => invoiceApi.deleteInvoiceTitle({ id }),
    async () => !(await loadTitles()).some((entry) => isSame(entry.id, id)),
  )

export const isEmailAddress = (address: string) =>
  /^[a-zA-Z0-9._%+-]+@[a-zA-Z0-9.-]+\.[a-zA-Z]{2,}$/.test(address.trim())

/** Options of `pageFetcher` for buyers and applications. */
export const invoicePages = { flat: true, firstPage: 1, pageField: 'pageNum' } as const

/** Formats "2024-05-01T10:20:30.123Z" as "2024-05-01 10:20:30". */
export const applyTimeText = (time = '') => time?.replace('T', ' ').replace(/\.\d{3}Z?$/, '') ?? ''
