import type { Id } from '@/services/mainApi/types'
import type { TbGlobalItemDetail, TbGlobalSku } from '@/services/mallApi/types'

// Each SKU of an item is a combination of options, such as "red" and "M".

/** The selected value id of each property id. */
export type Choice = Record<string, string>

export interface Option {
  valueId: string
  valueName: string
  image?: string
}

export interface OptionGroup {
  propId: string
  propName: string
  options: Option[]
  hasPictures: boolean
}

export const skuIdOf = ({ skuId, sku_id }: TbGlobalSku): Id | undefined => skuId || sku_id

/** Sorts numeric ids first, in ascending order. They may exceed `Number.MAX_SAFE_INTEGER`. */
export function inKeyOrder(ids: Iterable<string>): string[] {
  const all = [...new Set(ids)]
  const isNumber = (id: string) => /^(0|[1-9]\d*)$/.test(id)
  const numbers = all.filter(isNumber)
  numbers.sort((one, other) => one.length - other.length || (one < other ? -1 : 1))
  return [...numbers, ...all.filter((id) => !isNumber(id))]
}

/** Returns the images of options, by property and value id, such as "20:201". */
export const picturesOf = ({ propertyImageList }: Pick<TbGlobalItemDetail, 'propertyImageList'>) =>
  new Map((propertyImageList ?? []).map(({ properties = '', imageUrl }) => [properties, imageUrl]))

type Pictures = ReturnType<typeof picturesOf>

/** Returns the option groups of an item, those with images first. */
export function optionGroups(skus: TbGlobalSku[], pictures: Pictures): OptionGroup[] {
  const groups = new Map<string, { propName: string; names: Map<string, string> }>()
  for (const { propId, propName = '', valueId, valueName = '' } of skus.flatMap(
    (sku) => sku.properties ?? [],
  )) {
    const group = groups.get(String(propId)) ?? { propName, names: new Map() }
    groups.set(String(propId), group)
    if (!group.names.has(String(valueId))) group.names.set(String(valueId), valueName)
  }
  const all = inKeyOrder(groups.keys()).map((propId): OptionGroup => {
    const { propName, names } = groups.get(propId)!
    const options = inKeyOrder(names.keys()).map((valueId) => ({
      valueId,
      valueName: names.get(valueId)!,
      image: pictures.get(`${propId}:${valueId}`),
    }))
    return { propId, propName, options, hasPictures: options.some(({ image }) => image) }
  })
  return [...all.filter(({ hasPictures }) => hasPictures), ...all.filter(({ hasPictures }) => !hasPictures)]
}

const valueOf = (sku: TbGlobalSku, propId: string) => {
  const property = sku.properties?.find((one) => String(one.propId) === propId)
  return property && String(property.valueId)
}

/** Whether a SKU with this option is in stock, given the selected options of the other groups. */
export function isOptionAvailable(skus: TbGlobalSku[], choice: Choice, propId: string, valueId: string) {
  const selected = Object.entries({ ...choice, [propId]: valueId })
  return skus.some(
    (sku) => Number(sku.quantity) > 0 && selected.every(([prop, value]) => valueOf(sku, prop) === value),
  )
}

/** Returns the selected SKU, once an option of each group is selected. */
export const findSku = (skus: TbGlobalSku[], choice: Choice) =>
  skus.find(({ properties = [] }) =>
    properties.every(({ propId, valueId }) => choice[String(propId)] === String(valueId)),
  )

/** Returns the image of a selected option, or else of the SKU, or else of the item. */
export function currentPicture(
  pictures: Pictures,
  choice: Choice,
  sku: TbGlobalSku | undefined,
  images: string[] = [],
): string | undefined {
  const optionImages = inKeyOrder(Object.keys(choice)).map((propId) =>
    pictures.get(`${propId}:${choice[propId]}`),
  )
  return optionImages.find(Boolean) || sku?.picUrl || images[0]
}

/** Returns the variant as text, in the format of the cart: "red,M". */
export const specsOf = ({ properties = [] }: TbGlobalSku) =>
  properties.map(({ valueDesc, valueName }) => valueDesc || valueName).join(',')
