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

/** A cargo type, freight type or carrier. Quotes contain its `value`, queries its `label`. */
export interface RouteOption extends ServiceAttrOption {
  label: string
  value: string
}

/** Whether the member pays before or after packing. */
export interface ProcessingOption {
  text: string
  label: string
  value: number
}

/** The member's selections and input. Amounts stay as typed. */
export interface FormValues extends Declaration {
  orderProcessed: number
  cargoType: string
  freightType: string
  carrierCode: string
  productId: Id
  /** Set by the last quote; a new product has none. */
  serviceProductId?: Id
  buyerMessage: string
  collectionPrice: string
  integral: string
  /** "1" if tax is included, "0" if not. */
  taxMode: string
  compensationPrice: string
  userCouponId: Id
}

/** The customs rules of a country. Limits of 0 don't apply. */
export interface DeclareDefaultInfo {
  /** Maps fields to whether they are visible. Missing fields are visible. */
  declarationVisibleConfig?: Record<string, boolean | undefined>
  declarationItemName_ActiveFlag?: boolean
  declarationItemName_MaxLength?: Amount
  declarationItemName_MinLength?: Amount
  declarationItemNameEn_ActiveFlag?: boolean
  declarationItemNameEn_MaxLength?: Amount
  declarationItemNameEn_MinLength?: Amount
  /** Limits of the number itself, not of its length. */
  declarationItemQt_MaxLength?: Amount
  declarationItemQt_MinLength?: Amount
  declarationItemPrice_MaxLength?: Amount
  declarationItemPrice_MinLength?: Amount
  declarationItemTotalPrice_Min?: Amount
  declarationItemTotalPrice_Max?: Amount
  declarationItemDefaultPrice?: Amount
  declarationItemName_Default?: string
  /** Default of the English name, despite "Cn". */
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
  /** `{}` until there is one. */
  address: UserAddress
  parcels: MemberPackage[]
  cargoTypes: RouteOption[]
  freightTypes: RouteOption[]
  carriers: RouteOption[]
  products: ServiceProduct[]
  processingOptions: ProcessingOption[]
  /** The form's values after the member's last selection of a route for this address and these parcels. */
  selectedRoute?: FormValues
  /** The carrier that the member has selected. Its description isn't shown for automatic selections. */
  selectedCarrier?: RouteOption
  logisticService?: LogisticService
  quotation: Quotation
  /** `undefined` until they have loaded. */
  coupons?: UserCoupon[]
  taxProductId: Id
  compensationProductId: Id
  destinationCountry: DestinationCountry
  declareDefaultInfo: DeclareDefaultInfo
  shop: { id?: Id; defaultCurrencySymbol?: string }
  /** `undefined` until they have loaded. */
  usablePoints?: number
  /** Data that failed to load, besides address, route, price and coupons. */
  missing: ('shop' | 'points' | 'photos' | 'contents')[]
  /** Whether the recipient of this address has passed the real-name check. */
  isRealNameVerified: boolean
  /** Whether something has changed whose quote is still loading. */
  isLoading: boolean
  isLoadingService: boolean
  /** The step that failed to load, which may prevent the member from continuing. */
  failedRun?: 'address' | 'route' | 'price' | 'coupons'
  /** Number of failed validations of the declaration. */
  failedValidations: number
}
