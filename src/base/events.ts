import { EventEmitter } from 'eventemitter3'
import type { AlertButton } from 'react-native'

type Id = string | number

/**
 * What is told on the bus, and what comes with it. Where that is a record of the back end, the feature that tells it
 * adds the event to this table, as `pages/parcels/goodsLines/editedParcel.ts` does.
 *
 * Names stay as they are, also where nothing here listens: page designs and what is built around the client know them.
 */
export interface Events {
  /** The phone gives what it has stored only now; the start had none of it. */
  'storage-opened': undefined

  // Who is signed in
  'session-changed': undefined
  'user-login': undefined
  'member-signed-in': { id?: Id; packageNoticeMessage?: string }
  'mall-member-signed-in': Id
  /** The first sign-in of this run. */
  userInitSuccess: object
  /** The session has ended, or is to end. */
  'user-logout': undefined
  'user-logouted': undefined
  'refresh-qz-token': undefined
  /** The member wants something that needs a sign-in: ask whether to go there. */
  'sign-in-wanted': undefined
  /** There is nothing to see without one: go there. */
  'sign-in-needed': undefined

  // What covers the screen
  PAGE_TOAST_SHOW: {
    text: string
    type?: 'info' | 'success' | 'error' | 'warning'
    /** Milliseconds. */
    duration?: number
    /** A load was refused: its screen may say so, too. */
    isOfLoad?: boolean
  }
  /** What a toast says stands on the screen or in a dialog. */
  PAGE_TOAST_SAID: string
  PAGE_ALERT_SHOW: { title: string; message?: string; buttons?: AlertButton[] }
  /** An alert is known by its buttons. */
  PAGE_ALERT_HIDE: AlertButton[]
  PAGE_ACTION_SHEET_SHOW: {
    title?: string
    itemList: string[]
    /** Position of the item that destroys something. */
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
    /** Position of the picture that shows first. */
    initialIndex?: number
  }
  MINI_PROGRAM_OPEN: { path: string }
  /** Another screen is on top, perhaps by a message that was tapped. */
  'screen-changed': undefined

  // Lists and records that have changed
  /** With the order after its creation, without it after a payment. */
  'create-collection-order-success': object | undefined
  /**
   * A payment has ended: what was loaded of the order before is no longer true. `isExpected`: the member pays it in the
   * shop's Taobao store, so it is not paid yet.
   */
  'shipping-order-settled': { orderCode?: string; isExpected?: boolean }
  'reload-address-list': undefined
  'feedback-create-success': undefined
  'invoice-filed': undefined
  'invoice-titles-changed': undefined
  /** With what became of each order. */
  thirdPartyImportOrderSubmitSuccess: unknown
  [order: `orderChange-${string}`]: object
  [parcel: `declarationEditItemFormSuccess${string}`]: object
  [goods: `setCategoryData-${string}`]: { categoryPath?: string }

  // Page designs
  /** A link calls an operation of the page with that key. */
  [page: `page_${string}`]: { methodName: string; methodArgs: unknown[] }
  openDrawer: string
  'language-changed': { language: string }
  /** With the path of the element, for a designer around the page. */
  selectPcElement: Id[]
  removePcElement: Id[]
  copyPcElement: Id[]
  movePcElementUp: Id[]
  movePcElementDown: Id[]
  openDzClientChat: undefined
}

type EventName = keyof Events
/** A page design can send any event, and nothing comes with it: every listener has to look. */
type Listener<Name extends EventName> = (payload: Events[Name] | undefined) => void
type Payload<Name extends EventName> = undefined extends Events[Name]
  ? [payload?: Events[Name]]
  : [payload: Events[Name]]

const emitter = new EventEmitter()

// Messages for the member must not get lost while the overlays that draw them are not there yet.
const heldNames = ['PAGE_TOAST_SHOW', 'PAGE_ALERT_SHOW']
const held = new Map<string, unknown[]>()

export function $on<Name extends EventName>(name: Name, listener: Listener<Name>) {
  emitter.on(name, listener)
  for (const payload of held.get(name) ?? []) listener(payload as Events[Name])
  held.delete(name)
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
  const heard = emitter.emit(name, payload)
  if (!heard && heldNames.includes(name)) held.set(name, [...(held.get(name) ?? []), payload].slice(-3))
}

/** For names that a page design gives, which may be any text. */
export const emitFromDesign = (name: string) => void emitter.emit(name)
