import { createHash } from 'node:crypto'
import { existsSync } from 'node:fs'
import { readdir, readFile, stat } from 'node:fs/promises'
import { dirname, join, relative } from 'node:path'
import { fileURLToPath } from 'node:url'

const ROOT = fileURLToPath(new URL('..', import.meta.url))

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
