import type {
  Amount,
  Declaration,
  DestinationCountry,
  Id,
  LogisticService,
  MemberPackage,
  Quotation,
  ServiceAttrOption,
  ServiceProduct,
  UserAddress,
  UserCoupon,
} from '@/services/mainApi/types'

/**
 * A cargo type, freight type or carrier. Requests for a quote contain its `value`, requests for options its `label`.
 */
export interface RouteOption extends ServiceAttrOption {
  label: string
  value: string
}

/** An option for `orderProcessed`. */
export interface ProcessingOption {
  text: string
  label: string
  value: number
}

/** The member's selections and input. Amounts stay as typed. */
export interface FormValues extends Declaration {
  /** How the warehouse packs the order, which also decides whether it is paid before or after packing. */
  orderProcessed: number
  cargoType: string
  freightType: string
  carrierCode: string
  productId: Id
  /** Returned with each quote. Empty after a change of the product, until its quote has loaded. */
  serviceProductId?: Id
  buyerMessage: string
  collectionPrice: string
  integral: string
  /** "1" if tax is included, "0" if not. */
  taxMode: string
  compensationPrice: string
  userCouponId: Id
}

/** The customs rules of a country. A limit of 0 means no limit. */
export interface DeclareDefaultInfo {
  /** Maps fields to whether they are visible. Missing fields are visible. */
  declarationVisibleConfig?: Record<string, boolean | undefined>
  declarationItemName_ActiveFlag?: boolean
  declarationItemName_MaxLength?: Amount
  declarationItemName_MinLength?: Amount
  declarationItemNameEn_ActiveFlag?: boolean
  declarationItemNameEn_MaxLength?: Amount
  declarationItemNameEn_MinLength?: Amount
  /** Despite "Length", the limits of quantity and price apply to the number itself. */
  declarationItemQt_MaxLength?: Amount
  declarationItemQt_MinLength?: Amount
  declarationItemPrice_MaxLength?: Amount
  declarationItemPrice_MinLength?: Amount
  declarationItemTotalPrice_Min?: Amount
  declarationItemTotalPrice_Max?: Amount
  declarationItemDefaultPrice?: Amount
  declarationItemName_Default?: string
  /** Default of the English goods name, despite "Cn". */
  declarationItemCn_Default?: string
  declarationItemQt_Default?: Amount
  declarationItemName_Illustrate?: string
  declarationItemNameEn_Illustrate?: string
  declarationItemQt_Illustrate?: string
  declarationItemPrice_Illustrate?: string
  declarationCurrencyCode?: string
  cargoType_Default?: string
  freightType_Default?: string
  carrier_Default?: string
  disabledAutoSelectedProduct?: boolean
}

export interface FormState {
  formData: FormValues
  /** The selected address; `{}` if there is none. */
  address: UserAddress
  parcels: MemberPackage[]
  cargoTypes: RouteOption[]
  freightTypes: RouteOption[]
  carriers: RouteOption[]
  products: ServiceProduct[]
  processingOptions: ProcessingOption[]
  /** The form's values when the member last selected a route. Reset by a change of the parcels or of the address. */
  selectedRoute?: FormValues
  /** Only set if the member has selected the carrier: its description is shown then. */
  selectedCarrier?: RouteOption
  logisticService?: LogisticService
  quotation: Quotation
  /** `undefined` until the coupons have loaded. */
  coupons?: UserCoupon[]
  taxProductId: Id
  compensationProductId: Id
  destinationCountry: DestinationCountry
  declareDefaultInfo: DeclareDefaultInfo
  shop: { id?: Id; defaultCurrencySymbol?: string }
  /** The member's balance of points. `undefined` until it has loaded. */
  usablePoints?: number
  /** Data that failed to load, besides address, route, price and coupons. */
  missing: ('shop' | 'points' | 'photos' | 'contents')[]
  /** Whether the recipient has passed the real-name check. */
  isRealNameVerified: boolean
  /** Whether a quote, or data that it depends on, is loading. */
  isLoading: boolean
  isLoadingService: boolean
  /** The earliest step that failed to load. */
  failedRun?: 'address' | 'route' | 'price' | 'coupons'
  /** Number of failed validations of the declaration. */
  failedValidations: number
}
