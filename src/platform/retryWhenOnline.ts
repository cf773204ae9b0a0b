/**
 * Calls `work` once the device is online again. Does nothing if the device is online already, since the error then had
 * another cause.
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
