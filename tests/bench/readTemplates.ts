import '../../src/engine/headless'
import { tables } from '../../sandbox/content/templates/tables'
import { packSections, tableSection } from '../../sandbox/content/templates/templateFile'
import { facade } from '../../src/core/roots'
import type { AllTemplates } from '../../src/data/AllTemplates'
import { makeRoots } from '../support/roots'

type TableName = keyof AllTemplates

/** The row counts of tables that have grown for years. Together with all other tables these are 60,000 rows. */
const LONG_TABLES: Partial<Record<TableName, number>> = {
  itemTemplateList: 30000,
  monsterTemplateList: 17000,
  taskTemplateList: 8000,
  npcTemplateList: 1500,
  awardTemplateList: 1500,
  skillTemplateList: 500,
  fashionTemplateList: 200,
}

function makeTemplateFile() {
  const sections = (Object.keys(tables) as TableName[]).map(member => {
    const rows = tables[member]!
    const count = rows.length > 0 ? (LONG_TABLES[member] ?? rows.length) : 0
    return tableSection(
      member,
      Array.from({ length: count }, (_, i) => rows[i % rows.length]!),
    )
  })
  return packSections(sections)
}

/**
 * Measures the script time of each frame while a player's first start reads the template file of a game that has grown
 * for years.
 */
function benchTemplates() {
  makeRoots()
  const file = makeTemplateFile()
  const start = performance.now()
  let isDone = false
  facade.templateLoader.start(file, () => {
    isDone = true
  })
  const unpackingTime = performance.now() - start

  const frames: number[] = []
  while (!isDone) {
    const before = performance.now()
    facade.templateLoader.tryTick()
    frames.push(performance.now() - before)
  }
  const mean = frames.reduce((sum, time) => sum + time, 0) / frames.length
  console.log('A template file of 60,000 rows, script time a frame:')
  console.log(`  unpacking it at once    ${unpackingTime.toFixed(1)} ms`)
  console.log(`  the longest of ${frames.length} frames ${Math.max(...frames).toFixed(1)} ms (at most 16)`)
  console.log(`  on average              ${mean.toFixed(1)} ms`)
}

benchTemplates()
