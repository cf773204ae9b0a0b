/*
 * Runs the goods search by words or by photo and switches between a start view and the results.
 * `shown` selects the view, while `useGoodsResults` supplies the list and its filters, so starting
 * a search or leaving the results has to update both: set `shown`, then call `find`. The field's
 * text is separate state that becomes a query on submit, on picking a word, or when sorting or
 * filtering changes.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { Keyboard, ScrollView, StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { localStorage } from '@/base/storage'
import { constKeys } from '@/base/storageKeys'
import { SearchHistory } from '@/components/goods/SearchHistory'
import { useSearchHistory } from '@/components/goods/useSearchHistory'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import type { ScreenProps } from '@/components/screenMap'
import { ShareCard } from '@/components/share/ShareCard'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { pickImageAllPlatform, type PickedImage } from '@/components/upload/pickImage'
import { $t } from '@/i18n/language'
import { getTransfersTextByKey } from '@/services/translation'
import { useAppDispatch, useAppSelector } from '@/store/hooks'
import { fetchUserLikes } from '@/store/userLike'
import { showAlert } from '@/utils/messages'
import { saveGetback } from '@/utils/navigation'

import { GoodsResultList } from './GoodsResultList'
import type { SearchFilters } from './goodsSearch'
import { PriceFilterPanel } from './PriceFilterPanel'
import { ResultBar } from './ResultBar'
import { HeadIcon, SearchHead } from './SearchHead'
import { useGoodsResults } from './useGoodsResults'

/** Content of the screen: the start view, or the search results for words or for a photo. */
type Shown = { by: 'start' | 'words' } | { by: 'photo'; uri: string }

/** Resolves to `null` if the member cancels, which needs no error message. */
const pickPhoto = () =>
  pickImageAllPlatform().catch((reason) => {
    // Each rejection ends here as `null`, which `searchByPhoto` ignores, so callers need no error
    // handling of their own.
    console.warn('No photo was selected:', String(reason))
    return null
  })

/** Searches goods by words or by photo. */
export default function SearchPage({ navigation, route }: ScreenProps<'SearchPage'>) {
  // `searchText` only fills the field. The page still opens on the start view, and the search runs
  // when the member submits. Later changes of the parameter don't reach `text`, because `useState`
  // reads its argument on the first render only.
  const { searchText = '', searchImage } = route.params ?? {}
  const [text, setText] = useState(searchText)
  const [shown, setShown] = useState<Shown>({ by: 'start' })
  const { list, filters, find } = useGoodsResults()
  const history = useSearchHistory(constKeys.SEARCH_HISTORY_KEY)
  const likes = useLikes()
  const filter = useRef<PopupHandle>(null)
  const more = useRef<PopupHandle>(null)

  // Takes the words as an argument because `setText` changes `text` only in the next render, and a
  // picked word isn't in the field yet. It doesn't touch the history; `submit` does that for typed
  // words.
  function search(words: string) {
    Keyboard.dismiss()
    setText(words)
    setShown({ by: 'words' })
    find({ keyword: words })
  }
  // Trimming is only for the check: blank input shows the alert and leaves view and history alone,
  // while other input is stored and searched as typed.
  const submit = () => {
    if (!text.trim()) return showAlert($t('common.tip'), $t('goods.pleaseInputSearchKeyword'))
    history.add(text)
    search(text)
  }
  // A cancelled selection or a photo without `base64` leaves the current view as it is.
  // `previewUri` is for display above the results, `base64` is what gets searched.
  function searchByPhoto(photo: PickedImage | null) {
    if (!photo?.base64) return
    setShown({ by: 'photo', uri: photo.previewUri })
    find({ photo: photo.base64 })
  }
  // The keyword comes from the field, not from the last search: with results for "bag" and the
  // field edited to "red bag", a new sort order searches for "red bag". `shown` keeps just the
  // photo's URI, so outside a word search there is no query to repeat and `undefined` is passed.
  const change = (changes: Partial<SearchFilters>) =>
    find(shown.by === 'words' ? { keyword: text } : undefined, changes)

  // Works in two stages: from results it returns to an empty start view and calls `find` without
  // keyword or photo; from the start view it leaves the screen.
  function goBack() {
    if (shown.by === 'start') return saveGetback(navigation)
    setShown({ by: 'start' })
    setText('')
    find({})
  }

  // `searchByPhoto` is a new function in each render. As an effect event it stays out of the
  // dependencies, so a render doesn't open the photo selection again.
  const searchPicked = useEffectEvent(searchByPhoto)
  // Accepts the text 'true' as well as the boolean. A plain truthiness check would also accept the
  // text 'false'.
  const isPhotoWanted = searchImage === true || searchImage === 'true'
  useEffect(() => {
    if (isPhotoWanted) void pickPhoto().then((photo) => searchPicked(photo))
  }, [isPhotoWanted])

  // On the start view, `keyboardShouldPersistTaps` lets the first tap on a word select it while
  // the keyboard is open, instead of just closing the keyboard.
  const isStart = shown.by === 'start'
  // `isFiltered` turns true once a price is confirmed, such as '10' and ''. Confirming two empty
  // prices keeps its earlier value, and `onClear` resets it.
  return (
    <View style={styles.screen}>
      <SearchHead
        text={text}
        onText={setText}
        onSubmit={submit}
        onBack={goBack}
        placeholder={isStart ? (likes.words[0] ?? $t('goods.hotProducts')) : undefined}
        autoFocus={!isPhotoWanted}
        inField={
          <HeadIcon
            icon="cameraLine"
            label={$t('goods.searchByPhoto')}
            onPress={() => void pickPhoto().then(searchByPhoto)}
          />
        }
      >
        {isStart ? (
          <Press small onPress={submit}>
            <Txt style={styles.button}>{$t('goods.search')}</Txt>
          </Press>
        ) : (
          <HeadIcon icon="more" label={$t('goods.more')} onPress={() => more.current?.open()} />
        )}
      </SearchHead>
      {isStart ? (
        <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.start}>
          <SearchHistory history={history} onPick={search} />
          {likes.loading || likes.words.length ? <Suggestions likes={likes} onPick={search} /> : null}
        </ScrollView>
      ) : (
        <>
          {shown.by === 'words' ? (
            <ResultBar
              filters={filters}
              onSort={(sort) => change({ sort })}
              onFilter={() => filter.current?.open()}
            />
          ) : null}
          <GoodsResultList
            list={list}
            isWhole={shown.by === 'photo'}
            header={
              shown.by === 'photo' ? (
                <View style={styles.photoRow}>
                  <Picture source={shown.uri} style={styles.photo} />
                  <Txt style={type.body}>{$t('goods.searchByImage')}</Txt>
                </View>
              ) : undefined
            }
          />
        </>
      )}
      <PriceFilterPanel
        ref={filter}
        initialMinPrice={filters.minPrice}
        initialMaxPrice={filters.maxPrice}
        onConfirm={(minPrice, maxPrice) =>
          change({ minPrice, maxPrice, isFiltered: filters.isFiltered || Boolean(minPrice || maxPrice) })
        }
        onClear={() => change({ minPrice: '', maxPrice: '', isFiltered: false })}
      />
      <ShareCard ref={more} hideShare title="" />
    </View>
  )
}

/** The member's interests, suggested as search words. */
function useLikes() {
  const { userLikeInfo, loading } = useAppSelector((state) => state.userLike)
  const dispatch = useAppDispatch()
  useEffect(() => {
    // Without a stored code no request is made, and the words come from what the store already
    // holds.
    const memberCode = localStorage.getItem('ucode')
    if (memberCode) void dispatch(fetchUserLikes(memberCode))
  }, [dispatch])
  // Splitting '' gives one empty name, so the filter is what makes missing likes an empty list and
  // hides the section. 'shoes, ,bags' becomes 'shoes' and 'bags'.
  const names = (userLikeInfo?.likeTypes ?? '').split(',').map((name) => name.trim())
  return { loading, words: names.filter(Boolean) }
}

interface SuggestionsProps {
  likes: ReturnType<typeof useLikes>
  onPick: (text: string) => void
}

/**
 * Shows the translated word but passes on the original, so the original is what lands in the field
 * and in the search. Keys use the index because a word may occur twice.
 */
const Suggestions = ({ likes: { loading, words }, onPick }: SuggestionsProps) => (
  <View style={styles.section}>
    <Txt role="heading" style={type.subtitle}>
      {$t('goods.guessYouWantSearch')}
    </Txt>
    {loading ? (
      <Txt style={styles.faint}>{$t('goods.loading')}</Txt>
    ) : (
      <View style={styles.words}>
        {words.map((word, index) => (
          <Press key={`user_like_${index}`} onPress={() => onPick(word)} style={styles.word}>
            <Txt numberOfLines={1} style={type.body}>
              {getTransfersTextByKey(word)}
            </Txt>
          </Press>
        ))}
      </View>
    )}
  </View>
)

/**
 * `word` makes its column gap with right padding inside the 50% width. A `gap` on the row would
 * push two halves past 100% and wrap them into one column.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  button: { ...type.strong, color: colors.accent },
  start: { gap: space.xl, padding: space.l },
  section: { gap: space.m },
  faint: { ...type.body, color: colors.textFaint },
  words: { flexDirection: 'row', flexWrap: 'wrap' },
  word: { width: '50%', paddingVertical: space.s, paddingRight: space.m },
  photoRow: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingBottom: space.m,
    paddingHorizontal: space.m,
  },
  photo: { width: tpx(32), height: tpx(32), borderRadius: radius.s },
})
