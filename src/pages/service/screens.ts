import type { ScreenMap } from '@/components/screenMap'

export const serviceScreens: ScreenMap = {
  InvoiceIssue: () => import('./invoice/InvoiceIssue'),
  InvoiceIssueApply: () => import('./invoice/InvoiceIssueApply'),
  InvoiceOrderDetail: () => import('./invoice/InvoiceOrderDetail'),
  InvoiceHistory: () => import('./invoice/InvoiceHistory'),
  InvoiceDetail: () => import('./invoice/InvoiceDetail'),
  InvoiceTitleList: () => import('./invoice/InvoiceTitleList'),
  InvoiceTitleEdit: () => import('./invoice/InvoiceTitleEdit'),
}
