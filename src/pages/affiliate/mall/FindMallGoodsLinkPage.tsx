/*
 * Draws an item handed in by the parent as a card with picture, title, tags, price and two
 * buttons, inside a centred panel. The parent owns the visibility: the cross and the panel's own
 * close request both call `onClose`, and nothing here hides the dialog. The card appears when the
 * item has an `itemId` or a `goodsSign`, so an empty object, such as a parent's initial state,
 * gives a panel with just the cross.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { withScheme } from '@/base/withScheme'
import { RebateTag } from '@/components/goods/RebateTag'
import { TicketTag } from '@/components/goods/TicketTag'
import { PrimaryButton } from '@/components/PrimaryButton'
import { CenterPanel } from '@/components/overlays/CenterPanel'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, radius, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { couponValue } from '@/lowcode/elements/goods/TbDistributionGoodsItem'
import type { DistributionGoodsItem } from '@/services/mallApi/types'
import { rebateMarketOf } from '@/utils/navigation'
import { openSignIn } from '@/utils/signInPrompt'

import { hasMallAccount } from './rebateMarkets'

interface FindMallGoodsLinkPageProps {
  visible: boolean
  options: DistributionGoodsItem
  onClose: () => void
}

/**
 * Keyed by the value that `rebateMarketOf` returns, so a new market needs an entry here, or its
 * icon name is undefined.
 */
const icons: Record<string, string> = { jd: 'importIconJd', pdd: 'importIconPdd', tb: 'importIconTb' }

const requireMallAccount = () => {
  if (!hasMallAccount()) openSignIn()
}

/** Dialog with the goods that were found. */
export const FindMallGoodsLinkPage = ({ visible, options, onClose }: FindMallGoodsLinkPageProps) => (
  <CenterPanel
    visible={visible}
    label={$t('actions.decodeGoodsLink')}
    onRequestClose={onClose}
    style={styles.panel}
  >
    {options.itemId || options.goodsSign ? <GoodsCard item={options} /> : null}
    <Press label={$t('actions.close')} onPress={onClose} style={styles.close}>
      <Txt style={styles.cross}>✕</Txt>
    </Press>
  </CenterPanel>
)

/**
 * Missing amounts count as zero: with `estimCommissAmount` undefined, the tag gets 0 and the share
 * button reads ¥0. `couponPrice` uses `??` instead, so 0 prints ¥0 and a missing price prints a
 * bare ¥. `Number` lets a `userType` of '1' or 1 select the first icon, which takes precedence
 * over the market's icon.
 */
function GoodsCard({ item }: { item: DistributionGoodsItem }) {
  const market = rebateMarketOf({ place: item.place })
  // A falsy value, such as 0, leaves the ticket tag out.
  const coupon = couponValue(item)
  // The picture's address gets a query that asks for a copy 400 wide, turned upright by its
  // orientation data; this expects `pictUrl` to have no query of its own.
  return (
    <View style={styles.card}>
      {item.pictUrl ? (
        <Picture
          source={`${withScheme(item.pictUrl)}?imageMogr2/thumbnail/400x/auto-orient`}
          style={styles.picture}
        />
      ) : null}
      <View style={styles.title}>
        <Picture
          source={loadImage(Number(item.userType) === 1 ? 'importIconTmall' : icons[market])}
          style={styles.icon}
        />
        <Txt numberOfLines={2} style={styles.name}>
          {item.title}
        </Txt>
      </View>
      <View style={styles.tags}>
        <RebateTag value={item.estimCommissAmount || 0} />
        {coupon ? <TicketTag value={coupon} /> : null}
      </View>
      <Txt style={styles.price}>{`¥${item.couponPrice ?? ''}`}</Txt>
      <PrimaryButton
        text={`${$t('text.buyWithCoupon')} ¥${item.buyDiscount || 0}`}
        onPress={requireMallAccount}
      />
      <Press onPress={() => market === 'tb' && requireMallAccount()} style={styles.share}>
        <Txt style={styles.shareText}>{`${$t('goods.share')} ¥${item.estimCommissAmount || 0}`}</Txt>
      </Press>
    </View>
  )
}

/**
 * The panel is transparent and has no padding, so the card brings its own surface. The cross and
 * its ring have the same colour as the card; they can be seen because they lie below it, on
 * whatever is behind the panel.
 */
const styles = StyleSheet.create({
  panel: { alignItems: 'center', padding: 0, backgroundColor: 'transparent', boxShadow: 'none' },
  card: {
    width: '100%',
    gap: space.m,
    padding: space.m,
    borderRadius: radius.l,
    backgroundColor: colors.surface,
  },
  picture: { width: '100%', aspectRatio: 1.2, borderRadius: radius.m, backgroundColor: colors.field },
  title: { flexDirection: 'row', gap: space.s },
  icon: { width: tpx(18), height: tpx(18), marginTop: tpx(1) },
  name: { ...type.strong, flex: 1 },
  tags: { flexDirection: 'row', flexWrap: 'wrap', gap: space.xs },
  price: { ...type.figure, color: '#FF5000' },
  share: {
    minHeight: touchTarget,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.pill,
    backgroundColor: colors.accentSoft,
  },
  shareText: { ...type.button, color: colors.accent },
  close: {
    width: touchTarget,
    height: touchTarget,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: colors.surface,
    borderRadius: radius.pill,
  },
  cross: { ...type.subtitle, color: colors.surface },
})
