/*
 * Specifies the small language of page designs: which expressions have a value, which syntax and
 * names are refused, and what scripts may change. Expressions run against `names`; scripts also
 * get a `config`, which `run` returns after the script has changed it in place.
 */
import { evaluateExpression, runScript } from './expression'

/**
 * `key` holds a forbidden name, so that `bindData[bindData.key]` tests keys known only at run
 * time.
 */
const bindData = {
  user: { id: '7', level: 2, tags: ['vip'], 'home city': '台北' },
  key: 'constructor',
  empty: null,
}
const names = { bindData, double: (value: number) => value * 2 }

// In the first row, `-4 % 3` is -1, so the sum is 1 + 6 + 1 = 8. The id is the string "7": it
// equals 7 with `==` but not with `===`, so the fifth row goes on to `bindData.empty` and gives
// `null`.
test.each<[string, unknown]>([
  ['1 + 2 * 3 - -4 % 3', 8],
  ['(1 + 2) * 3 / 2', 4.5],
  ['"a" + 1 + \'b\'', 'a1b'],
  ['bindData.user.level >= 2 && bindData.user.id == 7', true],
  ['bindData.user.id === 7 || bindData.empty', null],
  ['!bindData.user.name ? "guest" : bindData.user.name', 'guest'],
  ['bindData.user["home city"] + bindData["user"].tags[0] + bindData.user.tags.length', '台北vip1'],
  ['double(bindData.user.level) != 4', false],
  ['bindData.user.toString', undefined],
])('evaluates %s', (text, value) => expect(evaluateExpression(text, names)).toEqual(value))

// An inherited member such as `bindData.user.toString` reads as `undefined`, but an unknown bare
// name such as `toString` throws.
test.each([
  'bindData.user.name.first',
  'bindData.empty.id',
  'window',
  'toString',
  'bindData.constructor',
  'bindData[bindData.key]',
  'bindData["__pro" + "to__"]',
  'double.name',
  'bindData.user.tags.join("")',
  'double(2)(3)',
  'bindData.user.level = 3',
  'this',
  '[1]',
  '1 | 2',
  'bindData?.user',
  '1; 2',
  'bindData.',
])('throws for %s', (text) => expect(() => evaluateExpression(text, names)).toThrow())

describe('scripts', () => {
  const run = (script: string, config: Record<string, unknown>) => {
    runScript(script, { ...names, config })
    return config
  }

  test('change `config`', () => {
    const script = `config.text = config.text + "!"; config.style.width = bindData.user.level > 1 ? 20 : 10;
      config.items[1] = double(4);`
    expect(run(script, { text: 'Hi', style: {}, items: [1, 2] })).toEqual({
      text: 'Hi!',
      style: { width: 20 },
      items: [1, 8],
    })
  })

  test('never change the data of the page design', () => {
    // The later assignments change the copy in `config.user`, including its nested `tags`, and
    // leave `bindData` as it was.
    const config = run('config.user = bindData.user; config.user.id = ""; config.user.tags[0] = ""', {})
    expect(config).toEqual({ user: { ...bindData.user, id: '', tags: [''] } })
    expect(bindData.user).toMatchObject({ id: '7', tags: ['vip'] })
  })

  test.each([
    'bindData.user.id = 1',
    'config = 1',
    'config.a += 1',
    'config.a++',
    'config.__proto__.seen = 1',
    'config["constructor"] = 1',
    'config.text.size = 1',
    'config.missing.size = 1',
    'double(config).a = 1',
  ])('stop at %s and keep the changes made before', (statement) => {
    const config: Record<string, unknown> = { a: 1, text: 'x' }
    // `done` proves that the script ran up to the statement, and the missing `late` that it
    // stopped there.
    expect(() => run(`config.done = true; ${statement}; config.late = true`, config)).toThrow()
    expect(config).toEqual({ a: 1, text: 'x', done: true })
    // `toHaveProperty` also finds inherited members, so this fails if a script has reached
    // `Object.prototype`.
    expect({}).not.toHaveProperty('seen')
  })
})
