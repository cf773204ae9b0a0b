const picture = '/storage/goods/1-2.svg'

/** PDD orders that are part of the order page, with most keys in camel case. */
export const pddStart = [
  {
    orderSn: '240501-1001',
    orderStatusPrompt: '待收货',
    trackingNumber: 'PDDSF1001',
    orderGoods: [
      { goodsName: '棉质T恤', goods_price: 1290, goods_number: 2, thumbUrl: picture, spec: '白色 M' },
      { goodsName: '帆布袋{大号};米色', goods_price: 510, goods_number: 1, thumbUrl: picture },
    ],
  },
  {
    orderSn: '240501-1002',
    orderStatusPrompt: '待发货',
    orderGoods: [
      { goodsName: '保温杯', goods_price: 3990, goods_number: 1, thumbUrl: picture, spec: '500ml' },
    ],
  },
]

/**
 * PDD orders that the order page requests later, with keys in snake case: a known order with a new state, and an order
 * without goods.
 */
export const pddLater = [
  { order_sn: '240501-1002', order_status_prompt: '待收货', tracking_number: 'PDDSF1002', order_goods: [] },
  { order_sn: '240420-1003', order_status_prompt: '交易关闭', order_goods: null },
]

const entry = (productName: string, unitPrice: string, quantity: number, ...spec: [string, string][]) => ({
  productName,
  imageUrl: picture,
  unitPrice,
  quantity,
  specInfoModel: { specItems: spec.map(([specName, specValue]) => ({ specName, specValue })) },
})

/** Orders at 1688 and Taobao, one list per page of results. */
export const buyerPages = [
  [
    {
      id: '123',
      status: 'waitbuyerreceive',
      statusLabel: '等待买家收货',
      sumPayment: 9000,
      orderEntries: [entry('收纳盒', '3000', 3, ['颜色', '透明'], ['规格', '大号'])],
    },
    {
      id: '124',
      status: 'waitbuyerreceive',
      statusLabel: '等待买家收货',
      sumPayment: '12800',
      orderEntries: [entry('儿童雨衣', '6400', 2, ['尺码', '110'])],
    },
  ],
  [
    {
      id: '125',
      status: 'cancel',
      statusLabel: '交易关闭',
      sumPayment: 1250,
      orderEntries: [entry('数据线', '1250', 1)],
    },
  ],
]

/** Waybill numbers by order id. Other orders have no parcels. */
export const buyerParcels: Record<string, string[]> = {
  '123': ['SF1'],
  '124': ['YT2401', 'YT2402', 'YT2403'],
}

const ware = (wareName: string, num: number) => ({ wareName, num, imageUrl: picture })

export const jdWaiting = [
  {
    orderId: '30011',
    shouldPay: '59.90',
    orderStatusInfo: { orderStatusName: '等待收货' },
    wareInfoList: [ware('机械键盘', 2), ware('腕托', 1)],
  },
]
export const jdAll = [
  ...jdWaiting,
  {
    orderId: '30012',
    shouldPay: 128,
    orderStatusInfo: { orderStatusName: '已完成' },
    wareInfoList: [ware('台灯', 1)],
  },
]
export const jdOlder = [
  { orderId: '30013', orderStatusInfo: { orderStatusName: '已取消' }, wareInfoList: [], title: '鼠标垫' },
]
