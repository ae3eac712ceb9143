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

/** Items come first: the client looks them up while it reads the shops. */
const tableNames = new Set<keyof AllTemplates>(['itemTemplateList', ...Object.values(TEMPLATE_SECTIONS)])

/** Merges the rows of all files by table. The tables are in the order in which the packed file has them. */
export function mergeTables(files: readonly Tables[]) {
  const usedNames = files.flatMap(file => Object.keys(file) as (keyof AllTemplates)[])
  const unnumbered = usedNames.find(name => !tableNames.has(name))
  if (unnumbered) throw new Error(`${unnumbered} has no number in src/data/templateSections.ts`)
  const tables = {} as Record<keyof AllTemplates, readonly WireRecord[]>
  for (const name of tableNames) tables[name] = files.flatMap(file => file[name] ?? [])
  return tables
}

export const tables = mergeTables([...files.values()])
