import type { AllTemplates } from '../../../src/data/AllTemplates'
import { TEMPLATE_SECTIONS } from '../../../src/data/templateSections'
import type { WireRecord } from '../../../src/net/wire'
import { loadAll } from '../../found'
import type { Tables } from '../rows'

const files = await loadAll<Tables>(
  import.meta.env
    ? import.meta.glob('./*/*.ts')
    : await (await import('../../folder')).filesIn(new URL('.', import.meta.url), 2),
)

/** Shops look their items up while they are read. */
const names = new Set<keyof AllTemplates>(['itemTemplateList', ...Object.values(TEMPLATE_SECTIONS)])

/** The rows of every table in the order of the packed file, whoever wrote them. */
export function gather(files: readonly Tables[]) {
  const written = files.flatMap(file => Object.keys(file) as (keyof AllTemplates)[])
  const unnumbered = written.find(name => !names.has(name))
  if (unnumbered) throw new Error(`${unnumbered} has no number in src/data/templateSections.ts`)
  const tables = {} as Record<keyof AllTemplates, readonly WireRecord[]>
  for (const name of names) tables[name] = files.flatMap(file => file[name] ?? [])
  return tables
}

export const tables = gather([...files.values()])
