import { facade, gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import type { Size } from '../../../engine/geometry'
import { NumberView } from '../../../ui/common/NumberView'
import { QVLabel } from '../../../ui/widgets/QVLabel'
import type { ScenePanelController } from '../ScenePanelController'
import { MenuBaseIcon } from './MenuBaseIcon'

const NAME_FONT_SIZE = 17
const NAME_Z_ORDER = 4
const CLOCK_SCALE = 0.9
const CLOCK_Z_ORDER = 2
/** Value of a label's horizontal and vertical alignment. */
const ALIGN_CENTER = 1
/** Frames between two updates of the clock and the map's name. */
const CLOCK_UPDATE_FRAMES = 60
/** A longer name is scaled down to fit. */
const MAX_NAME_SIZE: Readonly<Size> = { width: 76, height: 22 }

/** Shows the name of the current map and the server's time. Opens the world map. */
export class MenuMapIcon extends MenuBaseIcon {
  private readonly clockView = new NumberView()
  private readonly mapNameLabel = new QVLabel()
  private framesUntilUpdate = 0

  constructor(private readonly controller: ScenePanelController) {
    super('sceneIcon/ui_smallMapIcon.png')
    const { mainMenuContainer, mainMenuLayer } = facade.layerManager
    this.clockView.setType(0, null, CLOCK_SCALE)
    this.addPart(this.clockView, mainMenuContainer, CLOCK_Z_ORDER, { x: 1, y: -30 })
    this.mapNameLabel.fontSize = NAME_FONT_SIZE
    this.mapNameLabel.color = ColorType.yellow
    this.mapNameLabel.setDimensions(MAX_NAME_SIZE.width, MAX_NAME_SIZE.height)
    this.mapNameLabel.horizontalAlignment = ALIGN_CENTER
    this.mapNameLabel.verticalAlignment = ALIGN_CENTER
    this.addPart(this.mapNameLabel, mainMenuLayer, NAME_Z_ORDER, { x: 0, y: -10 })
    this.belongings.eachFrame(() => this.tick())
  }

  tick() {
    if (--this.framesUntilUpdate > 0) return
    this.framesUntilUpdate = CLOCK_UPDATE_FRAMES
    const { serverTime, currentMapId, allTemplates } = gameData
    this.clockView.setString(serverTime.secondsToDateString3(serverTime.getZeroPassTime()))
    const name = allTemplates.mapTemplateList.getMap(currentMapId)?.name ?? ''
    if (name !== this.mapNameLabel.text) this.mapNameLabel.text = name
  }

  override doClick() {
    this.controller.showWorldMapPanel()
  }
}
