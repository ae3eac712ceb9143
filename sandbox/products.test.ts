import { execFile } from 'node:child_process'
import { join } from 'node:path'
import { promisify } from 'node:util'
import { expect, test } from 'vitest'

/**
 * On Windows `import()` refuses a plain path, since `C:` looks like a protocol. This loader refuses plain paths
 * everywhere.
 */
const LOADER_LIKE_WINDOWS = `export async function resolve(name, context, next) {
  if (name.startsWith('/')) throw new Error('a plain path instead of a URL: ' + name)
  return next(name, context)
}`

const LOAD_ALL = `import { register } from 'node:module'
  register('data:text/javascript,${encodeURIComponent(LOADER_LIKE_WINDOWS).replaceAll("'", '%27')}')
  const { products } = await import('./sandbox/products.ts')
  const { brokenFiles } = await import('./sandbox/found.ts')
  const sources = new Set(products.flatMap(product => product.sources))
  for (const name of sources) if (name.endsWith('.ts')) await import('./' + name)
  await import('./sandbox/server/World.ts')
  console.log(JSON.stringify(brokenFiles))
  process.exit()`

test('the build and the server import no module by a plain path, which fails on Windows', async () => {
  const { stdout } = await promisify(execFile)(
    process.execPath,
    ['--import', 'tsx', '--input-type=module', '--eval', LOAD_ALL],
    { cwd: join(import.meta.dirname, '..') },
  )
  expect(JSON.parse(stdout)).toEqual([])
})
