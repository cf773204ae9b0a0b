const expo = require('eslint-config-expo/flat')

// The layers in `src`, lowest first (see docs/architecture.md): a file only imports from its own layer and from lower
// ones.
const rooms = [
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

const upward = (order, folder) =>
  order.slice(0, -1).map((name, index) => ({
    target: `./src/${folder}${name}`,
    from: order.slice(index + 1).map((later) => `./src/${folder}${later}`),
    message: 'Imports go down the list of rooms only: send an event, or take what you need as an argument.',
  }))

module.exports = [
  ...expo,
  { ignores: ['dist/*', 'node_modules/*', 'android/*', 'ios/*', '.expo/*'] },
  {
    rules: {
      'import/no-restricted-paths': [
        'error',
        { zones: [...upward(rooms, ''), ...upward(features, 'pages/')] },
      ],
      'import/no-named-as-default-member': 'off',
      'import/no-cycle': ['error', { ignoreExternal: true }],
      'no-restricted-globals': ['error', { name: 'localStorage', message: "Use '@/base/storage'." }],
      'no-restricted-imports': [
        'error',
        {
          name: '@react-navigation/native',
          importNames: ['StackActions'],
          message: "Use '@/utils/stackActions', which knows what each screen is handed.",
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
