/**
 * Calls `work` once the device is online again. If it is online already, the error had another cause, and nothing
 * happens.
 */
export async function retryWhenOnline(work: () => void) {
  const { default: network } = await import('@react-native-community/netinfo')
  if ((await network.fetch()).isConnected !== false) return
  const stop = network.addEventListener(({ isConnected }) => {
    if (!isConnected) return
    // The listener may be called before `stop` is assigned.
    queueMicrotask(() => stop())
    work()
  })
}
