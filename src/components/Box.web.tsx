import { StyleSheet, type ViewProps } from 'react-native'
import { unstable_createElement as createElement } from 'react-native-web'

const noStyle = {}
const propsByStyle = new WeakMap<object, object>()

/** Returns the props (class names) that React Native Web creates for a style. Cached by style object. */
function propsOf(style: object) {
  let props = propsByStyle.get(style)
  if (!props) {
    props = createElement('div', { style: [styles.view, style] }).props
    propsByStyle.set(style, props)
  }
  return props
}

export const Box = ({ style, children }: Pick<ViewProps, 'style' | 'children'>) => (
  <div {...propsOf(style || noStyle)}>{children}</div>
)

// React Native's default styles where those of browsers differ.
const styles = StyleSheet.create({
  view: {
    position: 'relative',
    zIndex: 0,
    display: 'flex',
    flexDirection: 'column',
    flexShrink: 0,
    alignItems: 'stretch',
    alignContent: 'flex-start',
    boxSizing: 'border-box',
    minWidth: 0,
    minHeight: 0,
    margin: 0,
    padding: 0,
    borderWidth: 0,
    borderStyle: 'solid',
    borderColor: 'black',
  },
})
