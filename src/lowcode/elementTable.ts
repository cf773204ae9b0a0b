/*
 * Fills the registry of element types as a side effect of being imported, and exports nothing.
 * Lookups raise the first letter of a design's `type`, so `imageGrid` finds `ImageGrid`: the keys
 * are part of the design format, and renaming one breaks designs that use it. With
 * `readsByConfig`, an element is drawn again only when data at the paths in its configuration
 * changes; without it, each new data object redraws the element.
 */
import { Banner } from './elements/Banner'
import { OriginalComponentsItem } from './elements/builtin/OriginalComponentsItem'
import { Col } from './elements/Col'
import { DiyDesign } from './elements/DiyDesign'
import { GridCategory } from './elements/GridCategory'
import { IconItem } from './elements/IconItem'
import { ImageItem } from './elements/ImageItem'
import { Row } from './elements/Row'
import { TextItem } from './elements/TextItem'
import { registerElements } from './ElementView'

/**
 * All element types by component name. Small views that most designs use are bundled (`view`), the others are loaded on
 * demand (`load`). Features register their views in `app/featureViews.ts`.
 */
registerElements({
  TextItem: { inside: ['page', 'layout'], readsByConfig: true, view: TextItem },
  ImageItem: { inside: ['page', 'layout'], readsByConfig: true, view: ImageItem },
  IconItem: { inside: ['layout'], readsByConfig: true, view: IconItem },
  Row: { inside: ['layout'], readsByConfig: true, view: Row },
  Col: { inside: ['layout'], readsByConfig: true, view: Col },
  DiyDesign: { inside: ['page'], readsByConfig: true, view: DiyDesign },
  Banner: {
    inside: ['page', 'layout'],
    view: Banner,
    // A missing or empty `imageConfigs` gives `undefined` instead of an error.
    firstPicture: ({ imageConfigs }) => imageConfigs?.[0]?.url,
  },
  ImageGrid: {
    inside: ['page'],
    readsByConfig: true,
    // `load` must resolve to the component itself, not to the module, hence the `then`.
    load: () => import('./elements/ImageGrid').then((file) => file.ImageGrid),
  },
  GridCategory: { inside: ['page', 'layout'], readsByConfig: true, view: GridCategory },
  RowCategory: {
    inside: ['page'],
    // `readsByConfig` is left out, so new page data redraws this element even if its configuration
    // names no path. Set the flag only for a view that reads no other data, or it will show old
    // values.
    load: () => import('./elements/RowCategory').then((file) => file.RowCategory),
  },
  ArticleScroller: {
    inside: ['page', 'layout'],
    readsByConfig: true,
    load: () => import('./elements/notices/ArticleScroller').then((file) => file.ArticleScroller),
  },
  OriginalComponentsItem: { inside: ['page', 'layout'], view: OriginalComponentsItem },
  LowCodeLayoutGoodsCard: {
    inside: ['page', 'layout'],
    load: () => import('./elements/goods/LowCodeLayoutGoodsCard').then((file) => file.LowCodeLayoutGoodsCard),
  },
  WebView: {
    inside: ['page'],
    // The key differs from the component's name: designs say `webView`, while the component is
    // called `WebViewItem`.
    load: () => import('./elements/WebViewItem').then((file) => file.WebViewItem),
  },

  // Pages render the following types themselves. Custom layouts may contain `ListCategory`, too.
  DesignHeader: {
    inside: [],
    // The empty `inside` allows neither pages nor layouts to list this type as an element.
    // `PageHeader` asks for it by name.
    load: () => import('./elements/DesignHeader').then((file) => file.DesignHeader),
  },
  HeaderBar: { inside: [], load: () => import('./elements/HeaderBar').then((file) => file.HeaderBar) },
  ListCategory: {
    inside: ['layout'],
    load: () => import('./elements/tabs/ListCategory').then((file) => file.ListCategory),
  },
  BottomListTabViews: {
    inside: [],
    load: () => import('./elements/tabs/BottomListTabViews').then((file) => file.BottomListTabViews),
  },

  // Built-in views that a design uses by name.
  ProductTabs: {
    inside: ['byName'],
    load: () => import('./elements/builtin/ProductTabs').then((file) => file.ProductTabs),
  },
  NoticesBar: {
    inside: ['byName'],
    load: () => import('./elements/notices/NoticesBar').then((file) => file.NoticesBar),
  },
  TaobaoBindLink: {
    inside: ['byName'],
    load: () => import('@/components/taobao/TaobaoBindLink').then((file) => file.TaobaoBindLink),
  },
  FavoritedCard: {
    inside: ['byName'],
    load: () => import('./elements/builtin/FavoritedCard').then((file) => file.FavoritedCard),
  },
  PackageStateCard: {
    inside: ['byName'],
    load: () => import('./elements/builtin/PackageStateCard').then((file) => file.PackageStateCard),
  },
})
