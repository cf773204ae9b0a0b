/*
 * Builds the group with tabs, number inputs, a growing text field, steps and the sub-order dialog.
 * Small wrappers hold the state that the controlled components need and pass other props through,
 * so one wrapper serves several variants. State lives in each mounted wrapper, so changing one
 * sample leaves the others alone.
 */
import { useState } from 'react'
import { View } from 'react-native'

import { AutoHeightTextInput } from '../../form/AutoHeightTextInput'
import { NumberInput, type NumberInputProps } from '../../form/NumberInput'
import { Steps } from '../../form/Steps'
import { Press } from '../../Press'
import { colors, radius, space } from '../../style'
import { SubOrderConfigModal } from '../../suborders/SubOrderConfigModal'
import type { SubOrderRow } from '../../suborders/subOrders'
import { BarTab, type BarTabProps } from '../../tabs/BarTab'
import { Txt } from '../../Txt'
import type { KitGroup } from '../KitPage'

/**
 * The value of a tab is its position: 'All' is 0 and 'Signed for' is 4.
 */
const states = ['All', 'Not arrived', 'Arrived', 'In transit', 'Signed for'].map((label, value) => ({
  label,
  value,
}))

/**
 * Starts at 1, 'Not arrived'. The props are spread last, so a sample can replace any default,
 * including `current`; doing that would cut the tabs off from this state.
 */
function Tabs(props: Partial<BarTabProps>) {
  const [current, setCurrent] = useState<unknown>(1)
  return (
    <BarTab
      options={states}
      current={current}
      onCurrentChange={setCurrent}
      activeColor={colors.accent}
      {...props}
    />
  )
}

/**
 * Each use has its own number, starting at 3. Props spread last override the defaults here, too.
 */
function Quantity(props: Partial<NumberInputProps>) {
  const [value, setValue] = useState(3)
  return <NumberInput label="Quantity" value={value} onValueChange={setValue} {...props} />
}

/**
 * Keeps the confirmed rows outside the dialog, so that they are passed in again when it reopens.
 * The link shows their number.
 */
function SubOrders() {
  const [visible, setVisible] = useState(false)
  // Empty until the first confirmation. Then `rows.length || 3` turns 0 into 3, so the dialog
  // starts with a total of '3'; after five rows are confirmed, it gets '5'.
  const [rows, setRows] = useState<SubOrderRow[]>([])
  return (
    <View>
      <Press onPress={() => setVisible(true)}>
        <Txt style={{ color: colors.accent }}>Split SF123 ({rows.length})</Txt>
      </Press>
      <SubOrderConfigModal
        visible={visible}
        firstWaybillNo="SF123"
        dataList={rows}
        totalQty={String(rows.length || 3)}
        onClose={() => setVisible(false)}
        onConfirm={(_, next) => {
          // Stores the rows and closes the dialog. `onClose` leaves the rows as they were, so
          // cancelled edits don't reach this state.
          setRows(next)
          setVisible(false)
        }}
      />
    </View>
  )
}

const events = [
  { title: 'Received by the warehouse', desc: '2026-12-18 10:02' },
  { title: 'Handed over to the airline', desc: '2026-12-19 21:40' },
  { title: 'Out for delivery', desc: '2026-12-21 08:15' },
]

/**
 * `SubOrders` is passed as a component, not called: its hooks need an instance of their own, which
 * `KitPage` creates by rendering it.
 */
const group: KitGroup = {
  title: 'Tabs and small inputs',
  samples: {
    'Tabs: card': () => <Tabs />,
    'Tabs: line': () => <Tabs type="line" />,
    'Tabs: outline, with search': () => <Tabs type="outline" search />,
    'Quantity, all sizes': () => (
      <View style={{ gap: space.s, alignItems: 'flex-start' }}>
        <Quantity size="small" />
        <Quantity size="middle" variant="card" />
        <Quantity mode="collapsed" />
        <Quantity disabled />
      </View>
    ),
    'Text field that grows with its content': () => (
      <AutoHeightTextInput
        label="Remark"
        placeholder="Remark"
        style={{ backgroundColor: colors.field, borderRadius: radius.m, padding: space.s }}
      />
    ),
    // Both samples of steps share `events`, so they differ in layout, size and active step but not
    // in content.
    Steps: () => <Steps options={events} active={2} size="small" />,
    'Steps, horizontal': () => <Steps options={events} active={1} orientation="horizontal" />,
    'Sub-orders of a waybill': SubOrders,
  },
}
export default group
