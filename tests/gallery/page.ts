import '../support/panelPage'
import { fillAllTables } from '../support/fillAllTables'
import { colorSheets } from './colors'
import { effectSheets } from './effects'
import { figureSheets } from './figures'
import { kitSheets } from './kit'
import { panelSheets } from './panels'

fillAllTables()
/** Functions that show one sheet each. The page is loaded anew for every sheet. */
Object.assign(window, {
  sheets: { ...figureSheets, ...effectSheets, ...colorSheets, ...kitSheets, ...panelSheets },
})
