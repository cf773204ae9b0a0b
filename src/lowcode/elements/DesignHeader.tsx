import { StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { tpx, transStatusBarHeight } from '@/base/scale'
import { Txt } from '@/components/Txt'

import { CustomerLayout } from '../CustomerLayout'
import type { BindData } from '../pageDesign'

interface DesignHeaderConfig {
  /** Id of the custom layout below the status bar, and its design (JSON) when the page was published. */
  templateId?: string | number
  templateData?: string
  title?: string
  headerBackgroundColor?: string
}

export interface DesignHeaderProps {
  config?: DesignHeaderConfig
  statusBarColor?: string
  bindData?: BindData
  /** `false` only in the page designer's preview. */
  disabled?: boolean
  current?: boolean
}

const noData: BindData = {}

/**
 * Page header that consists of a custom layout. The layout can show `designHeader.title` and
 * `designHeader.headerBackgroundColor`.
 */
export function DesignHeader(props: DesignHeaderProps) {
  const { config, statusBarColor = '', bindData = noData, disabled = true, current = false } = props
  const insets = useSafeAreaInsets()
  if (!config) return null

  const { templateId, templateData, title, headerBackgroundColor } = config
  const height = transStatusBarHeight(insets.top)
  return (
    <View>
      <View style={{ height, backgroundColor: statusBarColor || headerBackgroundColor }} />
      {templateId ? (
        <CustomerLayout
          key={templateId}
          id={templateId}
          setPagesStr={templateData}
          bindData={{ ...bindData, designHeader: { title, headerBackgroundColor } }}
          disabled
        />
      ) : (
        <Txt>请在后台选好设计组件</Txt>
      )}
      {!disabled && current ? (
        <View style={styles.tools}>
          <Txt style={styles.tool}>Edit</Txt>
          <Txt style={styles.tool}>Delete</Txt>
        </View>
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  tools: {
    position: 'absolute',
    top: 0,
    right: 0,
    flexDirection: 'row',
    gap: tpx(8),
    padding: tpx(4),
    backgroundColor: 'rgba(24, 144, 255, 0.6)',
  },
  tool: { color: '#fff' },
})
