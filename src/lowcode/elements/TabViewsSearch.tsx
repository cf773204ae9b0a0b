/*
 * Shows a search bar in which the member's interests slide past as suggested keywords. The words
 * are read from the store once, then a timer moves an animated offset and a word index in step.
 * The visible word is translated, but a press on it sends the untranslated word to the search
 * page. The camera and search handlers can replace the default navigation of their buttons, while
 * a press on the sliding word runs its handlers and navigates as well.
 */
import { useEffect, useState } from 'react'
import { Animated, Platform, StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { radius, space } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useTranslations } from '@/components/useTranslations'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { getStore } from '@/store/store'
import { navigationService } from '@/utils/navigationService'

export interface TabViewsSearchProps {
  onChangeText?: () => void
  /**
   * Called in addition to the navigation when the sliding word is pressed, but instead of
   * `searchWord` when the button is pressed. With this handler set, the button leaves navigation
   * to the caller and doesn't call `onChangeText`.
   */
  onSearch?: () => void
  onCamera?: () => void
}

const accent = '#FF5000'
/**
 * Height of the clipped field, line height of the word and distance of the slide. They must stay
 * equal, so that a shift by this amount moves the word just out of sight.
 */
const lineHeight = tpx(25)

/** Suggested keywords: the member's interests. */
function readHotWords(): string[] {
  // A comma-separated list. Blank parts are dropped: "shoes,,bags" gives two words.
  const likes = getStore().userLike.userLikeInfo?.likeTypes
  if (!likes) return [$t('text.salesHotGoods')]
  const words = likes.split(',').filter((word) => word.trim())
  // A value such as "," has no usable word. The fallback keeps the list from being empty, which
  // the modulo and `words[index]` in `useHotWord` rely on.
  return words.length ? words : ['热销商品']
}

/** The current keyword and its vertical offset, as the keywords slide through the search field. */
function useHotWord() {
  // Read on the first render only, so later changes of the interests show after a remount. The
  // array keeps its identity, so the effect below doesn't restart its timer on each render.
  const [words] = useState(readHotWords)
  const [index, setIndex] = useState(0)
  const [offset] = useState(() => new Animated.Value(0))

  useEffect(() => {
    const slideTo = (toValue: number, duration: number) =>
      Animated.timing(offset, { toValue, duration, useNativeDriver: Platform.OS !== 'web' })
    const timer = setInterval(() => {
      // The word leaves upwards in 500 ms and the next one enters in 300 ms. Both fit into the
      // 4000 ms between ticks, so two slides don't overlap.
      slideTo(-lineHeight, 500).start(({ finished }) => {
        // Stopping the animation on unmount also calls this callback, with `finished` false. Going
        // on would start another slide after the cleanup.
        if (!finished) return
        // Wraps around: with three words the index runs 0, 1, 2, 0.
        setIndex((shown) => (shown + 1) % words.length)
        // Jumps below the field while the word is out of sight, so that the next one also moves
        // upwards as it enters.
        offset.setValue(lineHeight)
        slideTo(0, 300).start()
      })
    }, 4000)
    return () => {
      clearInterval(timer)
      offset.stopAnimation()
    }
  }, [offset, words])

  return { words, word: words[index], offset }
}

/** Search bar that suggests the member's interests one after another. */
export function TabViewsSearch({ onChangeText, onSearch, onCamera }: TabViewsSearchProps) {
  const { words, word, offset } = useHotWord()
  const translate = useTranslations(words, 0)
  const searchByPhoto = () => navigationService.navigate('SearchPage', { searchImage: true })
  const searchWord = () => {
    onChangeText?.()
    onSearch?.()
    navigationService.navigate('SearchPage', { searchText: word })
  }
  return (
    <View style={styles.bar}>
      <Press label={$t('goods.searchByPhoto')} onPress={searchByPhoto} style={styles.scan}>
        <Picture source={loadImage('scan')} fit="contain" tint={accent} style={styles.icon} />
      </Press>
      <Press still onPress={searchWord} style={styles.window}>
        <Animated.View style={{ transform: [{ translateY: offset }] }}>
          <Txt numberOfLines={1} style={styles.word}>
            {translate(word)}
          </Txt>
        </Animated.View>
      </Press>
      <Press label={$t('goods.searchByPhoto')} onPress={onCamera ?? searchByPhoto} style={styles.lens}>
        <Picture source={loadImage('search')} fit="contain" style={styles.icon} />
      </Press>
      <Press onPress={onSearch ?? searchWord} style={styles.button}>
        <Txt style={styles.buttonText}>{$t('searchHeader.button')}</Txt>
      </Press>
    </View>
  )
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    height: tpx(35),
    borderWidth: 1,
    borderColor: accent,
    borderRadius: radius.pill,
    backgroundColor: '#fff',
  },
  scan: { paddingHorizontal: space.m, borderRightWidth: 1, borderRightColor: '#eee' },
  icon: { width: tpx(18), height: tpx(18) },
  window: { flex: 1, height: lineHeight, marginHorizontal: space.s, overflow: 'hidden' },
  word: { lineHeight, fontSize: tpx(14), color: '#666' },
  lens: { paddingHorizontal: space.s },
  button: {
    height: tpx(29),
    marginRight: tpx(2),
    paddingHorizontal: space.l,
    justifyContent: 'center',
    borderRadius: radius.pill,
    backgroundColor: accent,
  },
  buttonText: { color: '#fff', fontSize: tpx(14) },
})
