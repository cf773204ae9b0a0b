import { Platform } from 'react-native'

import { $emit } from '@/base/events'
import { parseFlag } from '@/base/json'
import { updateManifestUrl, version } from '@/config/site'
import type { AppState } from '@/config/stateTypes'
import { $t } from '@/i18n/language'
import { getAppFoundationVersionCode } from '@/platform/device'
import { openUrl } from '@/platform/openUrl'
import { plainGet, post } from '@/services/mainRequest'

import { showAlert } from './messages'

/** A release of the native app, announced by the back end. */
export interface AppVersionRecord {
  version?: number | string
  versionType?: number | string
  updateUrl?: string
  updateContent?: string
  isForce?: boolean | number
  /** Comma-separated ids of the members who get this release. If empty, all members get it. */
  userIds?: string
}

interface BundleUpdateManifest {
  version?: number | string
  openlink?: unknown
  downloadAndroidUrl?: string
  downloadIosUrl?: string
  content?: string
  /** See `BundleUpdate` in `platform/updater.ts`. */
  signature?: string
}

interface StateStore {
  getState(): AppState
}

export function showPageUpdate(
  downloadUrl: string,
  newVersion: number | string,
  updateContent: string,
  signature?: string,
) {
  $emit('PAGE_UPDATE_SHOW', { downloadUrl, version: newVersion, updateContent, signature })
}

export const hidePageUpdate = () => $emit('PAGE_UPDATE_HIDE')

function isMeantFor(record: AppVersionRecord, memberId: string) {
  return !record.userIds || (Boolean(memberId) && record.userIds.split(',').includes(memberId))
}

function promptForVersion(title: string, { updateUrl = '', updateContent, isForce }: AppVersionRecord) {
  const showUpdateRequired = () => showAlert($t('common.prompt.warningTip'), $t('messages.mustUpdateApp'))
  showAlert(
    title,
    updateContent,
    [
      {
        text: $t('actions.cancel'),
        style: 'cancel',
        onPress: parseFlag(isForce) ? showUpdateRequired : undefined,
      },
      { text: $t('actions.update'), onPress: () => openUrl(updateUrl) },
    ],
    { cancelable: !parseFlag(isForce) },
  )
}

/** Offers the newest release for this member if the installed one is older. Returns whether a release was offered. */
export function checkVersionListAction(
  store: StateStore,
  records: AppVersionRecord[] | undefined,
  installedVersion: number,
): boolean {
  const memberId = String(store.getState().user.id ?? '')
  const newest = (records ?? [])
    .filter((record) => isMeantFor(record, memberId))
    .reduce<AppVersionRecord | undefined>(
      (newestSoFar, record) =>
        newestSoFar && Number(newestSoFar.version) > Number(record.version) ? newestSoFar : record,
      undefined,
    )
  if (!newest?.updateUrl || !(Number(newest.version) > installedVersion)) return false
  const titles = new Map([
    [1, $t('messages.findAppNewVersion')],
    [2, '發現新版本'],
  ])
  const title = titles.get(Number(newest.versionType))
  if (title) promptForVersion(title, newest)
  return Boolean(title)
}

/**
 * Checks for a new release of the native app, then for a new JavaScript package. Rejects if one of the checks fails.
 */
export async function checkUpdateFn(store: StateStore, whenUpToDate: () => void = () => {}): Promise<void> {
  const isIos = Platform.OS === 'ios'
  const reply = await post<AppVersionRecord[]>(
    '/admin/dealerInfo/getNewAppVersionUpdateRecord',
    { isNew: 1, isFoundationType: 1, appType: isIos ? 2 : 1 },
    { read: true },
  )
  const installed = getAppFoundationVersionCode()
  if (installed && checkVersionListAction(store, reply?.data, parseInt(installed, 10))) return

  // The `time` parameter bypasses caches.
  const manifest = await plainGet<BundleUpdateManifest>(`${updateManifestUrl}?time=${Date.now()}`)
  // There is no download for the web app, which is always up to date.
  const download = { ios: manifest.downloadIosUrl, android: manifest.downloadAndroidUrl }[
    Platform.OS as string
  ]
  const newVersion = manifest.version
  if (!download || !newVersion || !(Number(newVersion) > version)) return whenUpToDate()
  if (parseFlag(manifest.openlink)) return openUrl(download)
  setTimeout(() => showPageUpdate(download, newVersion, manifest.content ?? '', manifest.signature), 1000)
}
