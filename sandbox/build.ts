import { createHash } from 'node:crypto'
import { existsSync } from 'node:fs'
import { mkdir, readdir, readFile, rename, rm, stat, writeFile } from 'node:fs/promises'
import { dirname, join, relative } from 'node:path'
import { fileURLToPath } from 'node:url'
import type { Product } from './Product'
import { products } from './products'

const ROOT = fileURLToPath(new URL('..', import.meta.url))

/** What the last build left: each product's key and files. */
type Book = Record<string, { key: string; files: string[] }>

/** Brings all that the client loads up to date; answers the names of the products that were made anew. */
export async function buildContent(
  list: readonly Product[] = products,
  target = join(ROOT, 'public/res'),
  bookFile = join(ROOT, '.cache/content.json'),
) {
  const before: Book = existsSync(bookFile) ? JSON.parse(await readFile(bookFile, 'utf8')) : {}
  const after: Book = {}
  const made: string[] = []
  for (const product of list) {
    const key = await keyOf(product.sources)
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
  const files = new Set(Object.values(after).flatMap(product => product.files))
  for (const old of Object.values(before).flatMap(product => product.files)) {
    if (!files.has(old)) await rm(join(target, old), { force: true })
  }
  // The client asks this list whether a file was shipped.
  const shipped = [...files].sort().map(file => `res/${file}`)
  await writeWhole(join(target, 'files.json'), JSON.stringify(shipped))
  await writeWhole(bookFile, JSON.stringify(after))
  return made
}

/** Changes when one of the files changes, or one that they import. */
export async function keyOf(sources: readonly string[]) {
  const files = new Map<string, string>()
  for (const source of sources) {
    for (const file of await filesBelow(join(ROOT, source))) await follow(file, files)
  }
  const hash = createHash('sha1')
  for (const [file, digest] of [...files].sort(([a], [b]) => (a < b ? -1 : 1))) {
    hash.update(`${relative(ROOT, file)} ${digest}\n`)
  }
  return hash.digest('hex')
}

/** Types leave no trace in what is made, so their imports don't count. */
const IMPORT = /^(?:import|export)\s+(?!type\b)(?:[^'"]*?\sfrom\s+)?'(\.[^']+)'/gm

async function follow(file: string, files: Map<string, string>) {
  if (files.has(file) || !existsSync(file)) return
  const content = await readFile(file)
  files.set(file, createHash('sha1').update(content).digest('hex'))
  if (!file.endsWith('.ts')) return
  for (const [, path] of content.toString().matchAll(IMPORT)) {
    await follow(join(dirname(file), `${path}.ts`), files)
  }
}

async function filesBelow(path: string): Promise<string[]> {
  if (!(await stat(path)).isDirectory()) return [path]
  const names = await readdir(path)
  return (await Promise.all(names.map(name => filesBelow(join(path, name))))).flat()
}

/** Whoever reads at the same moment sees the old file or the new one, never half of it. */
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
