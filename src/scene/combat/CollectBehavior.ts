import { facade, gameData } from '../../core/roots'
import type { CollectTemplateInfo } from '../../data/templates/CollectTemplateList'
import { NOT_YET, type SelfScenePlayerInfo } from '../models/SelfScenePlayerInfo'
import { ReadingBar } from './ReadingBar'

const NOTHING = -1
const TICKS_PER_LOOK = 3
const TICKS_PER_WAIT = 30

/** Gathers for the own player: a bar fills, the server is told, and perhaps he goes on to the next. */
export class CollectBehavior {
  private readonly bar = new ReadingBar()
  private collectId = NOTHING
  private template: CollectTemplateInfo | null = null
  /** In milliseconds of the server's clock. */
  private startTime = 0
  private tickCount = 0

  constructor(private readonly role: SelfScenePlayerInfo) {}

  /** With the collect id of the player, whenever that changes: -1 ends it. */
  init(id: number) {
    this.collectId = id
    if (id === NOTHING) {
      this.stop()
      return
    }
    if (id === NOT_YET) {
      facade.ticker.addTick(this.lookAgain, this)
      return
    }
    const collect = this.collectList.getCollect(id)
    // In the battles of camps what belongs to one's own side is left alone.
    const isOwn = collect && collect.warState !== 0 && collect.warState === this.role.warState
    if (!collect?.template || isOwn) return
    this.template = collect.template
    this.startTime = gameData.serverTime.getSystemTime()
    this.tickCount = 0
    this.bar.show(collect.template.barDescript)
    this.role.sceneModule.sceneMessageSender.sendCollectStart(id, collect.templateId)
    facade.ticker.addTick(this.tick, this)
  }

  stop(isSend = true) {
    if (isSend) this.role.sceneModule.sceneMessageSender.sendCollectStart()
    this.bar.removeFromParent()
    facade.ticker.removeTick(this.tick, this)
    facade.ticker.removeTick(this.lookAgain, this)
  }

  tick() {
    if (++this.tickCount % TICKS_PER_LOOK !== 0 || !this.template) return
    const passed = gameData.serverTime.getSystemTime() - this.startTime
    const isThere = this.collectList.getCollect(this.collectId) !== undefined
    if (isThere && passed < this.template.collectTime) this.bar.setValue(passed / this.template.collectTime)
    else this.complete(this.template)
  }

  private lookAgain() {
    if (++this.tickCount % TICKS_PER_WAIT !== 0) return
    this.role.sceneModule.walkTester.collectNext(this.role.collectKind)
  }

  dispose() {
    this.stop(false)
    this.bar.dispose()
  }

  private get collectList() {
    return this.role.sceneModule.sceneInfo.sceneCollectList
  }

  private complete({ id: templateId, canAFK }: CollectTemplateInfo) {
    const { sceneMessageSender, walkTester } = this.role.sceneModule
    const collect = this.collectList.getCollect(this.collectId)
    if (collect) {
      sceneMessageSender.sendPlayerCollect()
      collect.setClientFlag(1)
    }
    // Ends this one here, through 'init': the player may be unable to walk on.
    this.role.setCollectId(NOTHING)
    if (!canAFK) return
    // The server has not taken this one away yet.
    const next = this.collectList.getNearlyCollectByTemplateId(this.role.getPos(), templateId, collect)
    if (next) walkTester.walkToCollect(next)
    else walkTester.walkToCollectByTemplateId(templateId)
  }
}
