import { parseFlag, isRecord } from '@/base/json'
import type { Id } from '@/services/mainApi/types'

// Responses of the refund service. Their format isn't certain: fields that can't be read are `undefined`.

const recordOf = (data: unknown): Record<string, unknown> => (isRecord(data) ? data : {})

const textOf = (value: unknown): string | undefined =>
  typeof value === 'string' || typeof value === 'number' ? String(value) : undefined

function numberOf(value: unknown): number | undefined {
  const text = textOf(value)
  return text?.trim() && Number.isFinite(Number(text)) ? Number(text) : undefined
}

const listOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : [])

export interface Named {
  id: string
  name: string
}

const namedOf = (list: unknown): Named[] =>
  listOf(list).flatMap((entry) => {
    const { id, name } = recordOf(entry)
    const [key, text] = [textOf(id), textOf(name)]
    return key && text ? [{ id: key, name: text }] : []
  })

const goodsOf = ({ itemTitle, itemImageUrl, quantity }: Record<string, unknown>) => ({
  title: textOf(itemTitle),
  image: textOf(itemImageUrl),
  quantity: numberOf(quantity),
})
export type RefundGoods = ReturnType<typeof goodsOf>

export interface RefundTemplate {
  goods: RefundGoods
  /** Maximum refund in fen. */
  maxFee: number
  canEditFee: boolean
  tip?: string
  reasons: Named[]
}

/** Reads the limits and options of a refund request, or returns `undefined` if no refund can be requested. */
export function parseRefundTemplate(data: unknown): RefundTemplate | undefined {
  const record = recordOf(data)
  const maxFee = numberOf(record.refundFee)
  const reasons = namedOf(record.reasons)
  if (!maxFee || maxFee < 0 || !reasons.length) return undefined
  return {
    goods: goodsOf(record),
    maxFee,
    reasons,
    canEditFee: parseFlag(record.canEditFee),
    tip: textOf(record.feeTip),
  }
}

/** Reads an existing refund. */
export function parseRefund(data: unknown) {
  const record = recordOf(data)
  const { name, phone, address } = recordOf(record.returnAddress)
  const returnAddress = { name: textOf(name), phone: textOf(phone), address: textOf(address) }
  return {
    goods: goodsOf(record),
    seller: textOf(record.supplierNick),
    createTime: textOf(record.createTime),
    /** Amount of the refund in fen. */
    fee: numberOf(record.refundFee),
    status: textOf(record.refundStatus) as Id | undefined,
    reason: textOf(record.refundReason),
    description: textOf(record.description),
    remark: textOf(record.remark),
    evidences: listOf(record.evidences).flatMap((picture) => textOf(picture) ?? []),
    purchaseId: textOf(record.purchaseId),
    returnAddress: returnAddress.address ? returnAddress : undefined,
  }
}

/** Reads the carriers for a return. */
export const parseCarriers = (data: unknown) => namedOf(recordOf(data).companies)
