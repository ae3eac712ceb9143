import { existsSync } from 'node:fs'
import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import type { Rolldown } from 'vite'
import { SourceHasher } from './SourceHasher'
import { writeAtomically } from './writeAtomically'

const ROOT = fileURLToPath(new URL('..', import.meta.url))
const CACHE_FILE = join(ROOT, '.cache/client.json')
/**
 * The files from which the client is built. The manifest of the content is one of them: the built page contains a
 * number made from it, and asks for its content with this number, so that browsers can cache the content forever.
 */
const SOURCES = [
  'src',
  'index.html',
  'vite.config.ts',
  'package-lock.json',
  'public/boot.js',
  '.cache/content.json',
]

/** The built page and its scripts by their path. They are built again only when a source has changed. */
export async function buildClient(): Promise<Map<string, string>> {
  const key = await new SourceHasher().hash(SOURCES)
  if (existsSync(CACHE_FILE)) {
    const known = JSON.parse(await readFile(CACHE_FILE, 'utf8'))
    if (known.key === key) return new Map(known.files)
  }
  const files = await bundle()
  await writeAtomically(CACHE_FILE, JSON.stringify({ key, files }))
  return new Map(files)
}

async function bundle() {
  // Loading Vite takes a second, which an unchanged client does not need.
  const { build } = await import('vite')
  const result = await build({ root: ROOT, logLevel: 'warn', build: { write: false } })
  const { output } = result as Rolldown.RolldownOutput
  return output.map((file): [string, string] => [
    `/${file.fileName}`,
    file.type === 'chunk' ? file.code : file.source.toString(),
  ])
}
