/*
 * Reads an item from a pasted link through an invisible web view and hands it to the surrounding
 * form. `start` finds the link, mounts the web view by setting `recognition` and starts a timer.
 * The injected script's messages arrive in `onMessage`, which parses the item, closes the web view
 * and calls `onGoodsDataExtracted`. Success, error, load failure and timeout all end in
 * `showResult`.
 */
import { useEffect, useRef, useState } from 'react'
import { Keyboard, StyleSheet, View } from 'react-native'

import { extractLink } from '@/base/links'
import { tpx } from '@/base/scale'
import { PrimaryButton } from '@/components/PrimaryButton'
import { Press } from '@/components/Press'
import { previewImages } from '@/components/preview/previewImages'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { TxtInput } from '@/components/TxtInput'
import { textOf, type WebViewMessage } from '@/components/webview/webViewMessage'
import { ProgressLine } from '@/components/webview/ProgressLine'
import { marketplaces, shortLinkDomains, taobaoDomains } from '@/config/site'
import { $t } from '@/i18n/language'
import { showAlert, showToast } from '@/utils/messages'
import { isH5ToDownloadApp } from '@/utils/navigation'

import type { GoodsInput } from '../form/requestForm'
import { parseGoofishGoods } from './goofishRules'
import { OffscreenPage } from './OffscreenPage'
import { recognitionTimeoutMs, type Recognition } from './itemRequest'
import { goofishImport } from './scripts/goofishItem'

/**
 * Passed to the web view as they are. `start` also accepts short links, so it adds their domains
 * when it searches the text.
 */
const domains = [...marketplaces.goofish.domains, ...taobaoDomains]
/**
 * In characters. The reason comes from the page and could be too long for a toast.
 */
const maxErrorLength = 80

/** Loads the item behind a pasted link and fills the form with it. */
export function XfishGoodsImport({
  onGoodsDataExtracted,
}: {
  onGoodsDataExtracted?: (goods: GoodsInput) => void
}) {
  const [text, setText] = useState('')
  // The web view exists only while this is set.
  const [recognition, setRecognition] = useState<Recognition>()
  // `undefined` means that nothing is loading, whereas 0 means that loading has just begun.
  const [progress, setProgress] = useState<number>()
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  // Reads the ref at unmount, so it stops the latest timer and not the one from the first render.
  useEffect(() => () => clearTimeout(timer.current), [])

  // Leaves the web view alone. After an error or a load failure it stays open, so an item that
  // arrives late can still fill the form.
  const showResult = (text: string, values?: { error: string }) => {
    clearTimeout(timer.current)
    setProgress(undefined)
    showToast($t(text, values))
  }
  const start = () => {
    Keyboard.dismiss()
    const link = extractLink(text, [...domains, ...shortLinkDomains])
    if (!link) {
      return showAlert($t('xfishGoodsImport.alert.title'), $t('xfishGoodsImport.errors.invalidLink'))
    }
    // Counts up while a web view is open, so that the new key replaces it even for the same link.
    // After a success or timeout the count restarts at 1, which is fine because the old web view
    // is gone.
    setRecognition((last) => ({ number: (last?.number ?? 0) + 1, link }))
    // Has to be set before loading reports progress, since `onProgress` ignores shares while the
    // value is `undefined`.
    setProgress(0)
    // Otherwise the timer of an earlier start would close the new web view too soon.
    clearTimeout(timer.current)
    timer.current = setTimeout(() => {
      // Unlike after a load failure, the page is closed here, so the item can't arrive after the
      // message.
      setRecognition(undefined)
      showResult('xfishGoodsImport.errors.parseFailed')
    }, recognitionTimeoutMs)
  }
  const onMessage = ({ type: kind, data, error }: WebViewMessage) => {
    if (kind === 'xfishError') {
      const reason = textOf(error).slice(0, maxErrorLength)
      return showResult('xfishGoodsImport.errors.parseFailedWithError', { error: reason })
    }
    if (kind !== 'xfishGoodsData' || !recognition) return
    // Uses the link that was loaded, since the member may have edited the text field in the
    // meantime.
    const goods = parseGoofishGoods(data, recognition.link)
    if (!goods) return showResult('xfishGoodsImport.errors.parseFailed')
    // Closes the web view, so that it can't overwrite the member's changes.
    setRecognition(undefined)
    onGoodsDataExtracted?.(goods)
    // Also stops the timer, which would otherwise report a failure after this success.
    showResult('xfishGoodsImport.success.crawlSuccess')
  }
  return (
    <View style={styles.box}>
      <ProgressLine share={progress} />
      <Txt style={type.strong}>{$t('xfishGoodsImport.inputLabel')}</Txt>
      <TxtInput
        multiline
        value={text}
        onChangeText={setText}
        placeholder={$t('xfishGoodsImport.inputPlaceholder')}
        autoCapitalize="none"
        autoCorrect={false}
        style={styles.field}
      />
      <PrimaryButton
        text={$t('xfishGoodsImport.startCrawl')}
        disabled={!text.trim()}
        // Native only: browsers block access to other sites.
        onPress={() => isH5ToDownloadApp(start)}
      />
      <Press small onPress={() => previewImages([marketplaces.goofish.linkGuide], 0)} style={styles.help}>
        <Txt style={styles.helpText}>{$t('xfishGoodsImport.howToGetLink')}</Txt>
      </Press>
      {recognition ? (
        <OffscreenPage
          key={recognition.number}
          url={recognition.link}
          domains={domains}
          script={goofishImport}
          // Keeps the progress bar visible until the item has loaded or failed.
          onProgress={(share) => setProgress((last) => (last === undefined ? last : (share ?? last)))}
          onMessage={onMessage}
          onFail={() => showResult('common.loadError')}
        />
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  box: { gap: space.m, paddingVertical: space.m },
  field: {
    ...type.body,
    minHeight: tpx(80),
    maxHeight: tpx(120),
    padding: space.m,
    textAlignVertical: 'top',
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
  help: { alignSelf: 'center' },
  helpText: { ...type.body, color: colors.accent, textDecorationLine: 'underline' },
})
