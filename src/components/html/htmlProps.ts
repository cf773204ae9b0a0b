/** Styles by tag name or selector. */
export type TagsStyles = Record<string, Record<string, string | number>>

/** What each way of drawing a piece of HTML may read. */
export interface HtmlProps {
  html?: string
  /** Points. */
  width?: number
  /** Merged over the styles of the chosen way; an entry replaces that way's own entry whole. */
  tagsStyles?: TagsStyles
  /** Links look like plain text and do nothing. */
  disableAnchorClick?: boolean
}

export interface HtmlFrameProps extends HtmlProps {
  /** The width that the block takes on the screen; the page is laid out at `width` and scaled to this one. */
  scaleWidth?: number
  /** The height at first; phones keep it. */
  webViewHeight?: number
  onClickLink?: (url: string) => void
}

export interface HtmlImagesProps extends HtmlProps {
  /** Each picture takes its height from the loaded file, not from the HTML. */
  useRealImageSize?: boolean
  imageResizeMode?: 'contain' | 'cover' | 'stretch'
}

export interface HtmlRenderProps extends HtmlFrameProps, HtmlImagesProps {
  /** Shows only the pictures. */
  useNativeRendering?: boolean
  /** Shows the HTML as a page of its own that is as high as its content. */
  useWebView?: boolean
}

export const defaultWidth = 300
