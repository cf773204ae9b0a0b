/*
 * Evaluates the expressions and scripts of page designs by walking the syntax tree that jsep
 * parses. `evaluate` dispatches on the node type and calls itself for the operands, passing
 * `names` along as the only scope. Member access, for reading as well as assigning, goes through
 * `resolveMember`, which holds the key checks. `runScript` adds assignments on top: `assign`
 * accepts only targets below `config` and writes to that object in place. Node types and operators
 * that aren't handled throw, so new syntax has to be allowed explicitly.
 */
import assignment, { type AssignmentExpression } from '@jsep-plugin/assignment'
import jsep from 'jsep'

// Page designs contain small expressions and scripts, which come from the server.
// They are interpreted here instead of by `eval`, so that they can only use the names that the caller passes.

export type Names = Record<string, unknown>

// Must run before the first `parse`, since it teaches jsep the assignment operators.
jsep.plugins.register(assignment)

/**
 * Trees are shared by all evaluations of the same text, so the code below must only read them. A
 * text with a syntax error throws before it is stored.
 */
const parsed = new Map<string, jsep.Expression>()
function parse(text: string): jsep.Expression {
  const known = parsed.get(text)
  if (known) return known
  const tree = jsep(text)
  parsed.set(text, tree)
  return tree
}

/**
 * These keys lead from an ordinary value to prototypes and constructors that the whole app shares,
 * and so out of `names`.
 */
const forbiddenKeys = new Set(['__proto__', 'prototype', 'constructor'])

/**
 * `&&` and `||` are missing here because these functions get both operands already evaluated.
 */
const binaryOperators: Record<string, (left: any, right: any) => unknown> = {
  '*': (left, right) => left * right,
  '/': (left, right) => left / right,
  '%': (left, right) => left % right,
  '+': (left, right) => left + right,
  '-': (left, right) => left - right,
  '<': (left, right) => left < right,
  '<=': (left, right) => left <= right,
  '>': (left, right) => left > right,
  '>=': (left, right) => left >= right,
  '==': (left, right) => left == right, // eslint-disable-line eqeqeq
  '!=': (left, right) => left != right, // eslint-disable-line eqeqeq
  '===': (left, right) => left === right,
  '!==': (left, right) => left !== right,
}

function readName(name: string, names: Names) {
  // Only own members count, otherwise `toString` would be found on `Object.prototype`.
  if (!Object.hasOwn(names, name)) throw new Error(`${name} is not defined`)
  return names[name]
}

/** Returns the object and the key that a member expression such as `user.name` refers to. */
function resolveMember(node: jsep.MemberExpression, names: Names): [owner: Names, key: string] {
  if (node.optional) throw new Error('"?." is not supported')
  const owner = evaluate(node.object, names)
  // A computed key is evaluated and turned into a string before the check, so `"__pro" + "to__"`
  // is caught, and the key checked is the key used.
  const key = String(node.computed ? evaluate(node.property, names) : (node.property as jsep.Identifier).name)
  if (forbiddenKeys.has(key)) throw new Error(`"${key}" is not accessible`)
  if (owner === null || owner === undefined) throw new Error(`Cannot read "${key}" of null or undefined`)
  // Keeps `call`, `bind` and other members of the app's functions out of reach.
  if (typeof owner === 'function') throw new Error(`Cannot read "${key}" of a function`)
  return [owner as Names, key]
}

function call({ callee, arguments: args, optional }: jsep.CallExpression, names: Names) {
  // The callee must be a bare name: `tags.join("")` and `double(2)(3)` are refused, so no method
  // or returned function can be called.
  if (callee.type !== 'Identifier' || optional)
    throw new Error('Only functions that the app provides can be called')
  const name = (callee as jsep.Identifier).name
  const callable = readName(name, names)
  if (typeof callable !== 'function') throw new Error(`${name} is not a function`)
  return callable(...args.map((argument) => evaluate(argument, names)))
}

function evaluateBinary({ operator, left, right }: jsep.BinaryExpression, names: Names) {
  // The right side is evaluated only if needed, so `a && a.b` doesn't throw for an empty `a`. As
  // in JavaScript, the result is the operand itself, not a boolean.
  if (operator === '&&') return evaluate(left, names) && evaluate(right, names)
  if (operator === '||') return evaluate(left, names) || evaluate(right, names)
  const compute = binaryOperators[operator]
  if (!compute) throw new Error(`"${operator}" is not supported`)
  return compute(evaluate(left, names), evaluate(right, names))
}

function evaluate(node: jsep.Expression, names: Names): unknown {
  switch (node.type) {
    case 'Literal':
      return (node as jsep.Literal).value
    case 'Identifier':
      return readName((node as jsep.Identifier).name, names)
    case 'MemberExpression': {
      const [owner, key] = resolveMember(node as jsep.MemberExpression, names)
      // Own members include the `length` of arrays and strings. Inherited ones, such as methods,
      // give `undefined` instead of an error.
      return Object.hasOwn(Object(owner), key) ? owner[key] : undefined
    }
    case 'UnaryExpression': {
      const { operator, argument } = node as jsep.UnaryExpression
      if (operator === '!') return !evaluate(argument, names)
      if (operator === '-') return -(evaluate(argument, names) as number)
      throw new Error(`"${operator}" is not supported`)
    }
    case 'BinaryExpression':
      return evaluateBinary(node as jsep.BinaryExpression, names)
    case 'ConditionalExpression': {
      const { test, consequent, alternate } = node as jsep.ConditionalExpression
      // Only the chosen branch is evaluated, so the other one may contain a read that would throw.
      return evaluate(evaluate(test, names) ? consequent : alternate, names)
    }
    case 'CallExpression':
      return call(node as jsep.CallExpression, names)
    default:
      throw new Error(`${node.type} is not supported`)
  }
}

// Copies an assigned record, so that later assignments to its fields don't change the page design's data.
function copy(value: unknown): unknown {
  if (typeof value !== 'object' || value === null) return value
  if (Array.isArray(value)) return value.map(copy)
  // `JSON.parse` can create an own `__proto__` field, so these keys are dropped at every depth.
  const members = Object.entries(value).filter(([key]) => !forbiddenKeys.has(key))
  return Object.fromEntries(members.map(([key, member]) => [key, copy(member)]))
}

function startsAtConfig(node: jsep.Expression): boolean {
  // Walks down to the root: `config.items[1]` leads to `config.items`, then to `config`. The root
  // of `double(config).a` is a call, so it is refused.
  if (node.type === 'MemberExpression') return startsAtConfig((node as jsep.MemberExpression).object)
  return node.type === 'Identifier' && (node as jsep.Identifier).name === 'config'
}

function assign({ operator, left, right }: AssignmentExpression, names: Names) {
  // `config = 1` fails here as well, because its left side is a plain name and not a member.
  if (operator !== '=' || left.type !== 'MemberExpression' || !startsAtConfig(left)) {
    throw new Error('Only members of config can be assigned, with "="')
  }
  const [owner, key] = resolveMember(left as jsep.MemberExpression, names)
  // In `config.text.size = 1` the owner is a string. `resolveMember` has already refused `null`,
  // `undefined` and functions.
  if (typeof owner !== 'object') throw new Error(`Cannot assign "${key}" of a ${typeof owner}`)
  owner[key] = copy(evaluate(right, names))
}

/** Evaluates one expression. Throws for syntax that isn't supported. */
export const evaluateExpression = (text: string, names: Names): unknown => evaluate(parse(text), names)

/**
 * Runs statements separated by ";": expressions, or assignments to members of `config`. An error ends the script, but
 * earlier assignments stay.
 */
export function runScript(text: string, names: Names): void {
  // The whole text is parsed before the first statement runs, so a syntax error anywhere leaves
  // `config` unchanged.
  const tree = parse(text)
  // jsep wraps statements in a `Compound` unless there is exactly one, which it returns bare.
  const statements = tree.type === 'Compound' ? (tree as jsep.Compound).body : [tree]
  for (const statement of statements) {
    // Assignments are handled only at this level. In `config.a = config.b = 1` the right side
    // reaches `evaluate`, which throws.
    if (statement.type === 'AssignmentExpression') assign(statement as AssignmentExpression, names)
    else evaluate(statement, names)
  }
}
