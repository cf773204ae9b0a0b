/*
 * Draws an item's options as radio groups and lets the member switch groups with pictures between
 * a list and large tiles. The selection belongs to the parent: a press reports the property and
 * value through `onSelect`, and the result comes back as `choice`. Groups and availability are
 * derived from `skus` in each render, so they follow the props without local copies. Only the
 * display mode is local state, and the latest one is also stored for the next time the options
 * open.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { constKeys } from '@/base/storageKeys'
import { localStorage } from '@/base/storage'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { navigateToPreviewImages } from '@/components/preview/previewImages'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import type { TbGlobalItemDetail, TbGlobalSku } from '@/services/mallApi/types'

import { isOptionAvailable, optionGroups, picturesOf, type Choice, type Option } from './skuChoice'

interface SkuOptionsProps {
  info: TbGlobalItemDetail
  skus: TbGlobalSku[]
  /**
   * Looked up by `propId`; the entry is the selected `valueId`.
   */
  choice: Choice
  onSelect: (propId: string, valueId: string) => void
}

type Mode = 'list' | 'bigImage'

/**
 * A missing or unknown stored value counts as 'list'.
 */
const storedMode = (): Mode =>
  localStorage.getItem(constKeys.sku_display_mode) === 'bigImage' ? 'bigImage' : 'list'

/** The option groups of an item, such as colour and size. Options without a SKU in stock are disabled. */
export function SkuOptions({ info, skus, choice, onSelect }: SkuOptionsProps) {
  // Read once per mount. Toggling one group writes to storage, but groups that weren't toggled
  // keep this mode until the component mounts again.
  const [initialMode] = useState(storedMode)
  // Contains only groups toggled since mounting; the others fall back to `initialMode`.
  const [modes, setModes] = useState<Record<string, Mode | undefined>>({})

  return optionGroups(skus, picturesOf(info)).map(({ propId, propName, options, hasPictures }) => {
    // A group without pictures is always a list and gets no toggle. With 'bigImage' stored, a
    // colour group with pictures opens as tiles while a size group without them stays a list.
    const mode = hasPictures ? (modes[propId] ?? initialMode) : 'list'
    const toggle = () => {
      // Flips the mode on display, not the entry in `modes`, which doesn't exist before the first
      // toggle: a group opened as 'bigImage' by `initialMode` goes to 'list' on the first press.
      const next = mode === 'list' ? 'bigImage' : 'list'
      setModes({ ...modes, [propId]: next })
      // All groups share one storage key, so the last toggle sets the mode for the next mount.
      localStorage.setItem(constKeys.sku_display_mode, next)
    }
    // The toggle's icon and text name the mode that a press leads to, not the current one. An
    // option without its own image keeps the small layout even among large tiles.
    return (
      <View key={propId} role="radiogroup" aria-label={propName} style={styles.group}>
        <View style={styles.head}>
          <Txt style={type.strong}>{propName}</Txt>
          {hasPictures ? (
            <Press small onPress={toggle} style={styles.toggle}>
              <Picture
                source={loadImage(mode === 'list' ? 'bigImageShow' : 'listShow')}
                fit="contain"
                style={styles.toggleIcon}
              />
              <Txt style={styles.toggleText}>{$t(mode === 'list' ? 'goods.bigImage' : 'goods.listView')}</Txt>
            </Press>
          ) : null}
        </View>
        <View style={styles.options}>
          {options.map((option) => (
            <OptionButton
              key={option.valueId}
              option={option}
              isLarge={mode === 'bigImage' && Boolean(option.image)}
              isSelected={choice[propId] === option.valueId}
              isAvailable={isOptionAvailable(skus, choice, propId, option.valueId)}
              onPress={() => onSelect(propId, option.valueId)}
            />
          ))}
        </View>
      </View>
    )
  })
}

interface OptionButtonProps {
  option: Option
  isLarge: boolean
  isSelected: boolean
  isAvailable: boolean
  onPress: () => void
}

function OptionButton({
  option: { valueName, image },
  isLarge,
  isSelected,
  isAvailable,
  onPress,
}: OptionButtonProps) {
  // Built before the layout is decided, because it is returned either alone or under the preview
  // button.
  const button = (
    <Press
      role="radio"
      aria-checked={isSelected}
      disabled={!isAvailable}
      onPress={onPress}
      style={[isLarge ? styles.tile : styles.option, isSelected && styles.selected]}
    >
      {image ? <Picture source={image} style={isLarge ? styles.tilePicture : styles.optionPicture} /> : null}
      <Txt
        numberOfLines={isLarge ? 1 : undefined}
        style={[styles.name, isLarge && styles.tileName, isSelected && styles.selectedName]}
      >
        {valueName}
      </Txt>
    </Press>
  )
  // The preview button is a sibling of the option, not a child. Pressing it doesn't select the
  // option, and it still works when the option is disabled.
  if (!isLarge || !image) return button
  return (
    <View>
      {button}
      <Press
        small
        label={`${$t('goods.bigImage')} ${valueName}`}
        onPress={() => navigateToPreviewImages([image])}
        style={styles.scale}
      >
        <Picture source={loadImage('scale')} fit="contain" style={styles.scaleIcon} />
      </Press>
    </View>
  )
}

/**
 * Unselected options have a border in their background colour, so selecting one changes colours
 * without shifting the layout by the border's width.
 */
const styles = StyleSheet.create({
  group: { gap: space.m },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  toggle: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  toggleIcon: { width: tpx(14), height: tpx(14) },
  toggleText: { ...type.caption, color: colors.textSoft },
  options: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  option: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    minHeight: tpx(36),
    maxWidth: '100%',
    paddingHorizontal: space.m,
    paddingVertical: tpx(2),
    borderWidth: 1,
    borderColor: colors.field,
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
  optionPicture: { width: tpx(30), height: tpx(30), borderRadius: radius.s },
  tile: {
    width: tpx(100),
    overflow: 'hidden',
    borderWidth: 1,
    borderColor: colors.field,
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
  tilePicture: { width: tpx(100), height: tpx(100) },
  selected: { borderColor: colors.accent, backgroundColor: colors.accentSoft },
  name: { ...type.body, flexShrink: 1 },
  tileName: { padding: space.s, textAlign: 'center' },
  selectedName: { color: colors.accent, fontWeight: '600' },
  scale: {
    position: 'absolute',
    top: tpx(6),
    right: tpx(6),
    padding: tpx(4),
    borderRadius: radius.pill,
    backgroundColor: colors.dim,
  },
  scaleIcon: { width: tpx(12), height: tpx(12) },
})
