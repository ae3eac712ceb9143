import { execFile } from 'node:child_process'
import { promisify } from 'node:util'
import { expect, test } from 'vitest'

/** Runs the setup as if on another platform. PATH is empty, so it can install nothing. */
const runSetup = (platform: string) =>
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

test('with CHROMIUM set the setup passes on Windows without a check of the fonts', async () => {
  await runSetup('win32')
  await expect(runSetup('linux')).rejects.toThrow('The tests need fontconfig')
})
