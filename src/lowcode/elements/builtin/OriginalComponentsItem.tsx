import { useEffect } from 'react'
import { StyleSheet, View } from 'react-native'

import { ElementView } from '../../ElementView'
import type { BindData, ElementConfig } from '../../pageDesign'
import { builtInViews } from './builtInViews'

export interface OriginalComponentsItemProps {
  config?: ElementConfig & { name?: string }
  bindData?: BindData
}

const noData: BindData = {}

/** One of the client's own views, by the name that the design gives. */
export function OriginalComponentsItem({ config, bindData = noData }: OriginalComponentsItemProps) {
  const name = config?.name
  const isKnown = name !== undefined && Object.hasOwn(builtInViews, name)

  useEffect(() => {
    if (!isKnown) console.warn(`Component ${name} not found`)
  }, [isKnown, name])

  if (!isKnown) return null
  return (
    <View style={styles.fill}>
      <ElementView name={name} config={config} bindData={bindData} />
    </View>
  )
}

const styles = StyleSheet.create({ fill: { flexGrow: 1 } })
