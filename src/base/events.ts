import { EventEmitter } from 'eventemitter3'
import type { AlertButton } from 'react-native'

type Id = string | number

/**
 * The app's events and their payloads. If a payload is a record of the back end, the feature that emits the event
 * declares it, as `pages/parcels/goodsLines/editedParcel.ts` does.
 *
 * Don't rename or remove events, even if nothing here listens to them: page designs and tenants' code use them.
 */
export interface Events {
  /** Native: the device's storage could not be opened at the start, but is open now. */
  'storage-opened': undefined

  // Sessions
  'session-changed': undefined
  'user-login': undefined
  'member-signed-in': { id?: Id; packageNoticeMessage?: string }
  'mall-member-signed-in': Id
  /** A visitor has signed in with a password. */
  userInitSuccess: object
  /** Removes the member from the app's state after a sign-out or an expired session. */
  'user-logout': undefined
  'user-logouted': undefined
  'refresh-qz-token': undefined
  /** Asks the member whether to sign in. */
  'sign-in-wanted': undefined
  /** Opens the sign-in screen, because visitors can't see the current screen. */
  'sign-in-needed': undefined

  // Overlays
  PAGE_TOAST_SHOW: {
    text: string
    type?: 'info' | 'success' | 'error' | 'warning'
    /** In ms. */
    duration?: number
    /** Whether the toast is about a failed read. It is left out if the screen shows the same error. */
    isReadError?: boolean
  }
  /** Dismisses the toast with this text, for instance because the screen or a dialog shows the same text. */
  PAGE_TOAST_SAID: string
  PAGE_ALERT_SHOW: { title: string; message?: string; buttons?: AlertButton[] }
  /** The buttons of the alert to dismiss: the same array as in `PAGE_ALERT_SHOW`. */
  PAGE_ALERT_HIDE: AlertButton[]
  PAGE_ACTION_SHEET_SHOW: {
    title?: string
    itemList: string[]
    /** Index of the item that deletes something. */
    destructiveButtonIndex?: number
    cancelText?: string
    success?: (choice: { tapIndex: number }) => void
    cancel?: () => void
  }
  PAGE_LOADING_SHOW: { text?: string }
  PAGE_LOADING_HIDE: undefined
  PAGE_UPDATE_SHOW: {
    downloadUrl: string
    version: number | string
    updateContent?: string
    signature?: string
  }
  PAGE_UPDATE_HIDE: undefined
  PREVIEW_IMAGES: {
    images: string[]
    /** Index of the image to show first. */
    initialIndex?: number
  }
  MINI_PROGRAM_OPEN: { path: string }
  /** The visible screen has changed, for instance because a push message has opened another one. */
  'screen-changed': undefined

  // Changed data
  /** Lists and counts of parcels or orders are out of date. The payload is the order, if a new one was created. */
  'create-collection-order-success': object | undefined
  /**
   * A payment has ended, so the loaded order is out of date. `isExpected`: the member pays in the shop's Taobao store,
   * so the order is not paid yet.
   */
  'shipping-order-settled': { orderCode?: string; isExpected?: boolean }
  /**
   * Parcels that must not stay selected in any list, because they were ordered or removed from the consolidation form.
   */
  'parcels-deselected': { ids: Id[]; isOrdered: boolean }
  'reload-address-list': undefined
  'feedback-create-success': undefined
  'invoice-filed': undefined
  'invoice-titles-changed': undefined
  /** The result of each submitted order. */
  thirdPartyImportOrderSubmitSuccess: unknown
  [order: `orderChange-${string}`]: object
  [parcel: `declarationEditItemFormSuccess${string}`]: object
  [goods: `setCategoryData-${string}`]: { categoryPath?: string }

  // Page designs
  /** A link in a page design calls one of the design's methods. `page` is the key of the design. */
  [page: `page_${string}`]: { methodName: string; methodArgs: unknown[] }
  openDrawer: string
  'language-changed': { language: string }
  /** The path of an element in a page design, for the page editor that embeds the app. */
  selectPcElement: Id[]
  removePcElement: Id[]
  copyPcElement: Id[]
  movePcElementUp: Id[]
  movePcElementDown: Id[]
  openDzClientChat: undefined
}

type EventName = keyof Events
/** The payload is optional, since page designs can emit any event without one. */
type Listener<Name extends EventName> = (payload: Events[Name] | undefined) => void
type Payload<Name extends EventName> = undefined extends Events[Name]
  ? [payload?: Events[Name]]
  : [payload: Events[Name]]

const emitter = new EventEmitter()

// Messages to the member are queued until the overlays are mounted.
const queuedNames = ['PAGE_TOAST_SHOW', 'PAGE_ALERT_SHOW']
const queued = new Map<string, unknown[]>()

export function $on<Name extends EventName>(name: Name, listener: Listener<Name>) {
  emitter.on(name, listener)
  for (const payload of queued.get(name) ?? []) listener(payload as Events[Name])
  queued.delete(name)
  return () => $off(name, listener)
}

export function $once<Name extends EventName>(name: Name, listener: Listener<Name>) {
  emitter.once(name, listener)
  return () => $off(name, listener)
}

export function $off<Name extends EventName>(name: Name, listener?: Listener<Name>) {
  emitter.off(name, listener)
}

export function $emit<Name extends EventName>(name: Name, ...[payload]: Payload<Name>) {
  const hasListener = emitter.emit(name, payload)
  if (!hasListener && queuedNames.includes(name))
    queued.set(name, [...(queued.get(name) ?? []), payload].slice(-3))
}

/** Emits an event whose name comes from a page design, so that it can be any string. */
export const emitFromDesign = (name: string) => void emitter.emit(name)
