/*
 * Shows the marketplace of a purchase request, either as plain text or as a picker. The parent
 * owns the selected code: a choice is reported through `onChoose`, and the row changes when the
 * new `code` comes back. `PlatformName` draws icon and name alike in the fixed row, the closed
 * picker and its options.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { CustomerPicker } from '@/components/select/CustomerPicker'
import { colors, space, touchTarget, type } from '@/components/style'
import { CheckCircle } from '@/components/CheckCircle'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import {
  findMarketplace,
  marketplaceList,
  marketplaceTable,
  type MarketplaceCode,
} from '@/config/marketplaceTable'
import { $t } from '@/i18n/language'

import { ChoiceArrow, FormLine } from './FormField'

interface PlatformLineProps {
  code: MarketplaceCode
  /** Called when the member selects a marketplace. If missing, the marketplace can't be changed. */
  onChoose?: (code: MarketplaceCode) => void
}

/**
 * An entry of the marketplace list. `nameOf` compares entries by reference, so a copy of the `jd`
 * entry would get its general name instead of the one for this form.
 */
type Platform = (typeof marketplaceList)[number]

/** In English the form says "JD", other screens "JD.com". */
const nameOf = (platform: Platform) => $t(platform === marketplaceTable.jd ? 'waitPay.jd' : platform.name)

const PlatformName = ({ platform }: { platform: Platform }) => (
  <>
    <Picture source={loadImage(platform.icon)} fit="contain" style={styles.icon} />
    <Txt style={styles.name}>{nameOf(platform)}</Txt>
  </>
)

/** The marketplace on which the item is to be bought. */
export function PlatformLine({ code, onChoose }: PlatformLineProps) {
  // The `!` relies on each `MarketplaceCode` having an entry. Without one, `PlatformName` would
  // fail when it reads the icon.
  const selected = findMarketplace(code)!
  // The arrow is left out too, so the row doesn't look as if it could be changed.
  if (!onChoose) {
    return (
      <FormLine label={$t('waitPay.platform')}>
        <PlatformName platform={selected} />
      </FormLine>
    )
  }
  // `renderSelected` takes the marketplace from `code`, not from the picker, so the closed row
  // shows what the form really holds.
  return (
    <FormLine label={$t('waitPay.platform')}>
      <View style={styles.field}>
        <CustomerPicker<Platform, MarketplaceCode>
          mutiple={false}
          options={marketplaceList}
          valueKey="code"
          value={code}
          placeholder={$t('waitPay.platform')}
          onChange={onChoose}
          renderSelected={() => (
            <View style={styles.selected}>
              <PlatformName platform={selected} />
              <ChoiceArrow />
            </View>
          )}
          renderOption={(platform, isChosen) => (
            <View style={styles.option}>
              <CheckCircle isSelected={isChosen} />
              <PlatformName platform={platform} />
            </View>
          )}
        />
      </View>
    </FormLine>
  )
}

/**
 * The negative margin of `field` cancels the vertical padding of `FormLine`, so the picker takes
 * up the full height of the row.
 */
const styles = StyleSheet.create({
  field: { flex: 1, marginVertical: -space.m },
  selected: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  option: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    minHeight: touchTarget,
    paddingVertical: space.s,
    marginHorizontal: space.l,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.line,
  },
  icon: { width: tpx(22), height: tpx(22) },
  name: { ...type.body, flex: 1 },
})
