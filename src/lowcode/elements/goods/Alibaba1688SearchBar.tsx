/*
 * Search bar that takes either a keyword or a photo and hands it to its caller, without searching
 * itself. The typed text lives in local state and is checked when it is submitted. Picking a photo
 * locks its button until the picker has finished or failed.
 */
import { useRef, useState } from 'react'
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native'

import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { Spinner } from '@/components/Spinner'
import { colors, radius, space } from '@/components/style'
import { Txt } from '@/components/Txt'
import { TxtInput } from '@/components/TxtInput'
import { pickImageAllPlatform } from '@/components/upload/pickImage'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { showAlert } from '@/utils/messages'

export interface Alibaba1688SearchBarProps {
  placeholder?: string
  /**
   * Gets the trimmed keyword, which is never empty.
   */
  onTextSearch?: (keyword: string) => void
  /**
   * Called only if the picked photo has base64 data.
   */
  onImageSearch?: (base64: string, previewUri: string) => void
  containerStyle?: StyleProp<ViewStyle>
}

export function Alibaba1688SearchBar({
  placeholder,
  onTextSearch,
  onImageSearch,
  containerStyle,
}: Alibaba1688SearchBarProps) {
  const [text, setText] = useState('')
  const [disabled, setDisabled] = useState(false)
  // A ref changes at once, whereas `disabled` only takes effect with the next render. The ref
  // blocks repeated taps and the state draws the spinner.
  const picking = useRef(false)

  // Shared by the keyboard's search key and the button. Text made only of spaces counts as empty
  // and shows the alert.
  const handleTextSearch = () => {
    const keyword = text.trim()
    if (keyword) onTextSearch?.(keyword)
    else showAlert($t('common.tip'), '请输入搜索关键词')
  }

  async function handleImageSearch() {
    // A second tap may come before the button is re-rendered as disabled.
    if (picking.current) return
    picking.current = true
    setDisabled(true)
    try {
      const photo = await pickImageAllPlatform()
      // If the picker returns no photo, or one without base64 data, nothing is reported. An error
      // thrown directly by `onImageSearch` is caught below and shows the same alert as a failed
      // picker.
      if (photo?.base64) onImageSearch?.(photo.base64, photo.previewUri)
    } catch (error) {
      console.warn('选择图片失败:', String(error))
      showAlert($t('common.tip'), $t('native.gallery.failed'))
    }
    // Reached after success and failure alike, because the catch block doesn't rethrow. Without
    // this reset the button would stay locked.
    picking.current = false
    setDisabled(false)
  }

  // The spinner has the same size as the scan icon it replaces, so the row doesn't shift during
  // picking. An empty `placeholder` falls back to the default text.
  return (
    <View style={[styles.row, containerStyle]}>
      <View style={styles.box}>
        <Picture source={loadImage('search')} fit="contain" style={styles.icon} />
        <TxtInput
          value={text}
          onChangeText={setText}
          onSubmitEditing={handleTextSearch}
          returnKeyType="search"
          placeholder={placeholder || $t('placeholder.searchGoods')}
          placeholderTextColor="#999"
          style={styles.input}
        />
        <Press small label={$t('goods.searchByPhoto')} disabled={disabled} onPress={handleImageSearch}>
          {disabled ? (
            <Spinner color={accent} style={styles.icon} />
          ) : (
            <Picture source={loadImage('scan')} tint={colors.text} fit="contain" style={styles.icon} />
          )}
        </Press>
        <Press onPress={handleTextSearch} style={styles.button}>
          <Txt style={styles.buttonText}>{$t('searchHeader.button', { defaultValue: '搜尋' })}</Txt>
        </Press>
      </View>
    </View>
  )
}

/**
 * Must stay above the styles, which read it as soon as the module runs. The component reads it
 * only when it renders.
 */
const accent = '#FF6600'
const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  box: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    height: tpx(36),
    paddingLeft: space.m,
    paddingRight: tpx(3),
    borderWidth: 1,
    borderColor: 'rgb(238, 238, 238)',
    borderRadius: radius.pill,
    backgroundColor: '#fff',
  },
  icon: { width: tpx(20), height: tpx(20) },
  input: { flex: 1, minWidth: 0, height: '100%', fontSize: tpx(13) },
  button: {
    height: tpx(28),
    paddingHorizontal: space.l,
    justifyContent: 'center',
    borderRadius: radius.pill,
    backgroundColor: accent,
  },
  buttonText: { fontSize: tpx(13), color: '#fff' },
})
