import { use, useState } from 'react'

import { firstToUpper1 } from '@/base/text'
import {
  checkRenderElementShowStatus,
  cssTextToJsObjWithBindData,
  filterConfigByScript,
} from '@/utils/pageBind'

import type { BindData, DesignElement, ElementConfig } from './pageDesign'
import { ScriptToolsContext, type ScriptTools } from './scriptTools'

/**
 * Runs an element's script on a copy of its configuration: scripts change it, and elements may share it. An equal
 * result keeps its identity, so that effects that depend on it don't run again.
 */
function createConfigFilter() {
  let former: ElementConfig
  let formerText: string | undefined
  return (config: ElementConfig, bindData: BindData, tools?: ScriptTools): ElementConfig => {
    const copy = JSON.parse(JSON.stringify(config))
    const result = filterConfigByScript(config.filterScript!, bindData, copy, tools)
    const text = JSON.stringify(result)
    if (text !== formerText) former = result
    formerText = text
    return former
  }
}

const noStyle = {}
const noConfig: ElementConfig = {}

/** Configuration, style and visibility of an element with the current data. */
export function useElementItem({
  itemData,
  bindData = {},
  disabled = true,
}: {
  itemData: DesignElement
  bindData?: BindData
  disabled?: boolean
}) {
  const [filter] = useState(createConfigFilter)
  const { type } = itemData
  const config = itemData.config ?? noConfig
  const filterConfig = config.filterScript ? filter(config, bindData, use(ScriptToolsContext)) : config
  const showStatus = !disabled || checkRenderElementShowStatus(bindData, filterConfig)
  const setStyle =
    showStatus && filterConfig.styles ? cssTextToJsObjWithBindData(filterConfig.styles, bindData) : noStyle
  return {
    filterConfig,
    componentName: firstToUpper1(type ?? ''),
    showStatus,
    setStyle,
    isPosition: Boolean(
      showStatus && filterConfig.position && filterConfig.position !== 'static' && filterConfig.positionVal,
    ),
  }
}
