import { execFile } from 'node:child_process'
import { promisify } from 'node:util'
import { expect, test } from 'vitest'

/** Nothing can be installed there. */
const prepare = (platform: string) =>
  promisify(execFile)(
    process.execPath,
    [
      '--import',
      `data:text/javascript,Object.defineProperty(process,'platform',{value:'${platform}'})`,
      'sandbox/setup.js',
      '--browser',
    ],
    { env: { ...process.env, PATH: '', CHROMIUM: process.execPath } },
  )

test('who names his browser can test on Windows, too, which has no list of its fonts', async () => {
  await prepare('win32')
  await expect(prepare('linux')).rejects.toThrow('The tests need fontconfig')
})
