/*
 * Shows a carousel whose slides are images or custom layouts, or a hint box of the same height
 * when none are configured. Height, corners and timing are worked out once for the whole banner,
 * and the pager then asks for one item per slide. In the item, a `renderId` takes precedence: the
 * layout is drawn and the slide's `url` is not used.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Txt } from '@/components/Txt'
import { Pager } from '@/components/visual/Pager'
import type { ClickAction } from '@/config/stateTypes'

import { ClickArea } from '../ClickArea'
import { CustomerLayout } from '../CustomerLayout'
import { cornerStyle, scaled } from '../elementStyle'
import type { ElementConfig, ElementViewProps } from '../pageDesign'

interface Slide {
  url?: string
  link?: ClickAction
  /** Id of a custom layout to show instead of the image. */
  renderId?: string | number
}

interface BannerConfig {
  imageConfigs?: Slide[]
  height?: number
  isAuto?: boolean
  /** Seconds per slide. */
  timer?: number
  /** Corner radii of the images. Ignored if the banner has no `radius`. */
  imageRadius?: ElementConfig['radius']
}

/** Carousel of images and custom layouts. */
export function Banner({ config }: ElementViewProps<BannerConfig>) {
  // `timer` counts only while `isAuto` is set. A missing, zero or non-numeric value then falls
  // back to 3 seconds, and without `isAuto` the pager gets 0.
  const { imageConfigs, radius, imageRadius, isAuto, timer } = config
  const box = { height: scaled(config.height, 150) }
  if (!imageConfigs?.length) {
    return (
      <View style={[styles.empty, box]}>
        <Txt style={styles.hint}>尚未设置轮播图片请配置图片</Txt>
      </View>
    )
  }

  // Merged corner by corner: a banner radius of 8 on two corners with an `imageRadius` of 4 for
  // one of them gives 4 and 8.
  const corners = cornerStyle(radius && { ...radius, ...imageRadius })
  return (
    <Pager
      items={imageConfigs}
      style={box}
      autoplay={isAuto ? Number(timer) || 3 : 0}
      loop={isAuto}
      dots
      renderItem={(item, index) => (
        <BannerItem
          item={item}
          label={`${index + 1} / ${imageConfigs.length}`}
          style={[styles.slide, corners]}
        />
      )}
    />
  )
}

interface BannerItemProps {
  item: Slide
  label: string
  style: object
}

/**
 * The layout is keyed by its id, so a changed id mounts a new layout instead of updating the old
 * one.
 */
const BannerItem = ({ item: { url, link, renderId }, label, style }: BannerItemProps) => (
  <ClickArea action={link} pressedOpacity={0.9} label={renderId ? undefined : label} style={style}>
    {renderId ? (
      <CustomerLayout key={renderId} id={renderId} disabled />
    ) : (
      <Picture source={url} style={styles.picture} />
    )}
  </ClickArea>
)

const styles = StyleSheet.create({
  empty: { alignItems: 'center', justifyContent: 'center', padding: tpx(20) },
  hint: { fontSize: tpx(14), color: '#666' },
  slide: { height: '100%', overflow: 'hidden' },
  picture: { width: '100%', height: '100%' },
})
