export interface FrameProps {
  /** Complete HTML document. */
  page: string
  width: number
  height: number
  onMessage: (text: string) => void
}
