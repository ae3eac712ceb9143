import { EventDispatcher } from '../../core/EventDispatcher'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { Point } from '../../engine/geometry'
import type { SceneInfo } from '../SceneInfo'
import { removeItem, takeFirst } from './removeItem'
import { SceneObjectTable } from './SceneObjectTable'
import type { ScenePlayerInfo } from './ScenePlayerInfo'
import { SelfScenePlayerInfo } from './SelfScenePlayerInfo'

/** Waiting players appear one by one, at this interval. */
const TICKS_PER_APPEARANCE = 20

/** The most players that are shown at once, including the local player. */
const MAX_SHOWN_PLAYERS = 10
const MAX_SHOWN_PLAYERS_IN_BATTLES = 20

/** The statue of the city's king stands in front of the city's gate. */
const STATUE_PLACE: Readonly<Point> = { x: 1841, y: 1493 }

/** The players on the map. The local player is shown at once; the others appear one by one, enemies first. */
export class ScenePlayerList extends EventDispatcher {
  selfPlayer: SelfScenePlayerInfo | null = null
  /** The king of the city (城主), who is shown as a statue. He is not in `playerList`, and stays when the map changes. */
  chenZhuPlayer: ScenePlayerInfo | null = null
  private readonly playerList = new SceneObjectTable<ScenePlayerInfo>()
  /** Players on the map who are not shown yet. */
  private readonly waitingList: ScenePlayerInfo[] = []
  private _frameCount = 0
  private shownCount = 0
  private maxShownCount = MAX_SHOWN_PLAYERS

  constructor(private readonly sceneInfo: SceneInfo) {
    super()
    facade.ticker.addTick(this.tick, this)
  }

  addPlayer(player: ScenePlayerInfo) {
    this.playerList.set(player.getObjId(), player)
    if (!(player instanceof SelfScenePlayerInfo)) {
      this.waitingList.push(player)
      return
    }
    this.updateTotalShowCount()
    this.selfPlayer = player
    this.show(player)
    this.tell(EventNames.sceneInfo_selfInfo)
  }

  removePlayer(id: number) {
    const player = this.playerList.get(id)
    if (!player) return
    const wasWaiting = removeItem(this.waitingList, player)
    if (!wasWaiting) this.shownCount--
    this.playerList.delete(id)
    if (this.selfPlayer === player) this.selfPlayer = null
    this.sceneInfo.clearSelectObjWhenDead(player)
    this.tell(EventNames.sceneInfo_removePlayer, player)
    player.dispose()
  }

  getPlayer(id: number) {
    return this.playerList.get(id)
  }

  /** All players, shown or still waiting. */
  getPlayers(): ReadonlyMap<number, ScenePlayerInfo> {
    return this.playerList
  }

  /** Whether this player is on the map and already shown. */
  playerNotInWaiting(id: number) {
    const player = this.playerList.get(id)
    return player !== undefined && !this.waitingList.includes(player)
  }

  getNearlyCanattack(point: Readonly<Point>) {
    const { attackTester } = this.sceneInfo.sceneModule
    const canAttack = (player: ScenePlayerInfo) =>
      player !== this.selfPlayer && attackTester.targetCanBeAttack(player, false)
    return this.playerList.getNearest(point, canAttack)
  }

  /** Sets how many players may be shown at once on the present map. */
  updateTotalShowCount() {
    const { DALUANDOU_COPYID, JIAZUWAR_COPYID } = gameData.allTemplates.copyTemplateList
    const copyId = gameData.copyInfo.currentId
    const isBattle = copyId === DALUANDOU_COPYID || copyId === JIAZUWAR_COPYID
    this.maxShownCount = isBattle ? MAX_SHOWN_PLAYERS_IN_BATTLES : MAX_SHOWN_PLAYERS
  }

  /** Shows a waiting player before the others, if there is room. */
  showNow(player: ScenePlayerInfo) {
    if (!this.canShow(player) || !removeItem(this.waitingList, player)) return
    this.show(player)
  }

  tick() {
    if (++this._frameCount < TICKS_PER_APPEARANCE) return
    this._frameCount = 0
    const player = this.getAPlayerShowInWaiting()
    if (player) this.show(player)
  }

  /** Takes the next player to be shown off the waiting list. Enemies come first. */
  getAPlayerShowInWaiting() {
    const { attackTester } = this.sceneInfo.sceneModule
    const canShow = (player: ScenePlayerInfo) => this.canShow(player)
    const canShowEnemy = (player: ScenePlayerInfo) => canShow(player) && attackTester.isFoe(player)
    return takeFirst(this.waitingList, canShowEnemy) ?? takeFirst(this.waitingList, canShow)
  }

  /** Shows this player as the city's king. */
  setChenZhuPlayer(player: ScenePlayerInfo) {
    this.chenZhuPlayer = player
    player.setPos(STATUE_PLACE)
    this.tell(EventNames.sceneInfo_chenZhuUpdate, player)
  }

  /** Removes the city's king. */
  clearChenZhuPlayer() {
    this.chenZhuPlayer?.dispose()
    this.chenZhuPlayer = null
  }

  clear() {
    this.waitingList.length = 0
    this.shownCount = 0
    this.selfPlayer = null
    this.playerList.disposeAll()
  }

  private canShow(player: ScenePlayerInfo) {
    const { roleVisibleTester } = this.sceneInfo.sceneModule
    return this.shownCount < this.maxShownCount && roleVisibleTester.checkPlayerShow(player)
  }

  private show(player: ScenePlayerInfo) {
    this.shownCount++
    this.tell(EventNames.sceneInfo_addPlayer, player)
  }
}
