/*
 * Lets the user move through numbered pages and, if wanted, cycle through page sizes. Both the
 * page and the size are copied from props into local state, so a press shows at once and the
 * caller is told through a callback. When the props change later, the local copies follow them
 * during rendering. The step buttons, page numbers and ellipses all go through `showPage`, while
 * the total and the row of numbers are left out on the web.
 */
import { useEffect, useRef, useState } from 'react'
import { Platform, ScrollView, StyleSheet, View, type ScrollViewInstance } from 'react-native'

import { tpx } from '@/base/scale'
import { loadImage } from '@/config/images'

import { Picture } from '../Picture'
import { Press } from '../Press'
import { colors, radius, space, touchTarget, type } from '../style'
import { Txt } from '../Txt'
import { pageCount } from './localPages'
import { ellipsisTarget, pageEntries } from './pageEntries'
import { PageStep } from './PageStep'

export interface PaginationProps {
  /** Current page, from 1. */
  current?: number
  /** Number of records, not of pages. */
  total?: number
  pageSize?: number
  /** Maximum number of entries without an ellipsis; odd. */
  pagerCount?: number
  showIcon?: boolean
  prevText?: string
  nextText?: string
  showPageSize?: boolean
  pageSizeRange?: number[]
  piecePerPageText?: string
  /**
   * `kind` tells which control was used: `current` stands for a press on a page number or an
   * ellipsis.
   */
  onChange?: (kind: 'prev' | 'next' | 'current', page: number) => void
  /** Called when another page size is selected. The caller has to update `pageSize`. */
  onPageSizeChange?: (size: number) => void
}

const usualSizes = [20, 50, 100, 500]

/** Page navigation of a list. Shows the new page number at once; the caller loads the page. */
export function Pagination({
  current = 1,
  total = 0,
  pageSize = 10,
  pagerCount = 7,
  showIcon = false,
  prevText = '上一页',
  nextText = '下一页',
  showPageSize = false,
  pageSizeRange = usualSizes,
  piecePerPageText = '条/页',
  onChange,
  onPageSizeChange,
}: PaginationProps) {
  const [page, setPage] = useState(current)
  // The last `current` seen, kept to tell a change by the caller from a local one. If `current` is
  // 1 and the user presses next, `page` becomes 2 and stays there while the prop is still 1. Once
  // the prop changes, it wins.
  const [lastCurrent, setLastCurrent] = useState(current)
  // Setting state during rendering makes React render again before it shows anything, so the old
  // page doesn't flash up as it could with an effect. The condition is needed to end the loop.
  if (lastCurrent !== current) {
    setLastCurrent(current)
    setPage(current)
  }
  const pages = pageCount(total, pageSize)
  // An empty list still has a page to show: with 0 pages this gives "1/1" and a disabled next
  // button, not "1/0".
  const lastPage = Math.max(pages, 1)

  const showPage = (kind: 'prev' | 'next' | 'current', next: number) => {
    setPage(next)
    onChange?.(kind, next)
  }
  return (
    <View style={styles.bar}>
      {showPageSize ? (
        <PageSizeSwitch
          size={pageSize}
          sizes={pageSizeRange}
          unit={piecePerPageText}
          onChange={onPageSizeChange}
        />
      ) : null}
      {Platform.OS === 'web' ? null : <Txt style={styles.total}>{`共 ${total} 条`}</Txt>}
      <PageStep
        text={prevText}
        icon={showIcon ? 'previous' : undefined}
        disabled={page <= 1}
        onPress={() => showPage('prev', page - 1)}
      />
      <Txt style={styles.currentAt}>
        <Txt style={styles.page}>{page}</Txt>/{lastPage}
      </Txt>
      {Platform.OS === 'web' ? null : (
        <PageNumbers
          pages={pages}
          page={page}
          width={pagerCount}
          onChange={(next) => showPage('current', next)}
        />
      )}
      <PageStep
        text={nextText}
        icon={showIcon ? 'next' : undefined}
        disabled={page >= lastPage}
        onPress={() => showPage('next', page + 1)}
      />
    </View>
  )
}

interface PageSizeSwitchProps {
  size: number
  sizes: number[]
  unit: string
  onChange?: (size: number) => void
}

/**
 * Button that moves to the next page size with each press, instead of opening a list.
 */
function PageSizeSwitch({ size, sizes, unit, onChange }: PageSizeSwitchProps) {
  // `indexOf` gives -1 for a size that isn't in the list, in which case the first entry is shown.
  const [sizeIndex, setSizeIndex] = useState(Math.max(sizes.indexOf(size), 0))
  // Compares the contents, since callers may pass a new array with the same sizes on each render.
  // For size 50 and the usual sizes the key is "50,20,50,100,500".
  const sizesKey = [size, ...sizes].join()
  const [lastSizesKey, setLastSizesKey] = useState(sizesKey)
  if (lastSizesKey !== sizesKey) {
    setLastSizesKey(sizesKey)
    // A size outside the list leaves the shown entry as it is.
    if (sizes.includes(size)) setSizeIndex(sizes.indexOf(size))
  }
  const showNextSize = () => {
    // Wraps around at the end: with four sizes, index 3 leads to (3 + 1) % 4 = 0.
    const next = (sizeIndex + 1) % sizes.length
    setSizeIndex(next)
    onChange?.(sizes[next])
  }
  return (
    <Press onPress={showNextSize} style={styles.size}>
      <Txt style={styles.sizeText}>{`${sizes[sizeIndex]} ${unit}`}</Txt>
      <Picture source={loadImage('arrowDown')} fit="contain" style={styles.sizeArrow} />
    </Press>
  )
}

interface PageNumbersProps {
  pages: number
  page: number
  width: number
  onChange: (page: number) => void
}

/**
 * Scrollable row of page numbers, in which gaps are entries of '...'.
 */
function PageNumbers({ pages, page, width, onChange }: PageNumbersProps) {
  const row = useRef<ScrollViewInstance>(null)
  const entries = pageEntries(pages, page, width)
  const currentAt = entries.indexOf(page)
  // Scrolls so that the entry before the current page is at the left edge and can be pressed too.
  // At index 4 the offset is three widths. It runs again only when the index changes, so a page
  // that keeps its place in the row doesn't cause a scroll.
  useEffect(() => row.current?.scrollTo({ x: (currentAt - 1) * numberWidth, animated: false }), [currentAt])
  return (
    <ScrollView ref={row} horizontal showsHorizontalScrollIndicator={false} style={styles.numbers}>
      {entries.map((entry, index) => {
        // An ellipsis leads to a page computed from its position in the row. Without a target, the
        // press does nothing.
        const target = entry === '...' ? ellipsisTarget(index, pages, page) : entry
        const shown = entry === page
        return (
          <Press
            key={index}
            aria-current={shown ? 'page' : undefined}
            onPress={() => target && onChange(target)}
            style={styles.number}
          >
            <Txt style={[styles.numberText, shown && styles.shownNumber]}>{entry}</Txt>
          </Press>
        )
      })}
    </ScrollView>
  )
}

/**
 * Used for both the style of an entry and the scroll offset. The two must agree, or the row would
 * stop at the wrong entry.
 */
const numberWidth = tpx(36)

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xs,
    minHeight: touchTarget,
    paddingHorizontal: space.s,
  },
  total: { ...type.caption, color: colors.textFaint },
  currentAt: { ...type.body, color: colors.textSoft },
  page: { ...type.strong, color: colors.accent },
  numbers: { flexGrow: 0, flexShrink: 1 },
  number: { width: numberWidth, minHeight: touchTarget, alignItems: 'center', justifyContent: 'center' },
  numberText: {
    ...type.body,
    minWidth: tpx(28),
    paddingVertical: space.xs,
    borderRadius: radius.s,
    overflow: 'hidden',
    textAlign: 'center',
    color: colors.textSoft,
  },
  shownNumber: { color: colors.onAccent, backgroundColor: colors.accent },
  size: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    minHeight: touchTarget,
    paddingHorizontal: space.s,
    borderWidth: 1,
    borderColor: colors.line,
    borderRadius: radius.m,
  },
  sizeText: { ...type.caption, color: colors.textSoft },
  sizeArrow: { width: tpx(12), height: tpx(12) },
})
