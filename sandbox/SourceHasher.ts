import { createHash } from 'node:crypto'
import { existsSync } from 'node:fs'
import { readdir, readFile, stat } from 'node:fs/promises'
import { dirname, join, relative } from 'node:path'
import { fileURLToPath } from 'node:url'

const ROOT = fileURLToPath(new URL('..', import.meta.url))

interface Source {
  digest: string
  /** Paths of the files that this source imports. */
  imports: readonly string[]
}

/** An import of another file of the repository. Imports of types don't count: they cannot change what is built. */
const IMPORT = /^(?:import|export)\s+(?!type\b)(?:[^'"]*?\sfrom\s+)?'(\.[^']+)'/gm

/**
 * Hashes sources: as long as the hash stays the same, nothing must be built again. It reads each file only once, so
 * every build needs a new `SourceHasher`.
 */
export class SourceHasher {
  private readonly sources = new Map<string, Promise<Source | null>>()

  /**
   * The hash changes with the files and folders, with every file that they import, and with the parameters. Functions
   * in the parameters are compared by their source text.
   */
  async hash(paths: readonly string[], parameters?: unknown) {
    const hash = createHash('sha1')
    for (const [file, { digest }] of await this.findSources(paths)) hash.update(`${file} ${digest}\n`)
    const text = JSON.stringify(parameters, (_, value) =>
      typeof value === 'function' ? String(value) : value,
    )
    return hash.update(text ?? '').digest('hex')
  }

  /** The files and every file that they import, sorted by their path in the repository. */
  async findSources(paths: readonly string[]) {
    const found = new Map<string, Source>()
    for (const path of paths) {
      for (const file of await listFiles(join(ROOT, path))) await this.addWithImports(file, found)
    }
    return [...found]
      .map(([file, source]) => [relative(ROOT, file), source] as const)
      .sort(([a], [b]) => (a < b ? -1 : 1))
  }

  private async addWithImports(file: string, found: Map<string, Source>) {
    if (found.has(file)) return
    if (!this.sources.has(file)) this.sources.set(file, readSource(file))
    const source = await this.sources.get(file)
    if (!source) return
    found.set(file, source)
    for (const path of source.imports) await this.addWithImports(path, found)
  }
}

async function readSource(file: string): Promise<Source | null> {
  if (!existsSync(file)) return null
  const content = await readFile(file)
  const imports = file.endsWith('.ts') ? content.toString().matchAll(IMPORT) : []
  return {
    digest: createHash('sha1').update(content).digest('hex'),
    imports: [...imports].map(([, path]) => join(dirname(file), `${path}.ts`)),
  }
}

/** All files of a folder and its subfolders, or the file itself. */
async function listFiles(path: string): Promise<string[]> {
  if (!(await stat(path)).isDirectory()) return [path]
  const names = await readdir(path)
  return (await Promise.all(names.map(name => listFiles(join(path, name))))).flat()
}
