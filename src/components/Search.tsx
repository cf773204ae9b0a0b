/*
 * Search box that keeps its own text and reports it through callbacks. Typing updates the text and
 * calls `onInput`, submitting passes the current text to `onConfirm`, and the clear button empties
 * the field and calls `onClear`. Sizes passed as props are design sizes that `tpx` scales during
 * rendering, so callers must not scale them first.
 */
import { useState, type ReactNode } from 'react'
import {
  StyleSheet,
  View,
  type StyleProp,
  type TextInputProps,
  type TextStyle,
  type ViewStyle,
} from 'react-native'

import { tpx } from '@/base/scale'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'

import { Picture } from './Picture'
import { Press } from './Press'
import { TxtInput } from './TxtInput'

export interface SearchProps extends Pick<
  TextInputProps,
  'maxLength' | 'autoFocus' | 'returnKeyType' | 'keyboardType'
> {
  placeholder?: string
  width?: number
  /**
   * Missing or 0 gives 38.
   */
  height?: number
  borderRadius?: number
  borderColor?: string
  backgroundColor?: string
  /**
   * Sizes the search icon only. The clear icon has a fixed size, which `clearIconStyle` can
   * override.
   */
  iconSize?: number
  iconInputPadding?: number
  /** Makes the background paler. The field stays editable. */
  gray?: boolean
  disabled?: boolean
  /** Replaces the search icon. */
  leftSlot?: ReactNode
  rightSlot?: ReactNode
  onInput?: (text: string) => void
  onConfirm?: (text: string) => void
  /** Called when the clear button is pressed, instead of `onInput` and `onConfirm`. */
  onClear?: () => void
  containerStyle?: StyleProp<ViewStyle>
  inputContainerStyle?: StyleProp<ViewStyle>
  textInputStyle?: StyleProp<TextStyle>
  clearIconStyle?: StyleProp<ViewStyle>
  /**
   * Has no effect together with `leftSlot`, since it styles the icon that the slot replaces.
   */
  searchIconStyle?: StyleProp<ViewStyle>
  /** Has no effect, but older page designs set it. */
  adjustPosition?: boolean
}

export function Search({
  placeholder = '输入商品名、包裹运单、备注关键词搜索',
  width = 355,
  height,
  borderRadius = 12,
  borderColor = '#fc6f34',
  backgroundColor = '#ffffff',
  iconSize = 20,
  iconInputPadding = 10,
  gray = false,
  disabled = false,
  maxLength,
  autoFocus = false,
  returnKeyType = 'search',
  keyboardType = 'default',
  leftSlot,
  rightSlot,
  onInput,
  onConfirm,
  onClear,
  containerStyle,
  inputContainerStyle,
  textInputStyle,
  clearIconStyle,
  searchIconStyle,
}: SearchProps) {
  // No prop sets the text: it starts empty, and a parent can't change it later without remounting
  // the component.
  const [text, setText] = useState('')
  const type = (next: string) => {
    setText(next)
    onInput?.(next)
  }
  const clear = () => {
    setText('')
    onClear?.()
  }
  // Used on both sides of the thin line before the field: as the margin outside it and as the
  // padding inside it. The default of 10 therefore puts `tpx(20)` between icon and text.
  const gap = tpx(iconInputPadding)
  // `containerStyle` comes after the computed sizes and colours, so it overrides them. A
  // `leftSlot` of null still shows the search icon, while `false` leaves the place empty.
  return (
    <View
      style={[
        styles.box,
        {
          width: tpx(width),
          height: tpx(height || 38),
          borderRadius: tpx(borderRadius),
          borderColor,
          backgroundColor,
        },
        gray && styles.gray,
        containerStyle,
      ]}
    >
      {leftSlot ?? (
        <Picture
          source={loadImage('search')}
          fit="contain"
          style={[{ width: tpx(iconSize), height: tpx(iconSize) }, searchIconStyle]}
        />
      )}
      <View style={[styles.inputArea, { marginLeft: gap, paddingLeft: gap }, inputContainerStyle]}>
        <TxtInput
          value={text}
          onChangeText={type}
          onSubmitEditing={() => onConfirm?.(text)}
          placeholder={placeholder}
          placeholderTextColor="#a5a5a5"
          editable={!disabled}
          maxLength={maxLength}
          autoFocus={autoFocus}
          returnKeyType={returnKeyType}
          keyboardType={keyboardType}
          style={[styles.input, textInputStyle]}
        />
      </View>
      {text ? (
        <Press small label={$t('actions.empty')} onPress={clear} style={styles.clear}>
          <Picture
            source={loadImage('close')}
            tint="#333"
            fit="contain"
            style={[styles.clearIcon, clearIconStyle]}
          />
        </Press>
      ) : null}
      {rightSlot}
    </View>
  )
}

/**
 * Evaluated once, when the module loads, unlike the `tpx` calls in the component.
 */
const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: tpx(10),
    borderWidth: 2,
    zIndex: 1,
  },
  gray: { opacity: 0.7 },
  inputArea: { flex: 1, alignSelf: 'stretch', borderLeftWidth: 0.5, borderLeftColor: '#ededed' },
  input: {
    flex: 1,
    fontSize: tpx(14),
    lineHeight: tpx(16),
    color: '#a5a5a5',
  },
  clear: { padding: tpx(5) },
  clearIcon: { width: tpx(20), height: tpx(20) },
})
