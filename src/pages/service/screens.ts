/*
 * Maps the route names of the invoice, feedback and message screens to functions that import them,
 * so a screen's module is requested only when its function is called.
 */
import type { ScreenMap } from '@/components/screenMap'
import type { Id } from '@/services/mainApi/types'

/**
 * Merges these routes into the existing `ScreenParams`. It affects type checking only and adds
 * nothing at run time.
 */
declare module '@/base/pagePaths' {
  interface ScreenParams {
    InvoiceIssueApply: { mode?: string } | undefined
    /** Comma-separated ids of balance changes. */
    InvoiceOrderDetail: { flowIds: string }
    InvoiceDetail: { id: Id }
    /** If `id` is missing, the screen adds a new buyer. */
    InvoiceTitleEdit: { id?: Id } | undefined
  }
}

/**
 * Shared by two route names, which therefore open the same page.
 */
const clientPage = () => import('./messages/ClientPage')

export const serviceScreens: ScreenMap = {
  InvoiceIssue: () => import('./invoice/InvoiceIssue'),
  InvoiceIssueApply: () => import('./invoice/InvoiceIssueApply'),
  InvoiceOrderDetail: () => import('./invoice/InvoiceOrderDetail'),
  InvoiceHistory: () => import('./invoice/InvoiceHistory'),
  InvoiceDetail: () => import('./invoice/InvoiceDetail'),
  InvoiceTitleList: () => import('./invoice/InvoiceTitleList'),
  InvoiceTitleEdit: () => import('./invoice/InvoiceTitleEdit'),
  Feedback: () => import('./feedback/Feedback'),
  FeedbackCreate: () => import('./feedback/FeedbackCreate'),
  ClientPage: clientPage,
  ClientPage1: clientPage,
  NoticesList: () => import('./messages/NoticesList'),
}
