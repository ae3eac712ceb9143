import { GameEvent } from '../../core/GameEvent'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { getText } from '../../data/getText'
import type { Point } from '../../engine/geometry'
import { showEffect } from '../../ui/common/showEffect'
import { QVPanel } from '../../ui/widgets/QVPanel'

/** The maps in the order of their buttons, each with the position of its "you are here" mark. */
const MAPS: readonly { id: number; markPosition: Readonly<Point> }[] = [
  { id: 1001, markPosition: { x: 468, y: 351 } },
  { id: 1002, markPosition: { x: 700, y: 433 } },
  { id: 1003, markPosition: { x: 742, y: 279 } },
  { id: 1004, markPosition: { x: 679, y: 123 } },
  { id: 1005, markPosition: { x: 493, y: 152 } },
  { id: 1006, markPosition: { x: 240, y: 116 } },
  { id: 1007, markPosition: { x: 200, y: 289 } },
  { id: 1008, markPosition: { x: 216, y: 465 } },
  { id: 1009, markPosition: { x: 413, y: 521 } },
]
/** The id of the map that no player can enter yet. */
const CLOSED_MAP_ID = 1009
/** Where the effect is drawn in the "you are here" mark. */
const MARK_CENTER: Readonly<Point> = { x: 24.5, y: 24.5 }

/** The world map. A touch on a map takes the player there. */
export class WorldMapPanel extends QVPanel {
  constructor() {
    super('worldMapPanel.ExportJson', { mask: 100, closesWithMap: true })
    this.showPicture('mapBg', 'outPic/ui_worldMap.png')
    this.markCurrentMap()
    this.onPress({ closeBtn: this.dispose })
    MAPS.forEach(({ id }, i) => {
      this.onPress({ [`mapBtn${i + 1}`]: () => this.flyTo(id) })
    })
  }

  private markCurrentMap() {
    const mark = this.find('personMark')
    const map = MAPS.find(({ id }) => id === gameData.currentMapId)
    mark.visible = map !== undefined
    if (!map) return
    mark.setPosition(map.markPosition.x, map.markPosition.y)
    const { WORLDMAP_EFFECT } = gameData.allTemplates.effectTemplateList
    showEffect(this, mark, WORLDMAP_EFFECT, MARK_CENTER)
  }

  private flyTo(mapId: number) {
    const { quickTip } = facade.tipsManager
    if (mapId === CLOSED_MAP_ID) {
      quickTip.show('该地图暂未开放！')
      return
    }
    const { level = 0 } = gameData.selfPlayerInfo ?? {}
    const minLevel = gameData.allTemplates.mapTemplateList.getMap(mapId)?.minLevel ?? 0
    if (level < minLevel) {
      quickTip.show(getText('worldmap.text1', minLevel))
      return
    }
    console.log('进入地图ID', mapId)
    facade.dispatcher.dispatchEvent(new GameEvent(EventNames.trigger_flyToMap, this, mapId))
  }
}
