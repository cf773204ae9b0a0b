/*
 * Wraps the native PayPal module in a hook that checks on mount whether PayPal is available and
 * which version it has. Both checks log their errors and fall back to a plain value, whereas `pay`
 * passes errors on to its caller. On a platform without the module nothing is checked and `pay`
 * throws.
 */
import { useEffect, useEffectEvent, useState } from 'react'
import { NativeEventEmitter } from 'react-native'

import { findBridge, type EventBridge } from '@/platform/bridges'

interface PaypalBridge extends EventBridge {
  pay(orderId: string): Promise<unknown>
  isPayPalAvailable(): Promise<{ available: boolean }>
  getPayPalVersion(): Promise<{ version: string }>
}

const bridge = findBridge<PaypalBridge>('PayPalBridge')

/** Calls the PayPal bridge directly, without a confirmation by the back end. */
export function usePayPal() {
  // Stays `undefined` until the bridge has answered, which differs from `false`.
  const [isAvailable, setIsAvailable] = useState<boolean>()
  const [version, setVersion] = useState('')
  const [isLoading, setIsLoading] = useState(false)

  const checkAvailability = async (): Promise<boolean> => {
    if (!bridge) return false
    const available = await bridge.isPayPalAvailable().then(
      (response) => response.available,
      (error) => {
        console.warn('Failed to check PayPal availability:', String(error))
        return false
      },
    )
    setIsAvailable(available)
    return available
  }

  const getVersion = async (): Promise<string | undefined> => {
    try {
      const response = await bridge?.getPayPalVersion()
      if (response) setVersion(response.version)
      return response?.version
    } catch (error) {
      console.warn('Failed to get PayPal version:', String(error))
    }
  }

  /** Rejects if the payment fails. */
  const pay = async (orderId: string): Promise<unknown> => {
    if (!bridge) throw new Error('PayPal Bridge is not available')
    // Both checks come before the loading state is set, so a missing bridge or a blank ID such as
    // " " doesn't touch it.
    if (!orderId?.trim()) throw new Error('Order ID is required')
    setIsLoading(true)
    try {
      return await bridge.pay(orderId)
    } finally {
      // Runs after success and failure alike; otherwise a rejected payment would leave the screen
      // loading.
      setIsLoading(false)
    }
  }

  const open = useEffectEvent(() => {
    void checkAvailability()
    void getVersion()
  })
  useEffect(() => {
    if (!bridge) return
    // eslint-disable-next-line react-hooks/set-state-in-effect -- the state is set when the bridge responds
    open()
    const events = new NativeEventEmitter(bridge)
    // The event is just logged. Callers learn the outcome from the promise of `pay`.
    const subscription = events.addListener('PayPalPaymentResult', () =>
      console.log('PayPal returned a result'),
    )
    return () => subscription.remove()
  }, [])

  return { pay, checkAvailability, getVersion, isAvailable, version, isLoading }
}
