import { createHash } from 'node:crypto'
import { existsSync } from 'node:fs'
import { readdir, readFile, stat } from 'node:fs/promises'
import { dirname, join, relative } from 'node:path'
import { fileURLToPath } from 'node:url'

const ROOT = fileURLToPath(new URL('..', import.meta.url))

interface Source {
  digest: string
  imports: readonly string[]
}

/** Types leave no trace in what is made, so their imports don't count. */
const IMPORT = /^(?:import|export)\s+(?!type\b)(?:[^'"]*?\sfrom\s+)?'(\.[^']+)'/gm

/** Tells when something has to be made anew. It reads each file once, so it is good for one build. */
export class Keys {
  private readonly sources = new Map<string, Promise<Source | null>>()

  /** Changes with one of the files, with one that they import, and with what is given; functions count by their text. */
  async of(paths: readonly string[], given?: unknown) {
    const hash = createHash('sha1')
    for (const [file, { digest }] of await this.sourcesOf(paths)) hash.update(`${file} ${digest}\n`)
    const text = JSON.stringify(given, (_, value) => (typeof value === 'function' ? String(value) : value))
    return hash.update(text ?? '').digest('hex')
  }

  /** The files and all that they import, relative to the repository. */
  async sourcesOf(paths: readonly string[]) {
    const found = new Map<string, Source>()
    for (const path of paths) {
      for (const file of await filesBelow(join(ROOT, path))) await this.follow(file, found)
    }
    return [...found]
      .map(([file, source]) => [relative(ROOT, file), source] as const)
      .sort(([a], [b]) => (a < b ? -1 : 1))
  }

  private async follow(file: string, found: Map<string, Source>) {
    if (found.has(file)) return
    if (!this.sources.has(file)) this.sources.set(file, read(file))
    const source = await this.sources.get(file)
    if (!source) return
    found.set(file, source)
    for (const path of source.imports) await this.follow(path, found)
  }
}

async function read(file: string): Promise<Source | null> {
  if (!existsSync(file)) return null
  const content = await readFile(file)
  const imports = file.endsWith('.ts') ? content.toString().matchAll(IMPORT) : []
  return {
    digest: createHash('sha1').update(content).digest('hex'),
    imports: [...imports].map(([, path]) => join(dirname(file), `${path}.ts`)),
  }
}

async function filesBelow(path: string): Promise<string[]> {
  if (!(await stat(path)).isDirectory()) return [path]
  const names = await readdir(path)
  return (await Promise.all(names.map(name => filesBelow(join(path, name))))).flat()
}
