/*
 * Holds the update that is currently offered and the progress of its download. An event sets the
 * offer, the user's consent starts `installUpdate`, and its reports feed the dialog. Without an
 * offer nothing is rendered.
 */
import { useEffect, useState } from 'react'

import { $on, type Events } from '@/base/events'
import { $t } from '@/i18n/language'
import { installUpdate, UpdateError } from '@/platform/updater'
import { showAlert } from '@/utils/messages'

import { PageUpdate } from './PageUpdate'

type Offer = Events['PAGE_UPDATE_SHOW']

const notStarted = { progress: 0, received: 0, total: 0 }

/** Offers new versions of the native app, whichever screen is open. */
export function GlobalPageUpdate() {
  const [offer, setOffer] = useState<Offer>()
  const [download, setDownload] = useState(notStarted)

  // Also closes the dialog when called without an offer. The progress is reset either way, so a
  // new offer doesn't start with old numbers.
  const showOffer = (next?: Offer) => {
    setOffer(next)
    setDownload(notStarted)
  }
  useEffect(() => {
    const subscriptions = [$on('PAGE_UPDATE_SHOW', showOffer), $on('PAGE_UPDATE_HIDE', () => showOffer())]
    return () => subscriptions.forEach((unsubscribe) => unsubscribe())
  }, [])

  if (!offer) return null

  const update = async () => {
    try {
      await installUpdate({
        url: offer.downloadUrl,
        version: offer.version,
        signature: offer.signature,
        onProgress(report) {
          // Reports may contain strings, hence the parsing. For 512 of 2048 the progress is 25. A
          // total that is 0 or not a number gives 0 instead of a division by it.
          const received = parseInt(String(report.received), 10)
          const total = parseInt(String(report.total), 10)
          setDownload({ received, total, progress: total > 0 ? (received / total) * 100 : 0 })
        },
      })
    } catch (error) {
      console.warn('Update failed:', String(error))
      // Other errors are only logged, without a message to the user.
      if (error instanceof UpdateError) showAlert($t('messages.updateFailed'))
    }
    // Reached after success and failure alike, so a failed update closes the dialog, too.
    showOffer()
  }

  return (
    <PageUpdate
      key={`${offer.version}-${offer.downloadUrl}`}
      {...download}
      version={offer.version}
      updateContent={offer.updateContent}
      canUpdate={Boolean(offer.downloadUrl && offer.version)}
      onClose={() => showOffer()}
      onUpdate={update}
    />
  )
}
