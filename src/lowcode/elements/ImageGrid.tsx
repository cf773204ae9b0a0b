/*
 * Shows one image at page width, or several in a row, with heights calculated from the images' own
 * proportions. Known sizes live in a map by url that starts with the stored ones and grows as
 * images load or fail. Until each image with a url has a size, all of them are 150 high; then they
 * change together in one render.
 */
import { useState } from 'react'
import { StyleSheet, View, type ViewStyle } from 'react-native'

import { Picture } from '@/components/Picture'
import { Txt } from '@/components/Txt'
import { useViewport } from '@/components/useViewport'
import type { ClickAction } from '@/config/stateTypes'

import { ClickArea } from '../ClickArea'
import type { ElementConfig, ElementViewProps, Sides } from '../pageDesign'
import { storePictureSize, readPictureSizes, type Size } from './pictureSizes'

interface ImageGridConfig {
  imageConfigs?: { url?: string; link?: ClickAction }[]
  columnNum?: number
  gutter?: number
  hasImageRadius?: boolean
  imageRadius?: ElementConfig['radius']
}

/** Maximum width of a page in points, on wide windows. */
const maxPageWidth = 375 * 1.5

/**
 * Accepts numeric strings; missing values and other text count as 0, so that one bad side cannot
 * turn a sum into NaN.
 */
const numberOf = (length: unknown) => Number(length) || 0
const sumOfSides = (sides?: Sides) => numberOf(sides?.left) + numberOf(sides?.right)

function pictureWidth(config: ElementConfig & ImageGridConfig, window: number): number {
  const pageWidth = Math.min(window, maxPageWidth)
  // The NaN defaults are deliberate input for the last check: a missing count or gutter makes
  // `column` NaN, which fails the comparison and gives the page width.
  const { imageConfigs = [], columnNum = NaN, gutter = NaN } = config
  if (imageConfigs.length < 2) return pageWidth
  // Design lengths refer to a page 375 wide. In a 375 window, two columns with a gutter of 10 and
  // 15 of padding on each side give (345 - 10) / 2 = 167.5. In a window of 750 the page is capped
  // at 562.5, and the rate is 1.5.
  const rate = pageWidth / 375
  const content = pageWidth - (sumOfSides(config.padding) + sumOfSides(config.margin)) * rate
  const column = (content - (columnNum - 1) * gutter * rate) / columnNum
  // Also catches a column count of 0, which gives Infinity, and spacing wider than the page, which
  // gives a negative width.
  return column > 0 && column < Infinity ? column : pageWidth
}

/** Corner radii of the images. Page designs contain half of the actual radius. */
const pictureCorners = (radius: ElementConfig['radius']): ViewStyle =>
  radius
    ? {
        borderTopLeftRadius: 2 * numberOf(radius.leftTop),
        borderTopRightRadius: 2 * numberOf(radius.rightTop),
        borderBottomLeftRadius: 2 * numberOf(radius.leftBottom),
        borderBottomRightRadius: 2 * numberOf(radius.rightBottom),
      }
    : {}

/** One image, or several in a row. Heights follow from the proportions of the images. */
export function ImageGrid({ config }: ElementViewProps<ImageGridConfig>) {
  const pictures = config.imageConfigs ?? []
  const gutter = numberOf(config.gutter)
  const window = useViewport()
  // Passed as a function, so the stored sizes are read on mount and not in each render.
  const [sizes, setSizes] = useState(readPictureSizes)
  if (!pictures.length) {
    return (
      <View style={styles.empty}>
        <Txt>尚未设置广告图片请配置图片</Txt>
      </View>
    )
  }

  // Builds on the latest map, since several images can load before the next render and would
  // otherwise drop each other's sizes.
  const addSize = (url: string, size: Size) => setSizes((known) => ({ ...known, [url]: size }))
  // Sets all heights at once, so that the content below moves only once.
  const hasAllSizes = pictures.every(({ url }) => !url || sizes[url])
  const width = pictureWidth(config, window.width)
  const corners = pictureCorners(config.hasImageRadius ? config.imageRadius : config.radius)
  // In a row, each cell is padded by the gutter on both sides, and the grid's negative margin
  // cancels the padding at the outer edges.
  const isRow = pictures.length > 1
  return (
    <View style={[styles.grid, isRow && { flexDirection: 'row', marginHorizontal: -gutter }]}>
      {pictures.map(({ url = '', link }, index) => {
        const size = hasAllSizes ? sizes[url] : undefined
        // At a width of 375, an image of 300 x 200 becomes 250 high.
        const height = size ? (width * size.height) / size.width : 150
        return (
          <View key={index} style={isRow && [styles.cell, { paddingHorizontal: gutter }]}>
            <ClickArea action={link} label={`${index + 1} / ${pictures.length}`}>
              <Picture
                source={url}
                style={[styles.picture, corners, { width, height }]}
                onLoad={(loaded) => {
                  addSize(url, loaded)
                  storePictureSize(url, loaded)
                }}
                onError={() => {
                  console.warn('Failed to get image size:', url)
                  // A failed image needs a size too, or `hasAllSizes` would stay false and hold
                  // the others at 150. This one is kept in state only and does not replace a known
                  // size.
                  if (!sizes[url]) addSize(url, { width: 300, height: 200 })
                }}
              />
            </ClickArea>
          </View>
        )
      })}
    </View>
  )
}

const styles = StyleSheet.create({
  empty: { alignItems: 'center', padding: 20 },
  grid: { flexGrow: 1 },
  cell: { flex: 1, minWidth: 25 },
  picture: { maxWidth: '100%' },
})
