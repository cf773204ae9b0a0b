/*
 * Supplies the kit page with samples of pagers, slideshows, gradients and a blur. One list of
 * image names feeds the pagers and all slideshows but the empty one. Gallery holds the position in
 * its own state and passes it down, while DrivenSlideshow commands the player through a ref and
 * only listens for its position.
 */
import { useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { loadImage } from '@/config/images'
import { showAlert } from '@/utils/messages'

import { Picture } from '../../Picture'
import { Press } from '../../Press'
import { colors, radius, space, type } from '../../style'
import { Txt } from '../../Txt'
import { BlurView } from '../../visual/BlurView'
import { ImagePlay, type ImagePlayHandle } from '../../visual/ImagePlay'
import { LinearGradient } from '../../visual/LinearGradient'
import { Pager } from '../../visual/Pager'
import type { KitGroup } from '../KitPage'

/**
 * Gallery uses the names as keys, so each may occur only once. Their number is also the total in
 * the caption of DrivenSlideshow.
 */
const names = ['orderBg', 'rechargeBg', 'goldRechargeBg', 'searchBg', 'integralBg']
const pictures = () => names.map((name) => loadImage(name))

function Banner() {
  return (
    <Pager
      items={pictures()}
      renderItem={(source) => <Picture source={source} style={styles.full} />}
      style={styles.banner}
      autoplay={3}
      loop
      dots
    />
  )
}

function Gallery() {
  // Shared by the pager and the thumbnails: a page change reported by the pager moves the
  // highlight, and a press on a thumbnail moves the pager. It counts from 0, so the thumbnail at
  // position 1 is labelled "Go to 2".
  const [index, setIndex] = useState(0)
  return (
    <View style={{ gap: space.s }}>
      <Pager
        items={names}
        renderItem={(name) => <Picture source={loadImage(name)} fit="contain" style={styles.full} />}
        style={styles.banner}
        index={index}
        onIndexChange={setIndex}
      />
      <View style={styles.row}>
        {names.map((name, position) => (
          <Press key={name} label={`Go to ${position + 1}`} onPress={() => setIndex(position)}>
            <Picture
              source={loadImage(name)}
              style={[styles.thumbnail, position === index && styles.chosenThumbnail]}
            />
          </Press>
        ))}
      </View>
    </View>
  )
}

const Action = ({ text, onPress }: { text: string; onPress: () => void }) => (
  <Press onPress={onPress}>
    <Txt style={{ color: colors.accent }}>{text}</Txt>
  </Press>
)

function DrivenSlideshow() {
  const show = useRef<ImagePlayHandle>(null)
  // A copy for the caption, updated by onImageChange; setting it does not move the slideshow. The
  // caption adds one, so index 4 of the five images reads "5 / 5", while the alert below prints
  // the result of getCurrentIndex unchanged.
  const [index, setIndex] = useState(0)
  return (
    <View style={{ gap: space.s }}>
      <ImagePlay
        ref={show}
        images={pictures()}
        width={343}
        interval={3000}
        autoPlay={false}
        onImageChange={setIndex}
        onPlayComplete={() => showAlert('播放完成')}
      />
      <Txt>{`当前图片: ${index + 1} / ${names.length}`}</Txt>
      <View style={styles.row}>
        <Action text="播放" onPress={() => show.current?.play()} />
        <Action text="暂停" onPress={() => show.current?.pause()} />
        <Action text="重置" onPress={() => show.current?.reset()} />
        <Action text="当前索引" onPress={() => showAlert(`当前索引: ${show.current?.getCurrentIndex()}`)} />
      </View>
    </View>
  )
}

/**
 * The slideshow samples also cover a player without controls and progress bar, and one with an
 * empty image list.
 */
const group: KitGroup = {
  title: 'Carousels, gradients and blur',
  samples: {
    'Banner with autoplay': Banner,
    'Gallery with thumbnails': Gallery,
    Slideshow: () => <ImagePlay images={pictures()} width={343} isWebImage />,
    'Slideshow controlled by its screen': DrivenSlideshow,
    'Slideshow without button and bar': () => (
      <ImagePlay
        images={pictures()}
        interval={1500}
        width={250}
        height={150}
        showControls={false}
        showProgress={false}
      />
    ),
    'Slideshow without images': () => <ImagePlay images={[]} width={250} height={100} />,
    // Shows three ways to shape a gradient: an end point, stop locations and an angle. If stops
    // without locations are spread evenly, at 0, 0.5 and 1, the repeated orange stays flat up to
    // the middle. The locations 0.2 and 0.8 limit the change to the middle 60 percent.
    Gradients: () => (
      <View style={styles.row}>
        <LinearGradient colors={['#fd8c2d', '#fd8c2d', '#fa4b08']} end={{ x: 1, y: 1 }} style={styles.box} />
        <LinearGradient colors={['#4770db', '#EDF1FC']} locations={[0.2, 0.8]} style={styles.box} />
        <LinearGradient colors={['#4770db', '#fff']} useAngle angle={45} style={styles.box} />
      </View>
    ),
    // The blur comes after the text in order to lie over it. It is 40 wide in a box of 80, so the
    // left half stays uncovered for comparison.
    Blur: () => (
      <View style={styles.box}>
        <Txt style={type.title}>集運</Txt>
        <BlurView blurType="xlight" blurAmount={20} style={styles.blur} />
      </View>
    ),
  },
}
export default group

/**
 * Every thumbnail has a border, transparent unless chosen, so choosing one changes only a colour
 * and the pictures keep their size.
 */
const styles = StyleSheet.create({
  full: { width: '100%', height: '100%' },
  banner: { height: 150, borderRadius: radius.l, overflow: 'hidden' },
  row: { flexDirection: 'row', gap: space.m },
  thumbnail: { width: 50, height: 50, borderRadius: radius.s, borderWidth: 2, borderColor: 'transparent' },
  chosenThumbnail: { borderColor: colors.accent },
  box: { width: 80, height: 80, borderRadius: radius.m, overflow: 'hidden' },
  blur: { position: 'absolute', top: 0, right: 0, bottom: 0, width: 40, backgroundColor: '#ffffff88' },
})
