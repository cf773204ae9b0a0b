/*
 * Checks the text helpers with edge cases: placeholders and paths without a value, unusual white
 * space, and input that isn't a string.
 */
import { firstToUpper1, isPhoneNumberString, readPath, renderStrTemplate, trimAll } from './text'

/**
 * Zero and false must be printed while null becomes empty, and the key with a dot can only be
 * reached in quotes and brackets.
 */
const data = { user: { name: 'Mei', level: 0, vip: false, email: null, tags: ['new'], 'home.city': '台北' } }

// A placeholder needs at least one character between its braces, so "$5", "${}" and "{x}" stay as
// they are. Inherited properties such as constructor count as missing.
test.each([
  ['Hi ${user.name}, $5 ${} {x}', 'Hi Mei, $5 ${} {x}'],
  ['${ user . name }', 'Mei'],
  ['${user.level}/${user.vip}', '0/false'],
  ['[${user.email}${user.address.city}${nobody}]', '[]'],
  ['[${user.constructor}${user.name.constructor}]', '[]'],
])('fills in %p', (template, text) => expect(renderStrTemplate(template, data)).toBe(text))

test('removes placeholders if there is no data', () => {
  expect(renderStrTemplate('a${b.c}', undefined)).toBe('a')
})

test('reads paths with indexes and quoted keys', () => {
  expect(readPath(data, 'user.tags[0]')).toBe('new')
  expect(readPath(data, 'user["home.city"]')).toBe('台北')
  expect(readPath(data, 'user.tags[3].name')).toBeUndefined()
})

test('removes spaces and capitalises', () => {
  // The no-break space and the ideographic space count as white space, too.
  expect(trimAll(' a\t b\n\u00a0c\u3000')).toBe('abc')
  expect([trimAll(5), trimAll(null)]).toEqual([5, ''])
  expect(['  text', 'a b', '  '].map(firstToUpper1)).toEqual(['Text', 'A b', ''])
})

// Digits, lower-case letters and parentheses pass; a plus sign, a space, an empty string or a
// number doesn't.
test.each([
  ['0912345678', true],
  ['(886)912', true],
  ['+886912', false],
  ['09 12', false],
  ['', false],
  [912345678, false],
])('%p is a phone number: %p', (value, expected) => expect(isPhoneNumberString(value)).toBe(expected))
