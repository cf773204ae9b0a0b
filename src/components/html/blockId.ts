const random = () => Math.random().toString(36).slice(2, 11)

export const createBlockId = () => `html-render-${random()}`

/** Foreign HTML was written before this word was made up, so none of its scripts can carry it. */
export const createNonce = () => random() + random()
