/*
 * Builds the group of basic samples for the kit page: text styles, colours, shadows, buttons, a
 * text field and a close button. The first three samples loop over the shared style objects, so a
 * new entry there appears here without a change. `KitPage` takes the default export and mounts
 * each sample as a component, which is why the text field can keep its own state.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { CloseButton } from '../../CloseButton'
import { commonStyles } from '../../commonStyles'
import { Press } from '../../Press'
import { colors, radius, shadow, space, type } from '../../style'
import { Txt } from '../../Txt'
import { TxtInput } from '../../TxtInput'
import type { KitGroup } from '../KitPage'

/**
 * Pairs each button style with the text style of the same name plus `Text`, such as `uiButton`
 * with `uiButtonText`. A new name here needs both entries in `commonStyles`.
 */
function Buttons() {
  // `as const` keeps the literal names, so that TypeScript can check both keys.
  const names = [
    'uiButton',
    'primaryButton',
    'primarySolidButton',
    'uiSolidButton',
    'defaultTextButton',
  ] as const
  return (
    <View style={styles.row}>
      {names.map((name) => (
        <Press key={name} style={commonStyles[name]}>
          <Txt style={commonStyles[`${name}Text`]}>Pay now</Txt>
        </Press>
      ))}
      <Press disabled style={commonStyles.uiButton}>
        <Txt style={commonStyles.uiButtonText}>Disabled</Txt>
      </Press>
    </View>
  )
}

/**
 * The input is controlled: without this state, the typed text would never come back as `value`.
 */
function Field() {
  const [text, setText] = useState('')
  return <TxtInput value={text} onChangeText={setText} placeholder="Waybill number" style={styles.field} />
}

/**
 * `styles` is declared further down. That works because the samples read it when they render,
 * after the module has finished loading.
 */
const group: KitGroup = {
  title: 'Basics',
  samples: {
    'Type scale': () => (
      <View>
        {Object.entries(type).map(([name, style]) => (
          <Txt key={name} style={style}>{`${name} 集運包裹 Parcel 12.50`}</Txt>
        ))}
      </View>
    ),
    // Expects `colors` to be a flat map of names to colour strings. The border keeps a swatch
    // visible when its colour is that of the page.
    Colours: () => (
      <View style={styles.row}>
        {Object.entries(colors).map(([name, backgroundColor]) => (
          <View key={name} style={styles.swatch}>
            <View style={[styles.colour, { backgroundColor }]} />
            <Txt style={type.caption}>{name}</Txt>
          </View>
        ))}
      </View>
    ),
    Shadows: () => (
      <View style={styles.row}>
        {Object.entries(shadow).map(([name, style]) => (
          <View key={name} style={[styles.card, style]}>
            <Txt>{name}</Txt>
          </View>
        ))}
      </View>
    ),
    Buttons,
    'Text field': Field,
    'Close button': () => <CloseButton onPress={() => {}} />,
  },
}
export default group

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: space.m },
  swatch: { width: 76, gap: space.xs },
  colour: { height: 40, borderRadius: radius.m, borderWidth: 1, borderColor: colors.line },
  card: { padding: space.l, borderRadius: radius.l, backgroundColor: colors.surface },
  field: { height: 44, paddingHorizontal: space.m, borderRadius: radius.m, backgroundColor: colors.surface },
})
