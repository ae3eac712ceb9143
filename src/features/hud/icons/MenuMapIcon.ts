import { facade, gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import type { Size } from '../../../engine/geometry'
import { NumberView } from '../../../ui/common/NumberView'
import { QVLabel } from '../../../ui/widgets/QVLabel'
import type { ScenePanelController } from '../ScenePanelController'
import { MenuBaseIcon } from './MenuBaseIcon'

const NAME_SIZE = 17
const CLOCK_SCALE = 0.9
/** In frames. */
const SECOND = 60
/** A longer name is written smaller. */
const NAME_ROOM: Readonly<Size> = { width: 76, height: 22 }

/** Where the player is and what time it is there; it opens the map of the world. */
export class MenuMapIcon extends MenuBaseIcon {
  private readonly timeView = new NumberView()
  private readonly mapNameLabel = new QVLabel()
  private framesLeft = 0

  constructor(private readonly controller: ScenePanelController) {
    super('sceneIcon/ui_smallMapIcon.png')
    const { mainMenuContainer, mainMenuLayer } = facade.layerManager
    this.timeView.setType(0, null, CLOCK_SCALE)
    this.attach(this.timeView, mainMenuContainer, 2, { x: 1, y: -30 })
    this.mapNameLabel.fontSize = NAME_SIZE
    this.mapNameLabel.color = ColorType.yellow
    this.mapNameLabel.setDimensions(NAME_ROOM.width, NAME_ROOM.height)
    this.mapNameLabel.horizontalAlignment = this.mapNameLabel.verticalAlignment = 1
    this.attach(this.mapNameLabel, mainMenuLayer, 4, { x: 0, y: -10 })
    this.belongings.eachFrame(() => this.tick())
  }

  tick() {
    if (--this.framesLeft > 0) return
    this.framesLeft = SECOND
    const { serverTime, currentMapId, allTemplates } = gameData
    this.timeView.setString(serverTime.secondsToDateString3(serverTime.getZeroPassTime()))
    const name = allTemplates.mapTemplateList.getMap(currentMapId)?.name ?? ''
    if (name !== this.mapNameLabel.text) this.mapNameLabel.text = name
  }

  override doClick() {
    this.controller.showWorldMapPanel()
  }
}
