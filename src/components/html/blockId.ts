const random = () => Math.random().toString(36).slice(2, 11)

export const createBlockId = () => `html-render-${random()}`

/** Only scripts with this nonce may run. Third-party HTML can't contain it, as it is created afterwards. */
export const createNonce = () => random() + random()
