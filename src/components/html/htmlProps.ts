/** Styles by tag name or selector. */
export type TagsStyles = Record<string, Record<string, string | number>>

/** Props of all HTML renderers. */
export interface HtmlProps {
  html?: string
  /** In points. */
  width?: number
  /** Styles that replace the default ones. An entry replaces the whole default entry with the same key. */
  tagsStyles?: TagsStyles
  /** Shows links as plain text that can't be clicked. */
  disableAnchorClick?: boolean
}

export interface HtmlFrameProps extends HtmlProps {
  /** Width on the screen: the document is laid out at `width`, then scaled to `scaleWidth`. */
  scaleWidth?: number
  /** Initial height. On native it doesn't change. */
  webViewHeight?: number
  onClickLink?: (url: string) => void
}

export interface HtmlImagesProps extends HtmlProps {
  /** Takes the height of each image from the loaded file, not from the HTML. */
  useRealImageSize?: boolean
  imageResizeMode?: 'contain' | 'cover' | 'stretch'
}

export interface HtmlRenderProps extends HtmlFrameProps, HtmlImagesProps {
  /** Shows only the images of the HTML. */
  useNativeRendering?: boolean
  /** Shows the HTML as a document of its own, as high as its content. */
  useWebView?: boolean
}

export const defaultWidth = 300
