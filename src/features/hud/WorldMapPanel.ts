import { GameEvent } from '../../core/GameEvent'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { getText } from '../../data/getText'
import type { Point } from '../../engine/geometry'
import type { BatchEffect } from '../../render/BatchEffect'
import { onClick } from '../../ui/common/onClick'
import { PictureSet } from '../../ui/common/PictureSet'
import { QVImageView } from '../../ui/widgets/QVImageView'
import { QVPanel } from '../../ui/widgets/QVPanel'
import { QVSprite } from '../../ui/widgets/QVSprite'

/** The maps in the order of their buttons, each with the place of the mark that says "you are here". */
const MAPS: readonly (readonly [mapId: number, mark: Readonly<Point>])[] = [
  [1001, { x: 468, y: 351 }],
  [1002, { x: 700, y: 433 }],
  [1003, { x: 742, y: 279 }],
  [1004, { x: 679, y: 123 }],
  [1005, { x: 493, y: 152 }],
  [1006, { x: 240, y: 116 }],
  [1007, { x: 200, y: 289 }],
  [1008, { x: 216, y: 465 }],
  [1009, { x: 413, y: 521 }],
]
/** Its ground is not made yet. */
const CLOSED_MAP = 1009
/** Of the effect in its mark. */
const MARK_MIDDLE: Readonly<Point> = { x: 24.5, y: 24.5 }

/** The whole world on one picture: a touch on a place takes the player there. */
export class WorldMapPanel extends QVPanel {
  override modeValue = 100
  private readonly pictures = new PictureSet()
  private readonly markEffect: BatchEffect | null

  constructor() {
    super('worldMapPanel.ExportJson')
    this.pictures.show(this.find('mapBg', QVSprite), facade.resPath.getUIPath('outPic/ui_worldMap.png'))
    this.markEffect = this.showMark()
    onClick(this.find('closeBtn', QVSprite), this.dispose, this)
    MAPS.forEach(([mapId], i) => {
      onClick(this.find(`mapBtn${i + 1}`, QVImageView), () => this.flyTo(mapId), this)
    })
    facade.dispatcher.addEventListener(EventNames.common_closeOtherPanel, this.dispose, this)
  }

  override dispose() {
    facade.dispatcher.removeEventListener(EventNames.common_closeOtherPanel, this.dispose, this)
    this.markEffect?.dispose()
    this.pictures.dispose()
    super.dispose()
  }

  private showMark() {
    const mark = this.find('personMark')
    const place = MAPS.find(([mapId]) => mapId === gameData.currentMapId)?.[1]
    mark.visible = place !== undefined
    if (!place) return null
    mark.setPosition(place.x, place.y)
    const { WORLDMAP_EFFECT } = gameData.allTemplates.effectTemplateList
    return facade.effectManager.setEffect(WORLDMAP_EFFECT, false, MARK_MIDDLE, mark)
  }

  private flyTo(mapId: number) {
    const { quickTip } = facade.tipsManager
    if (mapId === CLOSED_MAP) {
      quickTip.show('该地图暂未开放！')
      return
    }
    const minLevel = gameData.allTemplates.mapTemplateList.getMap(mapId)?.minLevel ?? 0
    if ((gameData.selfPlayerInfo?.level ?? 0) < minLevel) {
      quickTip.show(getText('worldmap.text1', minLevel))
      return
    }
    console.log('进入地图ID', mapId)
    facade.dispatcher.dispatchEvent(new GameEvent(EventNames.trigger_flyToMap, this, mapId))
  }
}
