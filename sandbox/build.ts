import { createHash } from 'node:crypto'
import { existsSync } from 'node:fs'
import { mkdir, readdir, readFile, rename, rm, stat, writeFile } from 'node:fs/promises'
import { dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import type { Product } from './Product'
import { products } from './products'

const ROOT = fileURLToPath(new URL('..', import.meta.url))
const STATE = join(ROOT, '.cache/content.json')

/** What the last build left: the sources' key and the files of each product. */
type State = Record<string, { key: string; files: string[] }>

/** Brings everything that the client loads up to date; answers the names of the products that were made. */
export async function buildContent(target = join(ROOT, 'public/res')) {
  const before = await readState()
  const after: State = {}
  const made: string[] = []
  for (const product of products) {
    const key = await keyOf(product)
    const known = before[product.name]
    if (known?.key === key && known.files.every(file => existsSync(join(target, file)))) {
      after[product.name] = known
      continue
    }
    const files = await product.make()
    for (const [path, bytes] of files) await writeWhole(join(target, path), bytes)
    after[product.name] = { key, files: [...files.keys()] }
    made.push(product.name)
  }
  await finish(target, before, after)
  return made
}

/** Takes away what no product makes any more, and tells the client which files there are. */
async function finish(target: string, before: State, after: State) {
  const files = new Set(Object.values(after).flatMap(product => product.files))
  for (const old of Object.values(before).flatMap(product => product.files)) {
    if (!files.has(old)) await rm(join(target, old), { force: true })
  }
  const list = JSON.stringify([...files].sort().map(file => `res/${file}`))
  const listFile = join(target, 'files.json')
  if (!existsSync(listFile) || (await readFile(listFile, 'utf8')) !== list) await writeWhole(listFile, list)
  await writeWhole(STATE, JSON.stringify(after))
}

async function readState(): Promise<State> {
  return existsSync(STATE) ? JSON.parse(await readFile(STATE, 'utf8')) : {}
}

async function keyOf(product: Product) {
  const hash = createHash('sha1')
  for (const source of product.sources) {
    for (const file of await filesBelow(join(ROOT, source))) hash.update(file).update(await readFile(file))
  }
  return hash.digest('hex')
}

async function filesBelow(path: string): Promise<string[]> {
  if (!(await stat(path)).isDirectory()) return [path]
  const names = (await readdir(path)).sort()
  return (await Promise.all(names.map(name => filesBelow(join(path, name))))).flat()
}

/** A client or another build that looks at the same moment sees the old file or the new one, never half of it. */
async function writeWhole(path: string, content: Uint8Array | string) {
  await mkdir(dirname(path), { recursive: true })
  const draft = `${path}.${process.pid}`
  await writeFile(draft, content)
  await rename(draft, path)
}

if (process.argv[1] === fileURLToPath(import.meta.url)) {
  const start = performance.now()
  const made = await buildContent()
  const what = made.length > 0 ? made.join(', ') : 'nothing new'
  console.log(`Content: ${what} (${Math.round(performance.now() - start)} ms)`)
}
