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

/** A cargo type, freight type or carrier. The back end takes `value` in quotes and `label` in queries. */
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

/** What the member chooses and types. Amounts stay as typed. */
export interface FormValues extends Declaration {
  orderProcessed: number
  cargoType: string
  freightType: string
  carrierCode: string
  productId: Id
  /** From the last quote; a new product has none yet. */
  serviceProductId?: Id
  buyerMessage: string
  collectionPrice: string
  integral: string
  /** "1": tax included, "0": not. */
  taxMode: string
  compensationPrice: string
  userCouponId: Id
}

/** The customs rules of a destination. Limits of 0 and missing ones do not apply. */
export interface DeclareDefaultInfo {
  /** Field name to whether it shows: fields that are not named do. */
  declarationVisibleConfig?: Record<string, boolean | undefined>
  declarationItemName_ActiveFlag?: boolean
  declarationItemName_MaxLength?: Amount
  declarationItemName_MinLength?: Amount
  declarationItemNameEn_ActiveFlag?: boolean
  declarationItemNameEn_MaxLength?: Amount
  declarationItemNameEn_MinLength?: Amount
  /** The highest and lowest values, in spite of their names. */
  declarationItemQt_MaxLength?: Amount
  declarationItemQt_MinLength?: Amount
  declarationItemPrice_MaxLength?: Amount
  declarationItemPrice_MinLength?: Amount
  declarationItemTotalPrice_Min?: Amount
  declarationItemTotalPrice_Max?: Amount
  declarationItemDefaultPrice?: Amount
  declarationItemName_Default?: string
  /** Fills the English name. */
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
  /** Empty until the member has one. */
  address: UserAddress
  parcels: MemberPackage[]
  cargoTypes: RouteOption[]
  freightTypes: RouteOption[]
  carriers: RouteOption[]
  products: ServiceProduct[]
  processingOptions: ProcessingOption[]
  /** The form's values right after the member's last choice of a route for this address and these parcels. */
  picked?: FormValues
  /** The carrier as picked by hand: only then its description shows. */
  pickedCarrier?: RouteOption
  logisticService?: LogisticService
  quotation: Quotation
  /** Not known before they have come. */
  coupons?: UserCoupon[]
  taxProductId: Id
  compensationProductId: Id
  destinationCountry: DestinationCountry
  declareDefaultInfo: DeclareDefaultInfo
  shop: { id?: Id; defaultCurrencySymbol?: string }
  /** Nothing until it is known. */
  usablePoints?: number
  /** What did not load beside address, route and price. */
  missing: ('shop' | 'points' | 'photos' | 'contents')[]
  /** The receiver of this very address has passed the check. */
  isRealNameVerified: boolean
  /** Something has changed and its quote is not there yet. */
  isLoading: boolean
  isLoadingService: boolean
  /** What could not be loaded, and may be the reason why the member cannot go on. */
  failedRun?: 'address' | 'route' | 'price' | 'coupons'
  /** How often the declaration was not good enough to be sent. */
  declarationRefusals: number
}
