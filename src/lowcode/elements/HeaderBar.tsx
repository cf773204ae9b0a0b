/*
 * Draws the page header in one of two ways. Without `config` it is a back button with a translated
 * title; with `config` the design decides on colour, buttons and title. Both start with a strip as
 * high as the status bar, so that the row sits below it, and both use the same `Row`. In the page
 * designer, a designed header also gets a selection border and buttons that report its index to
 * the callbacks.
 */
import { NavigationContext } from '@react-navigation/native'
import { use } from 'react'
import { StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { tpx, transStatusBarHeight } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t, currentLanguage } from '@/i18n/language'
import { saveGetback } from '@/utils/navigation'

import { getLocaleText, useLangJson } from '../langJson'

interface HeaderBarConfig {
  backgroundColor?: string
  /** "static" shows buttons and title. Other values only show the strip behind the status bar. */
  showStyle?: string
  /**
   * Of the three optional pictures only this one reacts to a press; the guide and message pictures
   * are plain images.
   */
  leftBtnBack?: boolean
  leftBtnGuide?: boolean
  title?: string
  titleColor?: string
  /** Half of the font size in design units. */
  titleFontSize?: number
  rightBtnMsg?: boolean
}

export interface HeaderBarProps {
  /** Missing on pages that only have a title. */
  config?: HeaderBarConfig
  /**
   * Used only without `config`; a designed header shows `config.title` instead.
   */
  title?: string
  /** `false` only in the page designer's preview. */
  disabled?: boolean
  /**
   * Draws the selection border, but only together with `disabled` set to `false`.
   */
  current?: boolean
  index?: number
  onSelectElement?: (index: number) => void
  onRemoveElement?: (index: number) => void
}

/**
 * The default title replaces only a missing one. An empty string stays empty, and a header without
 * `config` then consists of the strip alone. The designer's props are collected in `preview` and
 * passed on together.
 */
export function HeaderBar({ config, title = '默认标题', disabled = true, ...preview }: HeaderBarProps) {
  const insets = useSafeAreaInsets()
  const { langJson } = useLangJson()
  const strip = <View style={{ height: transStatusBarHeight(insets.top) }} />
  if (!config) {
    // Only this title is translated here; a designed title reaches the row as it is configured.
    const translatedTitle = getLocaleText(title, langJson, currentLanguage())
    return (
      <View>
        {strip}
        {title ? <Row hasBack title={translatedTitle} titleStyle={styles.pageTitle} /> : null}
      </View>
    )
  }

  const { backgroundColor, titleColor, titleFontSize = 0 } = config
  // A configured 18 becomes 36 design units. Zero, negative or missing sizes give 32, the same as
  // a configured 16.
  const fontSize = tpx(titleFontSize > 0 ? 2 * titleFontSize : 32)
  return (
    <View
      style={[
        { backgroundColor: backgroundColor || '#fff' },
        !disabled && preview.current && styles.selected,
      ]}
    >
      {strip}
      {config.showStyle === 'static' ? (
        <Row
          hasBack={config.leftBtnBack}
          hasGuide={config.leftBtnGuide}
          hasMessages={config.rightBtnMsg}
          title={config.title}
          titleStyle={{ fontSize, ...(titleColor && { color: titleColor }) }}
        />
      ) : null}
      {disabled ? null : <PreviewTools {...preview} />}
    </View>
  )
}

interface RowProps {
  hasBack?: boolean
  hasGuide?: boolean
  hasMessages?: boolean
  title?: string
  titleStyle: object
}

/**
 * Both sides have the same fixed width whether or not they hold pictures, which keeps the title
 * centred when only one side is filled. In design units the parts take 75 + 200 + 75 = 350.
 */
function Row({ hasBack, hasGuide, hasMessages, title, titleStyle }: RowProps) {
  // Reads the context directly because `useNavigation` throws outside a navigator, whereas this
  // gives `undefined` and lets the header render there too.
  const navigation = use(NavigationContext)
  return (
    <View style={styles.row}>
      <View style={styles.side}>
        {hasBack ? (
          <Press label={$t('actions.back')} onPress={() => saveGetback(navigation)} style={styles.back}>
            <Picture source={loadImage('back')} fit="contain" tint="#000" style={styles.backIcon} />
          </Press>
        ) : null}
        {hasGuide ? <Picture source={loadImage('guide')} fit="contain" style={styles.guide} /> : null}
      </View>
      <Txt role="heading" numberOfLines={1} style={[styles.title, titleStyle]}>
        {title}
      </Txt>
      <View style={[styles.side, styles.right]}>
        {hasMessages ? <Picture source={loadImage('msg')} fit="contain" style={styles.messages} /> : null}
      </View>
    </View>
  )
}

/**
 * Without an `index` the callbacks receive -1. Both callbacks are optional, and a press does
 * nothing if its callback is missing.
 */
function PreviewTools({ index = -1, onSelectElement, onRemoveElement }: Partial<HeaderBarProps>) {
  return (
    <View style={styles.tools}>
      <Press label="Edit" onPress={() => onSelectElement?.(index)}>
        <Picture source={loadImage('edit')} fit="contain" tint="#fff" style={styles.tool} />
      </Press>
      <Press label="Delete" onPress={() => onRemoveElement?.(index)}>
        <Picture source={loadImage('delete')} fit="contain" tint="#fff" style={styles.tool} />
      </Press>
    </View>
  )
}

/**
 * `tools` is positioned absolutely and rendered last, so the designer's buttons lie over the
 * header without changing its height. `title` has a fixed width, so longer text is cut to one line
 * instead of pushing the sides away.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'space-between', alignItems: 'center', height: tpx(40) },
  side: { flexDirection: 'row', alignItems: 'center', width: tpx(75) },
  right: { justifyContent: 'flex-end' },
  back: { height: tpx(40), paddingHorizontal: tpx(10), justifyContent: 'center' },
  backIcon: { width: tpx(22), height: tpx(22) },
  guide: { width: tpx(55), height: tpx(26) },
  messages: { width: tpx(67), height: tpx(26) },
  title: { width: tpx(200), textAlign: 'center' },
  pageTitle: { fontSize: tpx(16), fontWeight: '700', color: '#000' },
  selected: { borderWidth: 2, borderColor: '#1890ff' },
  tools: {
    position: 'absolute',
    top: 0,
    right: 0,
    flexDirection: 'row',
    gap: tpx(8),
    padding: tpx(4),
    backgroundColor: 'rgba(24, 144, 255, 0.6)',
  },
  tool: { width: tpx(18), height: tpx(18) },
})
