import { gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import { JiazuWarGuwuItem } from './JiazuWarGuwuItem'

/** The side of the club whose encouragements are in `jiazuGuwu1Info`. */
const FIRST_SIDE = 1
const COLUMN_WIDTH = 438
const ROW_HEIGHT = 120
/** Y of the first row. The others are below it. */
const FIRST_ROW_Y = 2 * ROW_HEIGHT

/** The panel in which players buy encouragements (鼓舞), for themselves or for their whole side. */
export class JiazuWarGuwuPanel extends QVPanel {
  constructor(controller: ScenePanelController) {
    super('hdClubWarInpireAlertView.ExportJson', { mask: 150, closesWithMap: true })
    this.onPress({ closeBtn: this.dispose })
    const { jiazuWarInfo: war } = gameData.warDatas
    const side = controller.sceneInfo.scenePlayerList.selfPlayer?.warState
    const slotsOfSide = side === FIRST_SIDE ? war.jiazuGuwu1Info : war.jiazuGuwu2Info
    const items = [
      ...slotsOfSide.map(slot => new JiazuWarGuwuItem('side', slot, controller)),
      ...war.personGuwuInfo.map(slot => new JiazuWarGuwuItem('self', slot, controller)),
    ]
    items.forEach((item, i) => {
      const column = Math.floor(i / slotsOfSide.length)
      const row = i % slotsOfSide.length
      this.put('itemView', item).setPosition(COLUMN_WIDTH * column, FIRST_ROW_Y - ROW_HEIGHT * row)
    })
    this.follow(war, EventNames.war_jiazu_guwuUpdate, () => {
      for (const item of items) item.update()
    })
  }
}
