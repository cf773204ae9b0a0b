import { useDeferredValue, useEffect, useEffectEvent, useRef, useState, type ReactNode } from 'react'
import { Platform, ScrollView, StyleSheet, View, type NativeScrollEvent } from 'react-native'

import { tpx } from '@/base/scale'
import { BottomInset } from '@/components/BottomInset'
import { whenVisible } from '@/components/whenVisible'

import { BackgroundPicture } from './BackgroundPicture'
import { ElementItem } from './ElementItem'
import './elementTable'
import { ElementView } from './ElementView'
import { LangJsonProvider } from './langJson'
import { PageDataProvider } from './pageData'
import type { BindData, DesignElement, DesignPage, LangJson, PageDesign } from './pageDesign'
import { PageHeader } from './PageHeader'
import { PinnedLayer } from './PinnedLayer'
import { ScriptToolsProvider } from './scriptTools'
import { initialElements, splitElementData, type PageSplit } from './splitElementData'
import { usePageDesign } from './usePageDesign'
import { Waiting } from './Waiting'

export interface NativePageRenderProps {
  /** Record id of the page, or its name (`url`) in the shop's page list. */
  id?: string
  url?: string
  bindData: BindData
  /** Shows the cached design of the last visit first. */
  isSaveCache?: boolean
  /** Hides the footers. */
  hideRenderTabBar?: boolean
  /** Whether this is the page designer's preview. */
  edit?: boolean
  /** Whether nothing is below the page, so that it has to leave space for the bottom safe area. */
  isLowest?: boolean
  /** `false` if the page must not scroll. */
  isScrollWrap?: boolean
  /** Shown above a design without title and header, and while the design is loading. */
  topBar?: ReactNode
  /** Shown if the design failed to load. Default: nothing. */
  renderFailure?: (retry: () => void) => ReactNode
  /** Shown if the page has no elements, also because the design failed to load. */
  renderEmpty?: () => ReactNode
  /** Called once the page has elements. */
  onFilled?: () => void
}

const emptyPage: DesignPage = { info: {}, elements: [] }
const isWeb = Platform.OS === 'web'

/** Renders a page that the shop has designed. */
export function NativePageRender({ id, url, isSaveCache = false, ...page }: NativePageRenderProps) {
  // `key`: another design starts with a fresh state.
  return (
    <PinnedLayer>
      <Page key={`${id}-${url}-${isSaveCache}`} {...{ id, url, isSaveCache, ...page }} />
    </PinnedLayer>
  )
}

function Page(props: NativePageRenderProps) {
  const {
    id,
    url,
    bindData,
    isSaveCache = false,
    hideRenderTabBar = false,
    edit = false,
    isLowest = false,
    isScrollWrap = true,
    topBar,
    renderFailure,
    renderEmpty,
    onFilled,
  } = props
  const design = usePageDesign({ id, url }, isSaveCache)
  const { pages, langJson: loadedLangJson, isLoading } = design
  const [changedLangJson, setLangJson] = useState<LangJson>()
  const currenPage = pages[0] ?? emptyPage
  const { info } = currenPage
  const split = splitElementData(currenPage.elements)
  const shared = { pages, disabled: !edit }
  const isFirstLoad = isLoading && !pages.length
  const isFilled = currenPage.elements.length > 0
  const notifyFilled = useEffectEvent(() => onFilled?.())
  useEffect(() => {
    if (isFilled) notifyFilled()
  }, [isFilled])
  if (!isFilled && !isFirstLoad && renderEmpty) return renderEmpty()
  if (design.hasFailed && renderFailure) return renderFailure(design.reload)

  return (
    <PageDataProvider bindData={bindData}>
      <ScriptToolsProvider>
        <LangJsonProvider langJson={changedLangJson ?? loadedLangJson} setLangJson={setLangJson}>
          {info.isLastTabsPage && split.lastTabs && !isWeb ? (
            <ElementView
              name="BottomListTabViews"
              renderData={split}
              {...{ currenPage, pages, bindData, topBar }}
            />
          ) : (
            <View
              style={[styles.page, info.backgroundColor ? { backgroundColor: info.backgroundColor } : null]}
            >
              <BackgroundPicture source={info.backgroundImage} resizeMode={info.backgroundImageResizeMode} />
              <PageHeader split={split} disabled={!edit} {...{ info, bindData, topBar }} />
              {isFirstLoad ? <Waiting /> : null}
              <Body {...{ split, isLowest, isScrollWrap, bindData }} {...shared} />
              {hideRenderTabBar ? null : <Elements elements={split.footers} {...shared} />}
            </View>
          )}
        </LangJsonProvider>
      </ScriptToolsProvider>
    </PageDataProvider>
  )
}

interface ElementsProps {
  pages: PageDesign
  disabled: boolean
}

function Elements({ elements, ...shared }: ElementsProps & { elements: DesignElement[] }) {
  return elements.map((element, index) => (
    <ElementItem
      key={index}
      itemData={element}
      idx={element.orgIdx || -1}
      listLength={elements.length}
      current={false}
      {...shared}
    />
  ))
}

function Body({
  split,
  isLowest,
  isScrollWrap,
  bindData,
  ...shared
}: ElementsProps & { split: PageSplit; isLowest: boolean; isScrollWrap: boolean; bindData: BindData }) {
  const [height, setHeight] = useState(400)
  const [isScrolledToBottom, setScrolledToBottom] = useState(false)
  const lastOffset = useRef(0)
  const { boxEles, lastTabs } = useDeferredValue(true, false) ? split : initialElements(split)

  // At the end of the page, the tabs fill the window. From there on, the lists in the tabs scroll.
  const handleScroll = ({ layoutMeasurement, contentOffset: { y }, contentSize }: NativeScrollEvent) => {
    const isAtEnd = layoutMeasurement.height + y >= contentSize.height - 20
    if (isAtEnd && y > lastOffset.current) setScrolledToBottom(true)
    lastOffset.current = y
  }
  // A page that is already at its end sends no scroll events, only the end of the drag.
  const handleDragEnd = ({ layoutMeasurement, contentOffset, contentSize }: NativeScrollEvent) => {
    if (layoutMeasurement.height + contentOffset.y >= contentSize.height - 1) setScrolledToBottom(true)
  }

  const content = (
    <>
      <View style={styles.body}>
        <Elements elements={boxEles} {...shared} />
      </View>
      {lastTabs ? (
        <ElementView
          name="ListCategory"
          config={lastTabs.config}
          pages={shared.pages}
          bindData={bindData}
          height={height}
          isScrolledToFixed={isScrolledToBottom}
          onScrollToTop={() => setScrolledToBottom(false)}
          scrollEnabled={Platform.OS === 'android' || !boxEles.length || isScrolledToBottom}
        />
      ) : isLowest ? (
        <BottomInset />
      ) : null}
    </>
  )
  if (!isScrollWrap) return <View style={styles.rest}>{content}</View>
  return (
    <ScrollView
      style={styles.rest}
      bounces={false}
      showsVerticalScrollIndicator={false}
      scrollEnabled={isWeb || !lastTabs || !isScrolledToBottom}
      scrollEventThrottle={16}
      onScroll={lastTabs && (({ nativeEvent }) => handleScroll(nativeEvent))}
      onScrollEndDrag={lastTabs && (({ nativeEvent }) => handleDragEnd(nativeEvent))}
      onLayout={whenVisible((layout) => setHeight(layout.height))}
    >
      {content}
    </ScrollView>
  )
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  rest: { flex: 1 },
  // On wide windows the design is centred at its maximum width.
  body: { width: '100%', maxWidth: tpx(375), alignSelf: 'center' },
})
