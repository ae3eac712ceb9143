import { existsSync } from 'node:fs'
import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { alone } from './alone'
import { Keys } from './Keys'
import type { Product } from './Product'
import { products } from './products'
import { remove, writeWhole } from './writeWhole'

const ROOT = fileURLToPath(new URL('..', import.meta.url))

/** What the last build left: each product's key and files. */
type Book = Record<string, { key: string; files: string[] }>

interface Place {
  /** Where the client finds the files. */
  target: string
  bookFile: string
}

const PLACE: Place = { target: join(ROOT, 'public/res'), bookFile: join(ROOT, '.cache/content.json') }

/** Brings all that the client loads up to date; answers the names of the products that were made anew. */
export function buildContent(list: readonly Product[] = products, place = PLACE) {
  // Two builds at once would draw everything twice.
  return alone(`${place.bookFile}.lock`, () => build(list, place))
}

async function build(list: readonly Product[], place: Place) {
  const keys = new Keys()
  const before = await readBook(place)
  const after: Book = {}
  const made: string[] = []
  const failures: unknown[] = []
  const stale: [Product, key: string][] = []
  for (const product of list) {
    const known = before[product.name]
    const key = await keys.of(product.sources, product.given)
    if (known?.key === key && isThere(known.files, place)) after[product.name] = known
    else stale.push([product, key])
  }
  const count = startCount(stale.length)
  // Side by side, since the large ones draw on several cores.
  await Promise.all(
    stale.map(async ([product, key]) => {
      const { name } = product
      try {
        after[name] = { key, files: await make(product, place) }
        made.push(name)
      } catch (error) {
        // Its old files stay, and the others' work is not lost.
        if (before[name]) after[name] = { key: '', files: before[name].files }
        failures.push(error)
      }
      count()
    }),
  )
  await finish(before, after, place)
  if (failures.length > 0) throw failures.length === 1 ? failures[0] : new AggregateError(failures)
  return made
}

/** Everything takes a minute or two: a terminal counts on one line what is done, elsewhere it is said once. */
function startCount(all: number) {
  const text = 'Drawing the game …'
  if (all > 0 && !process.stdout.isTTY) console.log(text)
  if (all === 0 || !process.stdout.isTTY) return () => {}
  let done = -1
  const count = () => {
    done++
    process.stdout.write(`\r${text} ${Math.floor((100 * done) / all)}%${done === all ? '\n' : ''}`)
  }
  count()
  return count
}

async function make(product: Product, { target }: Place) {
  const files = await product.make()
  for (const [path, bytes] of files) await writeWhole(join(target, path), bytes)
  return [...files.keys()]
}

function isThere(files: readonly string[], { target }: Place) {
  return files.every(file => existsSync(join(target, file)))
}

async function finish(before: Book, after: Book, { target, bookFile }: Place) {
  const files = new Set(Object.values(after).flatMap(product => product.files))
  for (const old of Object.values(before).flatMap(product => product.files)) {
    if (!files.has(old)) await remove(join(target, old))
  }
  // The client asks this list whether a file was shipped.
  const shipped = [...files].sort().map(file => `res/${file}`)
  await writeWhole(join(target, 'files.json'), JSON.stringify(shipped))
  // Whoever was ready first: from the same book comes the same number, with which browsers keep all of it.
  const book = Object.entries(after).sort(([one], [other]) => (one < other ? -1 : 1))
  await writeWhole(bookFile, JSON.stringify(Object.fromEntries(book)))
}

async function readBook({ bookFile }: Place): Promise<Book> {
  return existsSync(bookFile) ? JSON.parse(await readFile(bookFile, 'utf8')) : {}
}

if (process.argv[1] === fileURLToPath(import.meta.url)) {
  const start = performance.now()
  const made = await buildContent()
  const names = made.slice(0, 10).join(', ')
  const what = made.length > 10 ? `${names} and ${made.length - 10} more` : names || 'nothing new'
  console.log(`Content: ${what} (${Math.round(performance.now() - start)} ms)`)
}
