/*
 * Renders one invited member as a card: avatar, level badge, name and joining date above two
 * counts of their own direct invitations. All data comes in through the props and the card keeps
 * no state, so the parent chooses the badge and what the detail button does.
 */
import dayjs from 'dayjs'
import { StyleSheet, View, type ImageSourcePropType } from 'react-native'

import type { Amount } from '@/base/decimal'
import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { Card } from '@/components/rows/Card'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import type { InvitedFan } from '@/services/mallApi/types'

interface FanCardProps {
  /**
   * Missing parts are tolerated. An empty avatar URL gives way to `placeholder`, and without
   * `createTime` the date stays empty, because `dayjs(undefined)` would show today.
   */
  item: InvitedFan
  /** Image for members without an avatar. */
  placeholder?: ImageSourcePropType
  /** Icon of the fan's member level. */
  badge?: string
  /**
   * Without this handler the card has no detail button.
   */
  onDetail?: () => void
}

/** An invited member, with the number of members whom they have invited. */
export function FanCard({ item, placeholder, badge, onDetail }: FanCardProps) {
  // The fallback covers a fan without `inviteFansDTO`. Both counts are then undefined and `Figure`
  // shows them as 0.
  const { monthDirectlyFans, allDirectlyFans } = item.inviteFansDTO ?? {}
  return (
    <Card style={styles.card}>
      <View style={styles.head}>
        <Picture source={item.avatarUrl || placeholder} style={styles.avatar} />
        <View style={styles.person}>
          <View style={styles.name}>
            {badge ? <Picture source={badge} fit="contain" style={styles.badge} /> : null}
            <Txt numberOfLines={1} style={styles.realName}>
              {item.realName}
            </Txt>
          </View>
          <Txt style={styles.soft}>{item.createTime ? dayjs(item.createTime).format('YYYY.MM.DD') : ''}</Txt>
        </View>
        {onDetail ? (
          <Press small onPress={onDetail}>
            <Txt style={styles.detail}>{$t('actions.viewDetail')}</Txt>
          </Press>
        ) : null}
      </View>
      <View style={styles.figures}>
        <Figure value={monthDirectlyFans} label={$t('proxy.directThisMonth')} />
        <View style={styles.divider} />
        <Figure value={allDirectlyFans} label={$t('proxy.directTotal')} />
      </View>
    </Card>
  )
}

/**
 * The default is needed because `Number(undefined)` is NaN. `Number` also turns null into 0 and a
 * text such as "12.00" into 12.
 */
const Figure = ({ value = 0, label }: { value?: Amount; label: string }) => (
  <View style={styles.figure}>
    <Txt style={type.subtitle}>{Number(value)}</Txt>
    <Txt style={styles.soft}>{label}</Txt>
  </View>
)

/**
 * `person` takes the width that the avatar and the detail button leave. Within it `realName` may
 * shrink, so a long name is cut off on its single line and doesn't push out of the row.
 */
const styles = StyleSheet.create({
  card: { marginHorizontal: space.m, marginTop: space.m, paddingVertical: space.l, gap: space.m },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  avatar: { width: tpx(44), height: tpx(44), borderRadius: tpx(22), backgroundColor: colors.field },
  person: { flex: 1, gap: tpx(2) },
  name: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  badge: { width: tpx(18), height: tpx(18) },
  realName: { ...type.strong, flexShrink: 1 },
  soft: { ...type.caption, color: colors.textSoft },
  detail: { ...type.body, color: colors.accent },
  figures: { flexDirection: 'row', alignItems: 'center' },
  figure: { flex: 1, alignItems: 'center' },
  divider: { width: 1, height: tpx(28), backgroundColor: colors.line },
})
