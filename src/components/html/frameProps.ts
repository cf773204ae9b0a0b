export interface FrameProps {
  /** A whole document. */
  page: string
  width: number
  height: number
  onMessage: (text: string) => void
}
