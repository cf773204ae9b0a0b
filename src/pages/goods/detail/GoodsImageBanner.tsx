/*
 * Shows the pictures of an item in a pager, with a counter, a strip of thumbnails and a
 * full-screen preview. A slide is either one image or a slideshow with its own list of images, and
 * `isSlideshow` makes that distinction for both drawing and preview. The pager, the counter and
 * the strip share one position, which the pager and the thumbnails can change. Pressing a slide
 * flattens the images of all slides into one list for the preview, so a position there can differ
 * from the slide's position here.
 */
import { useState } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { tpx, transStatusBarHeight } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { navigateToPreviewImages } from '@/components/preview/previewImages'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { ImagePlay } from '@/components/visual/ImagePlay'
import { Pager } from '@/components/visual/Pager'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'

import type { GallerySlide } from './goodsRecord'

export interface GoodsImageBannerProps {
  /**
   * The `id` of each slide is the React key of its thumbnail, so it has to be unique within the
   * list.
   */
  images?: GallerySlide[]
  /** Shown while there are no slides. */
  placeholderImage?: string
  /** Number of styles of the item. Defaults to the number of slides. */
  skuNum?: number
}

/**
 * The type alone is not enough: a 'pics' slide without any pictures is treated as a single image
 * and drawn from its `url`. The `slide.pics!` assertions in this component rely on this check
 * having passed.
 */
const isSlideshow = (slide: GallerySlide | undefined) => slide?.type === 'pics' && Boolean(slide.pics?.length)

/** URLs of a slide's images, for the full-screen preview. */
const picturesOf = (slide: GallerySlide) => (isSlideshow(slide) ? slide.pics! : slide.url ? [slide.url] : [])

/**
 * The `alt` of a slideshow is ignored in favour of the translated gallery name, the same text as
 * on the badge of its thumbnail.
 */
const nameOf = (slide: GallerySlide) => (isSlideshow(slide) ? $t('goods.imageGallery') : slide.alt)

/** The image gallery at the top of a goods screen. */
export function GoodsImageBanner({ images = [], placeholderImage, skuNum = 0 }: GoodsImageBannerProps) {
  const [index, setIndex] = useState(0)
  const { top } = useSafeAreaInsets()

  // Has to stay below the hooks, since returning before them would change the number of hook calls
  // once slides arrive. It also ensures that `images.length - 1` below is at least 0.
  if (!images.length) {
    return (
      <View style={styles.empty}>
        {placeholderImage ? (
          <Picture source={placeholderImage} style={styles.full} />
        ) : (
          <Picture source={loadImage('imgPlaceholder')} fit="contain" style={styles.placeholder} />
        )}
      </View>
    )
  }

  // Keeps the position in range when the list gets shorter, without touching the state. With
  // `index` at 4 and only 3 slides left, `current` is 2 and the counter reads 3/3.
  const current = Math.min(index, images.length - 1)
  // A single image starts the preview at the number of pictures in the slides before it. After a
  // slideshow of 4 and one single image, the third slide starts at 4 + 1 = 5. A slide without a
  // `url` or pictures adds nothing to the list or to this count, so the two stay in step.
  const preview = (slide: GallerySlide, slideIndex: number) =>
    navigateToPreviewImages(
      images.flatMap(picturesOf),
      isSlideshow(slide) ? 0 : images.slice(0, slideIndex).flatMap(picturesOf).length,
    )
  // `||` replaces a `skuNum` of 0 as well, so 5 slides without a given number count as 5 styles.
  const styleCount = skuNum || images.length

  // The height follows the current slide: 500 for a slideshow, 430 for a single image. The latter
  // has to match the `single` style. The counter sits tpx(50) below the status bar, which is lower
  // than the tpx(44) icon row of `GoodsDetailTopBar`.
  return (
    <View style={styles.gallery}>
      <Pager
        items={images}
        index={current}
        onIndexChange={setIndex}
        style={{ height: tpx(isSlideshow(images[current]) ? 500 : 430) }}
        renderItem={(slide, slideIndex) =>
          isSlideshow(slide) ? (
            <ImagePlay
              // Restarts the slideshow when its images change.
              key={slide.pics!.join()}
              images={slide.pics!.map((uri) => ({ uri }))}
              height={500}
              label={nameOf(slide)}
              onPress={() => preview(slide, slideIndex)}
              style={styles.slideshow}
            />
          ) : (
            <Press still label={nameOf(slide)} onPress={() => preview(slide, slideIndex)} style={styles.full}>
              <Picture source={slide.url} style={styles.single} />
              {slide.type === 'pic' && slide.alt ? (
                <Txt numberOfLines={2} style={styles.caption}>
                  {slide.alt}
                </Txt>
              ) : null}
            </Press>
          )
        }
      />
      <Txt style={[styles.counter, { top: transStatusBarHeight(top) + tpx(50) }]}>
        {`${current + 1}/${images.length}`}
      </Txt>
      <View style={styles.strip}>
        <ScrollView
          horizontal
          showsHorizontalScrollIndicator={false}
          contentContainerStyle={styles.thumbnails}
        >
          {images.map((slide, slideIndex) => (
            <Press
              key={slide.id}
              label={nameOf(slide)}
              aria-selected={slideIndex === current}
              onPress={() => setIndex(slideIndex)}
              style={[styles.thumbnail, slideIndex === current && styles.selected]}
            >
              <Picture source={slide.url} style={styles.full} />
              {isSlideshow(slide) ? (
                <Txt numberOfLines={1} style={styles.badge}>
                  {$t('goods.imageGallery')}
                </Txt>
              ) : null}
            </Press>
          ))}
        </ScrollView>
        {skuNum > 1 || images.length > 1 ? (
          <Txt style={styles.styles}>{`${$t('goods.totalStyles', { count: styleCount })} ›`}</Txt>
        ) : null}
      </View>
    </View>
  )
}

/**
 * Shared by the texts that lie on pictures. The strip takes only the background from it, because
 * `color` is not a style of a `View`.
 */
const overPictures = { color: '#fff', backgroundColor: 'rgba(0, 0, 0, 0.45)' }

/**
 * Every thumbnail has a transparent border, and `selected` changes only its colour, so selecting
 * one does not move its neighbours. The caption's bottom offset leaves room for the strip, which
 * lies over the lower edge of the pager.
 */
const styles = StyleSheet.create({
  gallery: { width: '100%', backgroundColor: colors.field },
  slideshow: { backgroundColor: colors.field },
  full: { width: '100%', height: '100%', backgroundColor: colors.field },
  single: { width: '100%', height: tpx(430) },
  empty: {
    width: '100%',
    height: tpx(430),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.field,
  },
  placeholder: { width: tpx(100), height: tpx(100), opacity: 0.4 },
  caption: {
    ...type.body,
    ...overPictures,
    position: 'absolute',
    bottom: tpx(70),
    left: 0,
    right: 0,
    paddingVertical: space.xs,
    paddingHorizontal: space.l,
    textAlign: 'center',
  },
  counter: {
    ...type.caption,
    ...overPictures,
    position: 'absolute',
    right: space.m,
    paddingHorizontal: space.s,
    borderRadius: radius.pill,
    overflow: 'hidden',
  },
  strip: {
    position: 'absolute',
    right: 0,
    bottom: 0,
    left: 0,
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: overPictures.backgroundColor,
  },
  thumbnails: { gap: space.s, paddingVertical: space.s, paddingHorizontal: space.m },
  thumbnail: {
    width: tpx(56),
    height: tpx(56),
    overflow: 'hidden',
    borderRadius: radius.s,
    borderWidth: 2,
    borderColor: 'transparent',
  },
  selected: { borderColor: '#fff' },
  badge: {
    position: 'absolute',
    right: 0,
    bottom: 0,
    paddingHorizontal: tpx(3),
    fontSize: tpx(11),
    lineHeight: tpx(13),
    ...overPictures,
  },
  styles: { ...type.caption, paddingHorizontal: space.m, color: '#fff' },
})
