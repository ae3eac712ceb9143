import { existsSync } from 'node:fs'
import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import type { Rolldown } from 'vite'
import { Keys } from './Keys'
import { writeWhole } from './writeWhole'

const ROOT = fileURLToPath(new URL('..', import.meta.url))
const CACHE = join(ROOT, '.cache/client.json')
/** Also what the number comes from with which the client asks for its content: browsers keep that for good. */
const SOURCES = [
  'src',
  'index.html',
  'vite.config.ts',
  'package-lock.json',
  'public/boot.js',
  '.cache/content.json',
]

/** The built page and its scripts by their path, built anew only when a source has changed. */
export async function buildClient(): Promise<Map<string, string>> {
  const key = await new Keys().of(SOURCES)
  if (existsSync(CACHE)) {
    const known = JSON.parse(await readFile(CACHE, 'utf8'))
    if (known.key === key) return new Map(known.files)
  }
  const files = await bundle()
  await writeWhole(CACHE, JSON.stringify({ key, files }))
  return new Map(files)
}

async function bundle() {
  // It takes a second to load, and a further start has nothing to build.
  const { build } = await import('vite')
  const result = await build({ root: ROOT, logLevel: 'warn', build: { write: false } })
  const { output } = result as Rolldown.RolldownOutput
  return output.map((file): [string, string] => [
    `/${file.fileName}`,
    file.type === 'chunk' ? file.code : file.source.toString(),
  ])
}
