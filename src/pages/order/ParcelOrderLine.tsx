/*
 * Loads the route of an order by its order code and shows it as a card of facts and a table of
 * prices per weight band. While the load runs or after it has failed, LoadStatus stands in for
 * both cards. Names that come from the server pass through the translation service, and prices are
 * combined with the member's current currency symbol. The table is put together from small local
 * components that differ mainly in their role.
 */
import type { ReactNode } from 'react'
import { ScrollView, StyleSheet, View, type StyleProp, type TextStyle } from 'react-native'

import type { Amount } from '@/base/decimal'
import { BottomInset } from '@/components/BottomInset'
import { LoadStatus } from '@/components/LoadStatus'
import { Card } from '@/components/rows/Card'
import { LabelRow } from '@/components/rows/LabelRow'
import { ScreenHeader } from '@/components/ScreenHeader'
import type { ScreenProps } from '@/components/screenMap'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { noSuchRecord, requireData, useLoad } from '@/components/useLoad'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import { getTransfersTextByKey } from '@/services/translation'
import { useCurrency } from '@/utils/currency'

type Props = ScreenProps<'ParcelOrderLine'>

/** The route of a shipping order, with the prices at the time of the order. */
export default function ParcelOrderLine(props: Props) {
  // Another order code mounts a new component with its own load state, so prices of the former
  // order do not linger.
  return <OrderLine key={props.route.params?.orderCode} {...props} />
}

function OrderLine({ route }: Props) {
  const orderCode = route.params?.orderCode
  // Without an order code no request is sent; noSuchRecord takes its place and goes through the
  // same loading and failure handling.
  const { data, loading, failed, error, reload } = useLoad(
    () => (orderCode ? mainApi.queryOrderLine({ orderCode }).then(requireData) : noSuchRecord()),
    [orderCode],
  )
  // Keeps the reads below valid before there is data.
  const line = data ?? {}
  const { nowCurrencySymbol = '' } = useCurrency()

  // Divides the unit weight by 1000 and keeps one decimal: 500 gives 0.5 and 1260 gives 1.3. A
  // missing weight counts as 0.0, and a missing price leaves its place in the text empty.
  const price = (unitWeight: Amount, unitPrice: Amount) =>
    $t('text.kgAndYuan', {
      field1: (Number(unitWeight ?? 0) / 1000).toFixed(1),
      field2: unitPrice ?? '',
      field3: nowCurrencySymbol,
    }) + nowCurrencySymbol
  // Pairs of a translation key and a value, in the order of the rows. The key also serves as the
  // React key, so it must not occur twice.
  const facts = [
    ['text.lineName', line.productName],
    ['text.cargoType', line.cargoType],
    ['common.transportMode', line.freightType],
    ['text.carrier', line.carrierName],
  ]

  // The weight range is written as a half-open interval: a band from 1 to 5 reads [1-5KG), so
  // exactly 5 is no longer part of it. An order without bands shows just the header row.
  return (
    <View style={styles.screen}>
      <ScreenHeader title={$t('text.lineInfoSnapshot')} />
      {loading || failed ? (
        <LoadStatus loading={loading} error={error} onRetry={reload} />
      ) : (
        <ScrollView contentContainerStyle={styles.content}>
          <Card>
            {facts.map(([key, value]) => (
              <LabelRow key={key} label={`${$t(key!)}:`}>
                {getTransfersTextByKey(value) || '-'}
              </LabelRow>
            ))}
          </Card>
          <Card>
            <Table>
              <TableRow>
                <TableHeader>{$t('text.weightRange')}</TableHeader>
                <TableHeader align="center">{$t('text.firstWeight')}</TableHeader>
                <TableHeader align="center">{$t('text.continuedWeight')}</TableHeader>
              </TableRow>
              {(line.details ?? []).map((band, index) => (
                <TableRow key={index}>
                  <TableCell>{`[${band.minWeight}-${band.maxWeight}KG)`}</TableCell>
                  <TableCell align="center">{price(band.firstUnitWeight, band.firstWeightPrice)}</TableCell>
                  <TableCell align="center">
                    {price(band.continuedUnitWeight, band.continuedWeightPrice)}
                  </TableCell>
                </TableRow>
              ))}
            </Table>
          </Card>
          <BottomInset />
        </ScrollView>
      )}
    </View>
  )
}

interface CellProps {
  children: ReactNode
  align?: 'left' | 'center' | 'right'
  /**
   * Applied last, so it overrides the alignment and the base style of the cell.
   */
  style?: StyleProp<TextStyle>
}

/**
 * Plain views carry no table meaning, so the roles tell assistive technology what is a table, a
 * row, a header or a cell.
 */
const Table = ({ children }: { children: ReactNode }) => <View role="table">{children}</View>

const TableRow = ({ children }: { children: ReactNode }) => (
  <View role="row" style={styles.row}>
    {children}
  </View>
)

const TableHeader = ({ children, align = 'left', style }: CellProps) => (
  <Txt role="columnheader" style={[styles.cell, styles.header, { textAlign: align }, style]}>
    {children}
  </Txt>
)

const TableCell = ({ children, align = 'left', style }: CellProps) => (
  <Txt role="cell" style={[styles.cell, { textAlign: align }, style]}>
    {children}
  </Txt>
)

/**
 * Each row is laid out on its own. The columns line up because every cell has flex 1 and thus
 * takes an equal share of the width.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  content: { gap: space.m, padding: space.m },
  row: { flexDirection: 'row', borderBottomWidth: 1, borderColor: colors.line },
  cell: { ...type.caption, flex: 1, paddingHorizontal: space.s, paddingVertical: space.m },
  header: { fontWeight: '600', backgroundColor: colors.field },
})
