/*
 * Extracts the images from HTML and stacks them at full width; text and other elements are
 * dropped. `useRealImageSize` selects where the height comes from: the loaded file, or the size
 * attributes in the markup. Both ways keep the aspect ratio and fall back to the same fixed
 * height.
 */
import { useState } from 'react'
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native'

import { tpx } from '@/base/scale'

import { Picture } from '../Picture'
import { colors, type } from '../style'
import { Txt } from '../Txt'
import { parseHtmlForImages, type HtmlImageEntry } from './htmlImages'
import { defaultWidth, type HtmlImagesProps } from './htmlProps'

const unknownHeight = 200

interface ImageProps {
  image: HtmlImageEntry
  width: number
  fit: 'contain' | 'cover' | 'fill'
  style: StyleProp<ViewStyle>
}

const warn = (image: HtmlImageEntry) => console.warn('图片加载失败:', image.src)

/** Shows only the images of the HTML, one below the other. */
export function NativeHtmlRender({
  html = '',
  width = defaultWidth,
  tagsStyles,
  useRealImageSize = false,
  imageResizeMode = 'contain',
}: HtmlImagesProps) {
  const images = parseHtmlForImages(html)
  if (!images.length) return <Txt style={[styles.nothing, { width }]}>暂无内容</Txt>
  // `Picture` gets "fill" for what callers call "stretch"; the other modes keep their names.
  const fit = imageResizeMode === 'stretch' ? 'fill' : imageResizeMode
  // Of the caller's styles only `img` applies, and width and height are set after it, so it can't
  // change the size.
  const style = [styles.image, tagsStyles?.img as ViewStyle]
  const Image = useRealImageSize ? AutoHeightImage : WrittenHeightImage
  // The index in the key tells repeated images apart, and a changed `src` starts with fresh
  // loading state.
  return (
    <View style={{ width }}>
      {images.map((image, index) => (
        <Image key={`${index} ${image.src}`} image={image} width={width} fit={fit} style={style} />
      ))}
    </View>
  )
}

/** Image whose height follows from the loaded file. */
function AutoHeightImage({ image, width, fit, style }: ImageProps) {
  const [height, setHeight] = useState(unknownHeight)
  const [loading, setLoading] = useState(true)
  return (
    <Picture
      source={image.src}
      label={image.alt}
      fit={fit}
      style={[style, { width, height }, loading && styles.loading]}
      onLoad={(size) => {
        setLoading(false)
        // A file of 800 by 400 at width 375 becomes 187.5 high. A reported size of zero keeps the
        // placeholder height and avoids a division by zero.
        if (size.width && size.height) setHeight((width * size.height) / size.width)
      }}
      onError={() => {
        // A failed image also loses its dimming, but keeps the placeholder height.
        setLoading(false)
        warn(image)
      }}
    />
  )
}

/** Image whose height follows from the size in the HTML. */
function WrittenHeightImage({ image, width, fit, style }: ImageProps) {
  // A missing or non-numeric size becomes NaN, which fails the `> 0` checks below. With "750" and
  // "500" at width 375, the height is 250.
  const [writtenWidth, writtenHeight] = [image.width, image.height].map((text) => parseInt(text ?? '', 10))
  const height =
    writtenWidth > 0 && writtenHeight > 0 ? (width * writtenHeight) / writtenWidth : unknownHeight
  return (
    <Picture
      source={image.src}
      label={image.alt}
      fit={fit}
      style={[style, { width, height }]}
      onError={() => warn(image)}
    />
  )
}

const styles = StyleSheet.create({
  image: { marginVertical: tpx(4) },
  loading: { opacity: 0.5 },
  nothing: { ...type.body, padding: tpx(16), textAlign: 'center', color: colors.textFaint },
})
