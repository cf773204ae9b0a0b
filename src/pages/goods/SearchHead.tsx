/*
 * Draws the top bar for searching goods: a background picture, a back button, the text field and
 * two slots for the caller's own elements. It keeps no state. Each edit goes out through `onText`
 * and shows up once the caller passes it back as `text`, and `onSubmit` is declared without
 * arguments, so the caller searches with its own copy.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { tpx, transStatusBarHeight } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, radius, space } from '@/components/style'
import { TxtInput } from '@/components/TxtInput'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'

interface SearchHeadProps {
  text: string
  onText: (text: string) => void
  onSubmit: () => void
  onBack: () => void
  /**
   * Also serves as the field's label; without it the label falls back to the translated
   * `goods.search`.
   */
  placeholder?: string
  autoFocus?: boolean
  /** Elements at the end of the search field. */
  inField?: ReactNode
  /** Elements next to the search field. */
  children?: ReactNode
}

/** Header of screens that search for goods. */
export function SearchHead({
  text,
  onText,
  onSubmit,
  onBack,
  placeholder,
  autoFocus,
  inField,
  children,
}: SearchHeadProps) {
  // The inset becomes padding of the outer view, not a margin, so the absolutely positioned
  // background still covers the strip behind the status bar while the row starts below it.
  const { top } = useSafeAreaInsets()
  return (
    <View style={{ paddingTop: transStatusBarHeight(top) }}>
      <Picture source={loadImage('searchBg')} style={styles.background} />
      <View style={styles.row}>
        <HeadIcon icon="back" label={$t('actions.back')} onPress={onBack} />
        <View style={styles.box}>
          <TxtInput
            value={text}
            onChangeText={onText}
            onSubmitEditing={onSubmit}
            returnKeyType="search"
            placeholder={placeholder}
            label={placeholder ?? $t('goods.search')}
            autoFocus={autoFocus}
            style={styles.field}
          />
          {inField}
        </View>
        {children}
      </View>
    </View>
  )
}

interface HeadIconProps {
  /**
   * The name goes straight to `loadImage`, so a new icon needs an image under that name.
   */
  icon: 'back' | 'more' | 'cameraLine' | 'listShow' | 'bigImageShow' | 'search' | 'close'
  label: string
  onPress: () => void
}

export const HeadIcon = ({ icon, label, onPress }: HeadIconProps) => (
  <Press small label={label} onPress={onPress}>
    <Picture source={loadImage(icon)} fit="contain" style={styles.icon} />
  </Press>
)

/**
 * `minWidth: 0` lets the field shrink below its natural width, which keeps `inField` inside the
 * box on narrow windows.
 */
const styles = StyleSheet.create({
  background: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingVertical: space.s,
    paddingHorizontal: space.m,
  },
  box: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    height: tpx(36),
    paddingHorizontal: space.m,
    borderRadius: radius.pill,
    backgroundColor: colors.surface,
  },
  field: { flex: 1, minWidth: 0, height: '100%' },
  icon: { width: tpx(22), height: tpx(22) },
})
