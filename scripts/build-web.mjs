// Builds the web app for production into dist/, or into the folder that is passed as an argument.
import { spawnSync } from 'node:child_process'
import fs from 'node:fs/promises'
import path from 'node:path'
import { promisify } from 'node:util'
import zlib from 'node:zlib'

import { splitCommon } from './split-common.mjs'

const folder = process.argv[2] ?? 'dist'
const env = { ...process.env, CI: '1', EXPO_NO_TELEMETRY: '1', EXPO_OFFLINE: '1' }
// Without `npx`: Windows only finds it in a shell, which would also interpret characters of the folder's name.
const args = ['node_modules/expo/bin/cli', 'export', '-p', 'web', '--output-dir', folder]
const build = spawnSync(process.execPath, args, { stdio: 'inherit', env })
if (build.status !== 0) process.exit(build.status ?? 1)
splitCommon(folder, 'src')

// Compresses the scripts in advance, which makes them a sixth smaller than compression by the server.
const scripts = path.join(folder, '_expo/static/js/web')
await Promise.all(
  (await fs.readdir(scripts)).map(async (name) => {
    const file = path.join(scripts, name)
    await fs.writeFile(`${file}.br`, await promisify(zlib.brotliCompress)(await fs.readFile(file)))
  }),
)
