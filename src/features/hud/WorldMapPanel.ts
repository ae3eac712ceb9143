import { GameEvent } from '../../core/GameEvent'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { getText } from '../../data/getText'
import type { Point } from '../../engine/geometry'
import { showEffect } from '../../ui/common/showEffect'
import { QVPanel } from '../../ui/widgets/QVPanel'

/** The maps in the order of their buttons, each with the position of its "you are here" mark. */
const MAPS: readonly (readonly [mapId: number, markPosition: Readonly<Point>])[] = [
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
/** Not open to players yet. */
const CLOSED_MAP = 1009
/** Position of the effect inside the mark. */
const MARK_CENTER: Readonly<Point> = { x: 24.5, y: 24.5 }

/** The world map. A touch on a map takes the player there. */
export class WorldMapPanel extends QVPanel {
  constructor() {
    super('worldMapPanel.ExportJson', { mask: 100, closesWithMap: true })
    this.showPicture('mapBg', 'outPic/ui_worldMap.png')
    this.showMark()
    this.onPress({ closeBtn: this.dispose })
    MAPS.forEach(([mapId], i) => {
      this.onPress({ [`mapBtn${i + 1}`]: () => this.flyTo(mapId) })
    })
  }

  private showMark() {
    const mark = this.find('personMark')
    const position = MAPS.find(([mapId]) => mapId === gameData.currentMapId)?.[1]
    mark.visible = position !== undefined
    if (!position) return
    mark.setPosition(position.x, position.y)
    const { WORLDMAP_EFFECT } = gameData.allTemplates.effectTemplateList
    showEffect(this, mark, WORLDMAP_EFFECT, MARK_CENTER)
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
