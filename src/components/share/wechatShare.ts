/*
 * Sends content to a chat or the timeline of WeChat through a native bridge. Both paths meet in
 * one function that looks up the bridge, checks for the app, reduces the payload to the fields of
 * its type and turns failures into a result with a toast. Callers therefore read `success` instead
 * of catching errors from the bridge.
 */
import { $t } from '@/i18n/language'
import { findBridge } from '@/platform/bridges'
import { showToast } from '@/utils/messages'

export enum WechatShareScene {
  Session = 0,
  Timeline = 1,
}

/**
 * `type` decides which of the other fields are sent. Fields of another type are dropped without an
 * error.
 */
export interface WechatSharePayload {
  type: 'text' | 'image' | 'webpage' | 'video' | 'music'
  text?: string
  imageUrl?: string
  thumbImage?: string
  webpageUrl?: string
  videoUrl?: string
  musicUrl?: string
  musicDataUrl?: string
  title?: string
  description?: string
}

export interface WechatShareResult {
  success: boolean
  message?: string
}

interface WechatShareBridge {
  isWXAppInstalled(): Promise<{ installed?: boolean } | undefined>
  shareToSession(request: object): Promise<WechatShareResult | undefined>
  shareToTimeline(request: object): Promise<WechatShareResult | undefined>
}

const fields: Record<string, (keyof WechatSharePayload)[]> = {
  text: ['text'],
  image: ['imageUrl', 'thumbImage'],
  webpage: ['webpageUrl', 'title', 'description', 'thumbImage'],
  video: ['videoUrl', 'title', 'description', 'thumbImage'],
  music: ['musicUrl', 'musicDataUrl', 'title', 'description', 'thumbImage'],
}

/** Returns only the fields that belong to the content type. */
function requestOf(payload: WechatSharePayload) {
  const names = fields[payload.type] ?? []
  // Leaves out undefined values, which would otherwise overwrite the empty default of
  // `description` below. An empty string is kept.
  const entries = names.filter((name) => payload[name] !== undefined).map((name) => [name, payload[name]])
  return {
    type: payload.type,
    ...(names.includes('description') && { description: '' }),
    ...Object.fromEntries(entries),
  }
}

/**
 * Looked up on each call, so a bridge that is registered later is still found.
 */
const bridge = () => findBridge<WechatShareBridge>('WechatShareBridge', 'WXShareBridge')
const fail = (key: string, message: string): WechatShareResult => {
  showToast($t(key))
  return { success: false, message }
}

/**
 * Does not reject: a missing bridge, an empty reply and a failing call all give false.
 */
export async function isWechatInstalled(): Promise<boolean> {
  try {
    return Boolean((await bridge()?.isWXAppInstalled())?.installed)
  } catch (error) {
    console.warn('[WechatShare] WeChat did not respond:', String(error))
    return false
  }
}

async function shareThrough(
  operation: 'shareToSession' | 'shareToTimeline',
  payload: WechatSharePayload,
): Promise<WechatShareResult> {
  const wechat = bridge()
  if (!wechat) return fail('messages.wechatNotSupported', 'WeChat share bridge not found')
  if (!(await isWechatInstalled())) return fail('messages.wechatNotInstalled', 'WeChat app not installed')
  try {
    const reply = await wechat[operation](requestOf(payload))
    if (reply?.success) showToast($t('messages.shareSuccess'))
    // A bridge that resolves without a value counts as success. Otherwise its own reply is passed
    // on.
    return reply ?? { success: true }
  } catch (error) {
    return fail('messages.shareFailed', (error as Error)?.message || 'WeChat share failed')
  }
}

export const shareToFriend = (payload: WechatSharePayload) => shareThrough('shareToSession', payload)

/**
 * Refuses text before looking for the bridge, so the reason given is the same with or without
 * WeChat.
 */
export async function shareToTimeline(payload: WechatSharePayload): Promise<WechatShareResult> {
  if (payload.type === 'text') {
    return fail('messages.timelineNoText', 'Timeline does not support text sharing')
  }
  return shareThrough('shareToTimeline', payload)
}

export const share = (payload: WechatSharePayload, scene = WechatShareScene.Session) =>
  scene === WechatShareScene.Timeline ? shareToTimeline(payload) : shareToFriend(payload)
