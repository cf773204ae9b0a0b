/*
 * Draws shortcuts in rows of equally wide cells, optionally spread over slides and optionally
 * followed by a second titled grid. Entries can be split twice by the same helper: by `maxPageNum`
 * into slides, then by `columnNum` into the rows of a slide. Both lists use one config, so sizes,
 * colours and paging are the same for both. Texts are translated where they are drawn, while
 * badges are looked up per entry in the page's data.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { Pager } from '@/components/visual/Pager'
import { currentLanguage } from '@/i18n/language'

import { ClickArea } from '../ClickArea'
import { scaled } from '../elementStyle'
import { getLocaleText, useLangJson } from '../langJson'
import type { BindData, ElementViewProps } from '../pageDesign'
import { badgeText, makeDataRows, orderedEntries, type CategoryItem } from './categoryEntries'

interface GridConfig {
  categoryConfigs?: CategoryItem[]
  columnNum?: number
  /** Shows `maxPageNum` entries per slide. */
  isSwipePage?: boolean
  /**
   * Read only if `isSwipePage` is set; a plain grid shows its entries at once.
   */
  maxPageNum?: number
  topBottomPadding?: number
  imageWidth?: number
  imageHeight?: number
  imageMargin?: number
  fontSize?: number
  fontColor?: string
  gridBackgroundColor?: string
  isEdit?: boolean
  configKey?: string
  /** Shows a second grid below the first, each with a title. */
  isShowStanbyList?: boolean
  mainListTitle?: string
  standByListTitle?: string
  standbyCategoryConfigs?: CategoryItem[]
}

/** Grid of shortcuts: images with captions. */
export function GridCategory({ config, bindData }: ElementViewProps<GridConfig>) {
  // Only the main list is checked: if it is empty, the hint replaces everything, including a
  // filled standby list.
  if (!config.categoryConfigs?.length) return <Txt>尚未设置分类请配置</Txt>
  // The main list passes through `orderedEntries`, while standby entries are drawn in the order in
  // which they are configured.
  const { isShowStanbyList, gridBackgroundColor = 'transparent' } = config
  // `config` holds both lists, so the one to draw is passed separately as `categoryConfigs`. The
  // components below must take entries from that prop and only settings from `config`.
  const shared = { config, bindData }
  return (
    <View style={{ backgroundColor: gridBackgroundColor }}>
      {isShowStanbyList ? <ListTitle text={config.mainListTitle} /> : null}
      <GridCategoryItemRender categoryConfigs={orderedEntries(config)} {...shared} />
      {isShowStanbyList ? (
        <>
          <View style={styles.divider} />
          <ListTitle text={config.standByListTitle} />
          <GridCategoryItemRender categoryConfigs={config.standbyCategoryConfigs ?? []} {...shared} />
        </>
      ) : null}
    </View>
  )
}

function ListTitle({ text = '' }: { text?: string }) {
  const { langJson } = useLangJson()
  return <Txt style={styles.title}>{getLocaleText(text, langJson, currentLanguage())}</Txt>
}

interface GridProps {
  config: ElementViewProps<GridConfig>['config']
  categoryConfigs: CategoryItem[]
  bindData: BindData
}

/** Renders the entries as one grid, or as several slides. */
function GridCategoryItemRender({ config, categoryConfigs, bindData }: GridProps) {
  // `height` matters only for slides, as a plain grid grows with its rows. A height that is not a
  // number, such as a string or a missing value, becomes 300 design units.
  const { isSwipePage, maxPageNum, height } = config
  // An empty standby list therefore leaves just the divider and its title, and the pager is not
  // created without slides.
  if (!categoryConfigs.length) return null
  if (!isSwipePage) return <Grid config={config} categoryConfigs={categoryConfigs} bindData={bindData} />
  return (
    <Pager
      items={makeDataRows(categoryConfigs, maxPageNum)}
      style={{ height: tpx(typeof height === 'number' ? height : 300) }}
      dots
      renderItem={(entries) => <Grid config={config} categoryConfigs={entries} bindData={bindData} />}
    />
  )
}

function Grid({ config, categoryConfigs, bindData }: GridProps) {
  // The cell width depends on the configured column count, not on the entries in a row. With 4
  // columns each cell takes 25%, so a fifth entry sits alone at the left of the second row instead
  // of stretching. A fraction is rounded down: 4.5 also gives 25%.
  const rows = makeDataRows(categoryConfigs, config.columnNum)
  return rows.map((entries, row) => (
    <View key={row} style={styles.row}>
      {entries.map((entry, column) => (
        // The width is a percentage, since a measured width would move the cells after the first render.
        <View key={column} style={[styles.cell, { width: `${100 / Math.floor(config.columnNum!)}%` }]}>
          <Entry config={config} entry={entry} badge={badgeText(entry.bindDataKey, bindData)} />
        </View>
      ))}
    </View>
  ))
}

interface EntryProps {
  config: GridConfig
  entry: CategoryItem
  badge: string | number
}

/**
 * An entry without `url` shows only its caption. A badge of 0 or an empty string is falsy, so no
 * badge is drawn.
 */
function Entry({ config, entry: { title = '', url, link }, badge }: EntryProps) {
  const { langJson } = useLangJson()
  const { fontSize = 0, fontColor, gridBackgroundColor } = config
  const picture = {
    width: scaled(config.imageWidth, 100),
    height: scaled(config.imageHeight, 100),
    marginBottom: scaled(config.imageMargin, 5),
  }
  // The comparison also covers a size of zero or below: both -1 and a missing size give 20.
  const caption = { fontSize: tpx(fontSize > 0 ? fontSize : 20), color: fontColor || '#888' }
  return (
    <ClickArea
      action={link}
      style={[
        styles.entry,
        { paddingVertical: scaled(config.topBottomPadding, 32), backgroundColor: gridBackgroundColor },
      ]}
    >
      {url ? <Picture source={url} fit="contain" style={picture} /> : null}
      <Txt style={[styles.caption, caption]}>{getLocaleText(title, langJson, currentLanguage())}</Txt>
      {badge ? (
        <View style={styles.badge}>
          <Txt style={styles.badgeText}>{badge}</Txt>
        </View>
      ) : null}
    </ClickArea>
  )
}

/**
 * The badge is positioned absolutely, so it overlaps the entry without moving image or caption.
 * Its minimum width equals its height, which keeps one digit round and lets longer text widen the
 * pill.
 */
const styles = StyleSheet.create({
  title: { ...type.subtitle, marginVertical: space.s },
  divider: { height: 1, marginVertical: space.s, backgroundColor: colors.line },
  row: { flexDirection: 'row', alignItems: 'center' },
  cell: { minWidth: tpx(60) },
  entry: { alignItems: 'center' },
  caption: { textAlign: 'center' },
  badge: {
    position: 'absolute',
    top: tpx(2),
    right: tpx(10),
    minWidth: tpx(16),
    height: tpx(16),
    paddingHorizontal: space.xs,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.pill,
    backgroundColor: colors.danger,
  },
  badgeText: { fontSize: tpx(11), lineHeight: tpx(14), color: '#fff' },
})
