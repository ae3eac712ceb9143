import { gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import { JiazuWarGuwuItem } from './JiazuWarGuwuItem'

const FIRST_SIDE = 1
const COLUMN = 438
const PITCH = 120
const ROWS = 3

/** Where players buy strength for themselves, or for all who fight beside them. */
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
        item.setPosition(COLUMN * column, PITCH * (ROWS - 1 - row))
        return item
      }),
    )
    this.follow(war, EventNames.war_jiazu_guwuUpdate, () => {
      for (const item of items) item.update()
    })
  }
}
