import { existsSync } from 'node:fs'
import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { withLock } from './fileLock'
import type { Product } from './Product'
import { products } from './products'
import { SourceHasher } from './SourceHasher'
import { remove, writeAtomically } from './writeAtomically'

const ROOT = fileURLToPath(new URL('..', import.meta.url))

/** What a build has made: each product's files, and the hash of its sources as its key. */
type Manifest = Record<string, { key: string; files: string[] }>

interface Output {
  /** The folder from which the client loads the files. */
  target: string
  manifestFile: string
}

const OUTPUT: Output = {
  target: join(ROOT, 'public/res'),
  manifestFile: join(ROOT, '.cache/content.json'),
}

/** Makes all products again whose sources have changed, and returns their names. */
export function buildContent(list: readonly Product[] = products, output = OUTPUT) {
  // Two builds at the same time would draw everything twice.
  return withLock(`${output.manifestFile}.lock`, () => build(list, output))
}

async function build(list: readonly Product[], output: Output) {
  const before = await readManifest(output)
  const { after, outdated } = await findOutdated(list, before, output)
  const made: string[] = []
  const failures: unknown[] = []
  const countDone = showProgress(outdated.length)
  // All at once, since most products are drawn by workers on several cores.
  await Promise.all(
    outdated.map(async ({ product, key }) => {
      const { name } = product
      try {
        after[name] = { key, files: await writeProduct(product, output) }
        made.push(name)
      } catch (error) {
        // The product keeps its old files. Without a key the next build tries again.
        if (before[name]) after[name] = { key: '', files: before[name].files }
        failures.push(error)
      }
      countDone()
    }),
  )
  await removeOldFiles(before, after, output)
  await writeManifestAndFileList(after, output)
  if (failures.length > 0) throw failures.length === 1 ? failures[0] : new AggregateError(failures)
  return made
}

/** Finds the products that must be made again, and begins the new manifest with all others. */
async function findOutdated(list: readonly Product[], before: Manifest, output: Output) {
  const hasher = new SourceHasher()
  const after: Manifest = {}
  const outdated: { product: Product; key: string }[] = []
  for (const product of list) {
    const known = before[product.name]
    const key = await hasher.hash(product.sources, product.parameters)
    if (known?.key === key && allExist(known.files, output)) after[product.name] = known
    else outdated.push({ product, key })
  }
  return { after, outdated }
}

/**
 * A full build takes a minute or two. A terminal shows the percentage on one line; elsewhere a single message says that
 * the build has begun. The returned function is called for each finished product.
 */
function showProgress(total: number) {
  if (total === 0) return () => {}
  const text = 'Drawing the game …'
  if (!process.stdout.isTTY) {
    console.log(text)
    return () => {}
  }
  let done = 0
  const show = () => {
    const end = done === total ? '\n' : ''
    process.stdout.write(`\r${text} ${Math.floor((100 * done) / total)}%${end}`)
  }
  show()
  return () => {
    done++
    show()
  }
}

async function writeProduct(product: Product, { target }: Output) {
  const files = await product.make()
  for (const [path, bytes] of files) await writeAtomically(join(target, path), bytes)
  return [...files.keys()]
}

function allExist(files: readonly string[], { target }: Output) {
  return files.every(file => existsSync(join(target, file)))
}

const filesOf = (manifest: Manifest) => Object.values(manifest).flatMap(product => product.files)

async function removeOldFiles(before: Manifest, after: Manifest, { target }: Output) {
  const files = new Set(filesOf(after))
  for (const old of filesOf(before)) if (!files.has(old)) await remove(join(target, old))
}

async function writeManifestAndFileList(manifest: Manifest, { target, manifestFile }: Output) {
  // The client looks up in this list whether a file was shipped.
  const shipped = [...new Set(filesOf(manifest))].sort().map(file => `res/${file}`)
  await writeAtomically(join(target, 'files.json'), JSON.stringify(shipped))
  // Sorted, since products finish in any order. The client's content number is a hash of this file: as long as it stays
  // the same, browsers use the content that they have cached.
  const sorted = Object.entries(manifest).sort(([one], [other]) => (one < other ? -1 : 1))
  await writeAtomically(manifestFile, JSON.stringify(Object.fromEntries(sorted)))
}

async function readManifest({ manifestFile }: Output): Promise<Manifest> {
  return existsSync(manifestFile) ? JSON.parse(await readFile(manifestFile, 'utf8')) : {}
}

if (process.argv[1] === fileURLToPath(import.meta.url)) {
  const start = performance.now()
  const made = await buildContent()
  const names = made.slice(0, 10).join(', ')
  const what = made.length > 10 ? `${names} and ${made.length - 10} more` : names || 'nothing new'
  console.log(`Content: ${what} (${Math.round(performance.now() - start)} ms)`)
}
