/*
 * Builds the group of picker samples: selects, sheets, options loaded by page, radio buttons,
 * categories and pagination. Each sample is a component that holds the chosen value and hands it
 * back to its pickers, so a choice travels through the change callback into state and back as a
 * prop. Data comes from arrays in this module, partly behind a delay or a rejected promise, so
 * that loading and error states can be seen without a server.
 */
import { useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import type { PopupHandle } from '../../overlays/popupHandle'
import { Press } from '../../Press'
import { CategoriesPopupSelect } from '../../select/CategoriesPopupSelect'
import { CustomerPicker } from '../../select/CustomerPicker'
import { FetchOption } from '../../select/FetchOption'
import { OptionSearch } from '../../select/OptionSearch'
import { Pagination } from '../../select/Pagination'
import { RadioGroup } from '../../select/RadioGroup'
import { SearchableOptionSheet } from '../../select/SearchableOptionSheet'
import { SelectPicker } from '../../select/SelectPicker'
import type { SearchData } from '../../select/optionPicker'
import { colors, radius, space, type } from '../../style'
import { Txt } from '../../Txt'
import type { KitGroup } from '../KitPage'

/**
 * Never rejects, so it adds a delay and no failures of its own.
 */
const wait = (time: number) => new Promise((resolve) => setTimeout(resolve, time))
/**
 * Written as pairs to keep the list short, then turned into options. The order matters: `Regions`
 * starts with the first entry.
 */
const countries = [
  ['TW', 'Taiwan'],
  ['HK', 'Hong Kong'],
  ['JP', 'Japan'],
  ['KR', 'South Korea'],
  ['SG', 'Singapore'],
  ['MY', 'Malaysia'],
  ['TH', 'Thailand'],
  ['VN', 'Vietnam'],
  ['AU', 'Australia'],
  ['US', 'United States'],
  ['CA', 'Canada'],
  ['GB', 'United Kingdom'],
].map(([value, label]) => ({ value, label }))

/**
 * Makes TP1 to TP65. The labels have three lines, so pickers must cope with options higher than
 * one line.
 */
const outlets = Array.from({ length: 65 }, (_, index) => ({
  value: `TP${index + 1}`,
  label: `Outlet ${index + 1}\nTaipei, Songshan\nBade Road ${index + 1}`,
}))

/**
 * Plays the server for `FetchOption`. It filters first and cuts the page afterwards, so
 * `totalRecord` counts the matches and not the rows returned. With pages of 20 and no name, page 4
 * takes indexes 60 to 79 and gets the last 5 outlets, while the total stays 65.
 */
async function findOutlets({ name = '', pageNo = 1, pageSize = 50 }: SearchData) {
  await wait(600)
  // Searching for exactly 'offline' makes the request fail, which shows the error state on demand.
  if (name === 'offline') throw new Error('no connection')
  // Ignores case and looks through the whole label, including the address, so 'songshan' finds all
  // 65. An empty name matches everything.
  const found = outlets.filter(({ label }) => label.toLowerCase().includes(name.toLowerCase()))
  const dataList = found.slice((pageNo - 1) * pageSize, pageNo * pageSize)
  return { success: true, data: { dataList, totalRecord: found.length } }
}

/**
 * The first two selects share one country, so a choice in either shows in both. The third always
 * fails to load. The last has a fixed value and is disabled.
 */
function Destinations() {
  const [country, setCountry] = useState('')
  return (
    <View style={styles.column}>
      <SelectPicker
        options={countries}
        value={country}
        onChange={setCountry}
        placeholder="Destination"
        showSearch
      />
      <SelectPicker
        fetchApi={() => wait(1500).then(() => countries)}
        value={country}
        onChange={setCountry}
        placeholder="Destination, loaded"
      />
      <SelectPicker
        fetchApi={() => Promise.reject(new Error('no connection'))}
        onChange={setCountry}
        placeholder="Destination, without a connection"
      />
      <SelectPicker options={countries} value="JP" onChange={setCountry} disabled />
    </View>
  )
}

/**
 * Shows a single choice, a multiple choice and a picker without options.
 */
function Pickers() {
  // A string, while the values in `cards` are numbers. 'Passport' appears as chosen as long as the
  // picker matches '2' with 2.
  const [card, setCard] = useState('2')
  // An array, because this picker takes several values. With 5 per page, the 12 countries make
  // pages of 5, 5 and 2, and both initial choices are on the first.
  const [countriesChosen, setCountriesChosen] = useState(['TW', 'JP'])
  return (
    <View style={styles.column}>
      <View style={styles.field}>
        <CustomerPicker
          options={cards}
          value={card}
          onChange={setCard}
          mutiple={false}
          placeholder="Card type"
        />
      </View>
      <View style={styles.field}>
        <CustomerPicker
          options={countries}
          value={countriesChosen}
          onChange={setCountriesChosen}
          search
          pagination
          pageSize={5}
          placeholder="Countries"
        />
      </View>
      <View style={styles.field}>
        <CustomerPicker placeholder="Coupon" emptyTip="No coupon for this order" />
      </View>
    </View>
  )
}

/**
 * Without `first`, the initial filter is false, which stands for no initial search. With "Outlet
 * 42", the filter matches exactly one outlet. In the search form, typing updates the search data
 * and Enter submits it.
 */
function Outlets({ first }: { first?: string }) {
  // Holds the code, such as TP42, which is shown below the picker once it isn't empty.
  const [outlet, setOutlet] = useState('')
  return (
    <View style={styles.field}>
      <FetchOption
        fetchApi={findOutlets}
        initFetchDataFilter={() => (first ? { name: first } : false)}
        mutiple={false}
        pagination
        pageSize={20}
        placeholder="Pick-up outlet"
        onChange={setOutlet}
        renderSearchForm={({ name = '' }, submit, setSearch) => (
          <OptionSearch
            value={name}
            onChangeText={(text) => setSearch({ name: text })}
            onEnter={submit}
            placeholder="Outlet"
          />
        )}
      />
      {outlet ? <Txt style={styles.code}>{outlet}</Txt> : null}
    </View>
  )
}

/**
 * The sheet stays mounted beside the button that opens it through the ref.
 */
function Regions() {
  const sheet = useRef<PopupHandle>(null)
  // Keeps the whole option, since `onSelect` hands one over. The button needs its label and the
  // sheet its value.
  const [region, setRegion] = useState(countries[0])
  return (
    <>
      <Press onPress={() => sheet.current?.open()} style={styles.field}>
        <Txt>{region.label}</Txt>
      </Press>
      <SearchableOptionSheet
        ref={sheet}
        title="Destination"
        options={countries}
        selectedValue={region.value}
        onSelect={setRegion}
        searchable
      />
    </>
  )
}

/**
 * Three groups share one value, so a choice in the first or second moves the mark in all of them,
 * even in the disabled one.
 */
function Radios() {
  const [tax, setTax] = useState('1')
  // 'Later' is disabled by itself, to tell a single blocked option from a blocked group.
  const options = [
    { text: 'Tax included', value: '1' },
    { text: 'Without tax', value: '0' },
    { text: 'Later', value: '2', disabled: true },
  ]
  return (
    <View style={styles.column}>
      <RadioGroup options={options} value={tax} onChange={setTax} />
      <RadioGroup options={options} value={tax} onChange={setTax} size="large" theme="danger" />
      <RadioGroup options={options} value={tax} onChange={setTax} direction="vertical" disabled />
    </View>
  )
}

/**
 * Keeps the name of the chosen category; it is empty at first, so the placeholder state shows.
 */
function Category() {
  const [name, setName] = useState('')
  return (
    <View style={styles.field}>
      <CategoriesPopupSelect value={name} onValueChange={setName} />
    </View>
  )
}

/**
 * Covers a page in the middle, an empty result and a page size that can change. With 500 entries,
 * a size of 20 makes 25 pages, and 50 would make 10.
 */
function Pages() {
  const [size, setSize] = useState(20)
  return (
    <View style={styles.column}>
      <Pagination total={95} current={5} />
      <Pagination total={0} showIcon />
      <Pagination total={500} pageSize={size} showPageSize onPageSizeChange={setSize} />
    </View>
  )
}

/**
 * Declared after `Pickers`, which reads it when it renders and so finds it ready.
 */
const cards = [
  { value: 1, label: 'Identity card' },
  { value: 2, label: 'Passport' },
  { value: 3, label: 'Residence permit' },
]

/**
 * `Outlets` appears twice with different props, so it is wrapped in functions; samples without
 * props are passed directly. The titles serve as React keys in `KitPage`, and an object can't hold
 * the same one twice.
 */
const group: KitGroup = {
  title: 'Pickers',
  samples: {
    'Select: with search, loading, with an error, disabled': Destinations,
    'Select in a sheet: one option, several, none available': Pickers,
    'Options loaded page by page': () => <Outlets />,
    'Options loaded page by page, with an initial selection': () => <Outlets first="Outlet 42" />,
    'Option sheet': Regions,
    'Radio buttons': Radios,
    'Goods category': Category,
    Pagination: Pages,
  },
}
export default group

const styles = StyleSheet.create({
  column: { gap: space.m },
  field: {
    minHeight: 44,
    justifyContent: 'center',
    paddingHorizontal: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.surface,
  },
  code: { ...type.caption, color: colors.textFaint, paddingBottom: space.s },
})
