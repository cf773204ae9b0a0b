/**
 * Configures ESLint so that imports in `src` run in one direction. Two ordered lists, one of
 * layers and one of the features in `src/pages`, are turned into zones of
 * `import/no-restricted-paths`. The position in a list decides what may be imported, so moving a
 * name changes the rules for its neighbours as well.
 */
const expo = require('eslint-config-expo/flat')

// The layers in `src`, lowest first (see docs/architecture.md): a file only imports from its own layer and from lower
// ones.
const layers = [
  'base',
  'config',
  'i18n',
  'platform',
  'services',
  'store',
  'utils',
  'components',
  'lowcode',
  'pages',
  'app',
]
// Features in `src/pages`, in the order in which they may import from each other.
const features = [
  'account',
  'parcels',
  'address',
  'payment',
  'consolidation',
  'order',
  'wallet',
  'goods',
  'purchase',
  'purchase1688',
  'import',
  'waitpay',
  'affiliate',
  'service',
]

/**
 * Makes one zone per folder, which forbids imports from all later ones. For `config`, the second
 * layer, `from` runs from `i18n` to `app`, and the message permits itself and `base`. The last
 * name needs no zone, as nothing is above it.
 */
const forbidHigher = (kind, order, folder) =>
  order.slice(0, -1).map((name, index) => ({
    target: `./src/${folder}${name}`,
    from: order.slice(index + 1).map((higher) => `./src/${folder}${higher}`),
    message:
      `Of the ${kind}, src/${folder}${name} can only import from ${['itself', ...order.slice(0, index)].join(', ')}. ` +
      'Emit an event, or pass the value as an argument: see "Layers" in docs/architecture.md.',
  }))

// Later entries override earlier ones for the files they match, so the exceptions must stay below
// the general rules.
module.exports = [
  ...expo,
  { ignores: ['dist/*', 'node_modules/*', 'android/*', 'ios/*', '.expo/*'] },
  {
    rules: {
      'import/no-restricted-paths': [
        'error',
        { zones: [...forbidHigher('layers', layers, ''), ...forbidHigher('features', features, 'pages/')] },
      ],
      'import/no-named-as-default-member': 'off',
      'import/no-cycle': ['error', { ignoreExternal: true }],
      'no-restricted-globals': [
        'error',
        {
          name: 'localStorage',
          message: "Import it from '@/base/storage', which also works in native apps.",
        },
      ],
      'no-restricted-imports': [
        'error',
        {
          name: '@react-navigation/native',
          importNames: ['StackActions'],
          message: "Import it from '@/utils/stackActions', which checks the parameters of each screen.",
        },
      ],
      'no-eval': 'error',
      'no-new-func': 'error',
    },
  },
  {
    files: ['src/utils/navigationService.ts', 'src/utils/stackActions.ts'],
    rules: { 'no-restricted-imports': 'off' },
  },
  { files: ['**/*.web.ts', '**/*.web.tsx', 'e2e/**'], rules: { 'no-restricted-globals': 'off' } },
]
