import { tables } from '../../sandbox/content/templates/tables'
import { gameData } from '../../src/core/roots'
import type { AllTemplates } from '../../src/data/AllTemplates'
import { fillTable } from './fillTable'

/** Fills the client's template tables with the sandbox's rows, without the template file. */
export function fillAllTables() {
  for (const [member, rows] of Object.entries(tables)) {
    fillTable(gameData.allTemplates[member as keyof AllTemplates], rows)
  }
  gameData.templateComplete()
}
