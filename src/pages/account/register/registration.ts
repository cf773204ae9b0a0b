import { createState } from '@/base/listeners'
import type { ShopInfor } from '@/config/stateTypes'
import type { mainApi } from '@/services/mainApi'
import type { AreaNode, MemberRegistParam } from '@/services/mainApi/types'

import { diallingCodesOf } from './diallingCodes'
import { isEmailAddress, missing, minPasswordLength, type ValidationError } from '../validation'

export interface Option {
  label: string
  value: string
}

export interface RegistrationValues {
  username: string
  password: string
  phoneNo: string
  smsCode: string
  email: string
  defaultCountryCode: string
  sourceCode: string
}

export interface LoadedOptions {
  options: Option[]
  status: 'loading' | 'loaded' | 'failed'
}

export interface RegistrationState {
  values: RegistrationValues
  dialCode: string
  destinations: LoadedOptions
  sources: LoadedOptions
}

type Api = Pick<typeof mainApi, 'queryAddressCountryList' | 'getCustomerSource' | 'verifyMemberPhoneExists'>

const maxPhoneNoLength = 11

const digitsOf = (text: string) => text.replace(/\D/g, '')

/** Shortens a number to the limit. A leading 0 goes first, since it isn't dialled after a dialling code. */
function shortenNumber(digits: string): string {
  const hasExtraZero = digits.length > maxPhoneNoLength && digits.startsWith('0')
  return digits.slice(hasExtraZero ? 1 : 0).slice(0, maxPhoneNoLength)
}

/** Whether a phone number is valid for its dialling code. The checks for Japan and Taiwan accept many formats. */
export function isPhoneNumber(number: string, dialCode: string): boolean {
  const country = dialCode.replace('+', '')
  if (country === '81') return /\d{8,}$/.test(number.replace(/[\s-]/g, ''))
  if (country === '886') return digitsOf(number).length >= 8
  return /^(?:\+?[0-9] ?){6,14}[0-9]$/.test(number)
}

const shorterNames = [
  ['中国台灣', '台灣'],
  ['中國臺灣', '臺灣'],
  ['中国香港', '香港'],
  ['中國澳門', '澳門'],
  ['中国澳门', '澳门'],
]

export function destinationLabel({ divisionName = '', aliasName }: AreaNode, language: string): string {
  if (!language.startsWith('zh')) return divisionName
  const full = !aliasName || aliasName === divisionName ? divisionName : `${divisionName}(${aliasName})`
  return shorterNames.reduce((label, [long, short]) => label.replace(long, short), full)
}

/**
 * Finds the destination that matches a dialling code such as "(+886) 臺灣". Names in simplified and traditional Chinese
 * match each other.
 */
export function findDestination(
  dialling: Option | undefined,
  destinations: Option[],
  traditionalized: (text: string) => string,
): Option | undefined {
  const name = dialling?.label.replace(/\([^)]*\)/g, '').trim()
  if (!name) return undefined
  const traditionalName = traditionalized(name)
  return destinations.find(({ label }) => {
    const traditional = traditionalized(label)
    return (
      traditional.includes(traditionalName) ||
      traditional.includes(name) ||
      traditionalName.includes(traditional)
    )
  })
}

/**
 * State and rules of the registration with a phone number. Selecting a dialling code also selects a destination, which
 * the member can change.
 */
export function createRegistration(shop: ShopInfor, language: string, api: Api) {
  const settings = shop.offiaccountFollowData?.otherJson
  const needsSmsCode = Number(shop.openSmsVerify) === 1
  const hasSourceField = !settings?.regForm?.hiddenSourceSelect
  const dialCodes: Option[] = diallingCodesOf(language).map(({ code, name }) => ({
    value: code,
    label: `(+${code}) ${name}`,
  }))

  const {
    state,
    patch: change,
    get,
    subscribe,
  } = createState<RegistrationState>({
    values: {
      username: '',
      password: '',
      phoneNo: '',
      smsCode: '',
      email: '',
      defaultCountryCode: '',
      sourceCode: '',
    },
    dialCode: String(settings?.defaultPhoneFix || '886'),
    destinations: { options: [], status: 'loading' },
    sources: { options: [], status: 'loading' },
  })
  const set = (values: Partial<RegistrationValues>) => change({ values: { ...state.values, ...values } })

  // The selected country. Several countries share a dialling code, so the code alone is not enough.
  let selectedDialling: Option | undefined
  let traditionalized = (text: string) => text
  function suggestDestination() {
    const dialling = selectedDialling ?? dialCodes.find(({ value }) => value === state.dialCode)
    const match = findDestination(dialling, state.destinations.options, traditionalized)
    if (match) set({ defaultCountryCode: match.value })
  }

  function selectDialCode(option: Option) {
    selectedDialling = option
    change({ dialCode: option.value })
    suggestDestination()
  }

  async function load(name: 'destinations' | 'sources', fetchOptions: () => Promise<Option[]>) {
    change({ [name]: { options: [], status: 'loading' } })
    try {
      change({ [name]: { options: await fetchOptions(), status: 'loaded' } })
    } catch (error) {
      console.warn(`The ${name} failed to load:`, String(error))
      change({ [name]: { options: [], status: 'failed' } })
    }
  }

  async function loadDestinations() {
    await load('destinations', async () => {
      const [reply, script] = await Promise.all([
        api.queryAddressCountryList({
          param: { returnAliasName: false, parentId: 0, status: 1, divisionLevel: 1 },
        }),
        import('@/base/chineseScript'),
      ])
      traditionalized = script.traditionalized
      if (!reply?.data) throw new Error(reply?.msg || 'no list')
      return reply.data.map((area) => ({
        value: String(area.code ?? ''),
        label: destinationLabel(area, language),
      }))
    })
    suggestDestination()
  }

  const loadSources = () =>
    load('sources', async () => {
      const reply = await api.getCustomerSource({})
      if (!reply?.data && !reply?.success) throw new Error(reply?.msg || 'no list')
      return reply.data?.renderParams?.source ?? []
    })

  /** Whether the member must select a referral source. Some shops have none. */
  const needsSource = () =>
    hasSourceField && (state.sources.status !== 'loaded' || state.sources.options.length > 0)

  const trimmed = () => {
    const { username, password, phoneNo, email, ...others } = state.values
    return {
      ...others,
      username: username.trim(),
      password: password.trim(),
      phoneNo: phoneNo.trim(),
      email: email.trim(),
    }
  }

  return {
    needsSmsCode,
    hasSourceField,
    dialCodes,
    get,
    subscribe,
    set,
    /**
     * Sets the phone number. A pasted or autofilled number may start with a dialling code, which is then selected and
     * removed.
     */
    setPhoneNo(text: string) {
      const international = /^\s*(?:\+|00)(.*)/.exec(text)?.[1]
      if (international !== undefined) {
        const digits = digitsOf(international)
        const [dialling] = dialCodes
          .filter(({ value }) => digits.startsWith(value))
          .sort((one, other) => other.value.length - one.value.length)
        // While the dialling code is incomplete, the input stays unchanged.
        if (!dialling) return set({ phoneNo: text })
        if (dialling.value !== state.dialCode) selectDialCode(dialling)
        return set({ phoneNo: shortenNumber(digits.slice(dialling.value.length)) })
      }
      const digits = digitsOf(text)
      const hasDialCode = digits.length > maxPhoneNoLength && digits.startsWith(state.dialCode)
      set({ phoneNo: shortenNumber(hasDialCode ? digits.slice(state.dialCode.length) : digits) })
    },
    selectDialCode,
    loadDestinations,
    loadSources,

    /** Returns the phone number with its dialling code, or an empty string if there is no number. */
    fullPhoneNo: () => state.values.phoneNo && state.dialCode + state.values.phoneNo,

    /** Whether the back end accepts the phone number. If it doesn't, the request layer shows the reason. */
    async checkPhoneReal(shopId: string): Promise<boolean> {
      const phoneNo = state.dialCode + state.values.phoneNo
      return Boolean((await api.verifyMemberPhoneExists({ param: { shopId, phoneNo } }))?.success)
    },

    validate(): ValidationError | undefined {
      const { username, password, phoneNo, email, smsCode, defaultCountryCode, sourceCode } = trimmed()
      const notSelected = (field: string) => ({ text: 'common.formCheck.pleaseSelect{field}', field })
      if (!username) return missing('text.account')
      if (!password) return missing('text.password')
      if (password.length < minPasswordLength) return { text: 'messages.passwordTooShort' }
      if (!phoneNo) return missing('text.phoneNumber')
      if (!email) return missing('text.email')
      if (!isPhoneNumber(phoneNo, state.dialCode)) return { text: 'common.formCheck.pleaseInputCorrectPhone' }
      if (needsSmsCode && !smsCode) return missing('text.smsCode')
      if (!defaultCountryCode) return notSelected('text.destination')
      if (needsSource() && !sourceCode) return notSelected('text.source')
      if (!isEmailAddress(email)) return { text: 'common.formCheck.pleaseInputCorrectEmail' }
    },

    /** Returns the request data of the registration. */
    param(): MemberRegistParam {
      const { username, password, sourceCode, ...others } = trimmed()
      return {
        ...others,
        account: username,
        passwd: password,
        confirmPasswd: password,
        phoneNo: state.dialCode + others.phoneNo,
        smsCode: needsSmsCode ? others.smsCode : null,
        source: hasSourceField ? sourceCode : '',
        inviteCode: '',
        csPersonCode: '',
        shopId: shop.id,
      }
    },
  }
}
