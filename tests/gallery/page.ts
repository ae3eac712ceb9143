import '../support/panelPage'
import { fillAllTables } from '../support/fillAllTables'
import { colourSheets } from './colours'
import { effectSheets } from './effects'
import { figureSheets } from './figures'
import { kitSheets } from './kit'
import { panelSheets } from './panels'

fillAllTables()
/** Each shows itself in a page of its own. */
Object.assign(window, {
  sheets: { ...figureSheets, ...effectSheets, ...colourSheets, ...kitSheets, ...panelSheets },
})
