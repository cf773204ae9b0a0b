const random = () => Math.random().toString(36).slice(2, 11)

export const createBlockId = () => `html-render-${random()}`

/**
 * Creates a nonce, without which no script can run in the block. Third-party HTML can't contain the nonce, as it is
 * created afterwards.
 */
export const createNonce = () => random() + random()
