/** 0 overall, 1 quality, 2 shipping, 3 service. */
type Metric = 0 | 1 | 2 | 3

/**
 * Returns a rating between 4.5 and 5. No back end rates stores: the rating is derived from the store's id, so that it
 * never changes.
 */
export function generateFixedRating(storeId: string, metric: Metric): number {
  let hash = 0
  for (const character of `${storeId}_0_${metric}`.split('')) {
    hash = (Math.imul(hash, 31) + character.charCodeAt(0)) | 0
  }
  return Math.round((4.5 + (Math.abs(hash) / 2147483647) * 0.5) * 10) / 10
}

export const getRatingLevel = (rating: number) =>
  rating >= 4.7 ? { key: 'goods.high', color: '#FF6B35' } : { key: 'goods.medium', color: '#FFA500' }
