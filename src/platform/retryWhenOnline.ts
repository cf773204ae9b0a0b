/** Does again what has failed for want of a connection, as soon as there is one. Nothing where that was not the cause. */
export async function retryWhenOnline(work: () => void) {
  const { default: network } = await import('@react-native-community/netinfo')
  if ((await network.fetch()).isConnected !== false) return
  const stop = network.addEventListener(({ isConnected }) => {
    if (!isConnected) return
    // The first call may come before it can be stopped.
    queueMicrotask(() => stop())
    work()
  })
}
