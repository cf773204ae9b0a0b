/*
 * Keeps a stack of alerts that are opened and withdrawn through events, and renders a dialog for
 * each. An alert leaves the stack when its dialog has closed or when a hide event names its
 * buttons.
 */
import { useEffect, useState } from 'react'

import { $off, $on } from '@/base/events'
import type { WebAlert } from '@/utils/messages'

import { AlertDialog } from './AlertDialog'

/**
 * Counts across mounts, so two alerts with equal content still get different keys.
 */
let count = 0

/** Renders the alerts that don't use the platform's own dialog. Later alerts are above earlier ones. */
export function GlobalAlert() {
  const [alerts, setAlerts] = useState<(WebAlert & { id: number })[]>([])

  useEffect(() => {
    const show = (alert?: WebAlert) => alert && setAlerts((shown) => [...shown, { ...alert, id: ++count }])
    // Alerts are matched by the identity of their `buttons` array, so the sender must pass the
    // same array as when showing, not an equal copy.
    const hide = (buttons?: WebAlert['buttons']) =>
      setAlerts((shown) => shown.filter((other) => other.buttons !== buttons))
    $on('PAGE_ALERT_SHOW', show)
    $on('PAGE_ALERT_HIDE', hide)
    return () => {
      $off('PAGE_ALERT_SHOW', show)
      $off('PAGE_ALERT_HIDE', hide)
    }
  }, [])

  return alerts.map(({ id, ...alert }) => (
    <AlertDialog
      key={id}
      {...alert}
      onClosed={() => setAlerts((shown) => shown.filter((other) => other.id !== id))}
    />
  ))
}
