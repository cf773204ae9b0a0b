export interface PullRefreshProps {
  /** The spinner is shown until the promise resolves. */
  onRefresh: () => Promise<unknown>
  /** Distance in points between the top of the scroll view and the spinner. */
  progressViewOffset?: number
}
