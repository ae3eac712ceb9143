import { gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import { JiazuWarGuwuItem } from './JiazuWarGuwuItem'

const FIRST_SIDE = 1
const COLUMN_WIDTH = 438
const ROW_HEIGHT = 120
const ROWS = 3

/** The panel in which players buy inspirations, for themselves or for their whole side. */
export class JiazuWarGuwuPanel extends QVPanel {
  constructor(controller: ScenePanelController) {
    super('hdClubWarInpireAlertView.ExportJson', { mask: 150, closesWithMap: true })
    this.onPress({ closeBtn: this.dispose })
    const { jiazuWarInfo: war } = gameData.warDatas
    const side = controller.sceneInfo.scenePlayerList.selfPlayer?.warState
    const ofClub = side === FIRST_SIDE ? war.jiazuGuwu1Info : war.jiazuGuwu2Info
    const columns = [
      ofClub.map(slot => ['club', slot] as const),
      war.personGuwuInfo.map(slot => ['own', slot] as const),
    ]
    const items = columns.flatMap((slots, column) =>
      slots.map(([kind, slot], row) => {
        const item = this.put('itemView', new JiazuWarGuwuItem(kind, slot, controller))
        item.setPosition(COLUMN_WIDTH * column, ROW_HEIGHT * (ROWS - 1 - row))
        return item
      }),
    )
    this.follow(war, EventNames.war_jiazu_guwuUpdate, () => {
      for (const item of items) item.update()
    })
  }
}
