// Builds the production page into dist/ (or the folder that is given).
import { spawnSync } from 'node:child_process'

import { splitCommon } from './split-common.mjs'

const folder = process.argv[2] ?? 'dist'
const env = { ...process.env, CI: '1', EXPO_NO_TELEMETRY: '1', EXPO_OFFLINE: '1' }
const done = spawnSync('npx', ['expo', 'export', '-p', 'web', '--output-dir', folder], {
  stdio: 'inherit',
  env,
})
if (done.status !== 0) process.exit(done.status ?? 1)
splitCommon(folder, 'src')
