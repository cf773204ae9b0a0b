/**
 * Web: both calls do nothing, so shared code needs no platform check.
 */
export const holdSplash = () => {}
export const hideSplash = () => {}
