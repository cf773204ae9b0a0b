// Builds the production page into dist/.
import { spawnSync } from 'node:child_process'

const env = { ...process.env, CI: '1', EXPO_NO_TELEMETRY: '1', EXPO_OFFLINE: '1' }
const done = spawnSync('npx', ['expo', 'export', '-p', 'web', '--output-dir', 'dist'], { stdio: 'inherit', env })
process.exit(done.status ?? 1)
