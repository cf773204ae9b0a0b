import { Animated, Easing, Platform } from 'react-native'

import { createState } from '@/base/listeners'

/** Durations in ms, and the opacity (0 to 1) of the next image when the current one begins to fade out. */
export interface BlendConfig {
  blendDuration?: number
  blendOpacity?: number
  fadeOutDuration?: number
  fadeInDuration?: number
  easing?: keyof typeof curves
}

export interface SlideshowEvents {
  onImageChange?: (index: number) => void
  onPlayComplete?: () => void
}

interface SlideshowSettings {
  interval: number
  blend: BlendConfig
  events: SlideshowEvents
}

const curves = {
  linear: Easing.linear,
  'ease-in': Easing.in(Easing.ease),
  'ease-out': Easing.out(Easing.ease),
  'ease-in-out': Easing.inOut(Easing.ease),
}

/** Time in ms between the start of a cross-fade and the end of its progress bar segment. */
const fadeLeadMs = 200

/** Timing of a slideshow: shows each image for `interval`, then fades to the next. */
export class Slideshow {
  readonly opacities: Animated.Value[]
  readonly progress = new Animated.Value(0)
  private readonly show = createState({ index: 0, playing: false })
  private advanceTimer?: ReturnType<typeof setTimeout>
  private fadeTimer?: ReturnType<typeof setTimeout>
  private fading = false

  constructor(
    private readonly count: number,
    private settings: SlideshowSettings,
  ) {
    this.opacities = Array.from({ length: count }, (_, index) => new Animated.Value(index ? 0 : 1))
  }

  get = this.show.get

  subscribe = this.show.subscribe

  /** Changes the settings from the next image on. */
  change(settings: SlideshowSettings) {
    this.settings = settings
  }

  play = () => {
    if (this.show.state.playing) return
    this.show.patch({ playing: true })
    this.startCycle()
  }

  /** Pauses the slideshow. A cross-fade that has begun is completed. */
  pause = () => {
    if (!this.show.state.playing) return
    this.show.patch({ playing: false })
    clearTimeout(this.advanceTimer)
    this.progress.stopAnimation()
  }

  reset = () => {
    this.stop()
    this.opacities.forEach((opacity, index) => opacity.setValue(index ? 0 : 1))
    this.progress.setValue(0)
    this.show.patch({ index: 0 })
    this.settings.events.onImageChange?.(0)
    this.startCycle()
  }

  stop = () => {
    clearTimeout(this.advanceTimer)
    clearTimeout(this.fadeTimer)
    this.fading = false
    this.progress.stopAnimation()
    this.opacities.forEach((opacity) => opacity.stopAnimation())
  }

  private startCycle() {
    const { index, playing } = this.show.state
    if (!playing || this.count < 2) return
    clearTimeout(this.advanceTimer)
    const { interval } = this.settings
    const toValue = (index + 1) / this.count
    Animated.timing(this.progress, {
      toValue,
      duration: interval,
      easing: Easing.inOut(Easing.ease),
      // The native driver can't animate a width.
      useNativeDriver: false,
    }).start(({ finished }) => {
      if (finished && toValue === 1) this.progress.setValue(0)
    })
    this.advanceTimer = setTimeout(() => this.advance(), Math.max(0, interval - fadeLeadMs))
  }

  private advance() {
    // With a short interval the last cross-fade may still run. Its end starts the next cycle.
    if (this.fading) return
    this.fading = true
    const { index } = this.show.state
    const next = (index + 1) % this.count
    const { events, blend } = this.settings
    const blendDuration = blend.blendDuration || 400
    const fadeInDuration = blend.fadeInDuration || 1000
    if (next === 0) events.onPlayComplete?.()
    this.fade(next, blend.blendOpacity || 0.3, blendDuration)
    this.fadeTimer = setTimeout(() => {
      this.fade(index, 0, blend.fadeOutDuration || 800)
      this.fade(next, 1, fadeInDuration)
      this.fadeTimer = setTimeout(() => {
        this.fading = false
        this.show.patch({ index: next })
        this.settings.events.onImageChange?.(next)
        this.startCycle()
      }, fadeInDuration)
    }, blendDuration)
  }

  private fade(index: number, toValue: number, duration: number) {
    Animated.timing(this.opacities[index], {
      toValue,
      duration,
      easing: curves[this.settings.blend.easing || 'ease-in-out'] ?? curves['ease-in-out'],
      useNativeDriver: Platform.OS !== 'web',
    }).start()
  }
}
