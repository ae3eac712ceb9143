import { execFile } from 'node:child_process'
import { join } from 'node:path'
import { promisify } from 'node:util'
import { expect, test } from 'vitest'

/** Windows takes no path where an address is wanted: its paths begin with a letter that looks like a protocol. */
const AS_ON_WINDOWS = `export async function resolve(name, context, next) {
  if (name.startsWith('/')) throw new Error('a path in place of an address: ' + name)
  return next(name, context)
}`

const LOAD_ALL = `import { register } from 'node:module'
  register('data:text/javascript,${encodeURIComponent(AS_ON_WINDOWS).replaceAll("'", '%27')}')
  const { products } = await import('./sandbox/products.ts')
  const { broken } = await import('./sandbox/found.ts')
  const sources = new Set(products.flatMap(product => product.sources))
  for (const name of sources) if (name.endsWith('.ts')) await import('./' + name)
  await import('./sandbox/server/World.ts')
  console.log(JSON.stringify(broken))
  process.exit()`

test('what draws the game, and its server, are loaded by addresses, as Windows wants it', async () => {
  const { stdout } = await promisify(execFile)(
    process.execPath,
    ['--import', 'tsx', '--input-type=module', '--eval', LOAD_ALL],
    { cwd: join(import.meta.dirname, '..') },
  )
  expect(JSON.parse(stdout)).toEqual([])
})
