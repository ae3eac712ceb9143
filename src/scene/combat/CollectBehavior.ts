import { facade, gameData } from '../../core/roots'
import type { CollectTemplateInfo } from '../../data/templates/CollectTemplateList'
import { NOT_GATHERING, type SelfScenePlayerInfo, WAITING_FOR_REGROWTH } from '../models/SelfScenePlayerInfo'
import { GatheringBar } from './GatheringBar'

const TICKS_PER_UPDATE = 3
const TICKS_PER_RETRY = 30

/** Gathers for the local player: fills the progress bar, tells the server, and goes on to the next collect point. */
export class CollectBehavior {
  private readonly progressBar = new GatheringBar()
  private collectId = NOT_GATHERING
  private template: CollectTemplateInfo | null = null
  /** In milliseconds of the server's clock. */
  private startTime = 0
  private tickCount = 0

  constructor(private readonly role: SelfScenePlayerInfo) {}

  /** Called whenever the player's collect id changes. */
  init(id: number) {
    this.collectId = id
    if (id === NOT_GATHERING) this.stop()
    else if (id === WAITING_FOR_REGROWTH) facade.ticker.addTick(this.retryGathering, this)
    else this.start(id)
  }

  private start(id: number) {
    const collect = this.collectList.getCollect(id)
    if (!collect?.template) return
    // In team battles a player cannot gather what belongs to his own team.
    const isOfOwnTeam = collect.warState !== 0 && collect.warState === this.role.warState
    if (isOfOwnTeam) return
    this.template = collect.template
    this.startTime = gameData.serverTime.getSystemTime()
    this.tickCount = 0
    this.progressBar.show(collect.template.barDescript)
    this.role.sceneModule.sceneMessageSender.sendCollectStart(id, collect.templateId)
    facade.ticker.addTick(this.tick, this)
  }

  stop(isSend = true) {
    // Without an id the message ends the gathering.
    if (isSend) this.role.sceneModule.sceneMessageSender.sendCollectStart()
    this.progressBar.removeFromParent()
    facade.ticker.removeTick(this.tick, this)
    facade.ticker.removeTick(this.retryGathering, this)
  }

  tick() {
    if (++this.tickCount % TICKS_PER_UPDATE !== 0 || !this.template) return
    const elapsed = gameData.serverTime.getSystemTime() - this.startTime
    const { collectTime } = this.template
    const exists = this.collectList.getCollect(this.collectId) !== undefined
    if (exists && elapsed < collectTime) this.progressBar.setValue(elapsed / collectTime)
    else this.complete(this.template)
  }

  private retryGathering() {
    if (++this.tickCount % TICKS_PER_RETRY !== 0) return
    this.role.sceneModule.walkTester.collectNearest(this.role.collectedTemplateId)
  }

  dispose() {
    this.stop(false)
    this.progressBar.dispose()
  }

  private get collectList() {
    return this.role.sceneModule.sceneInfo.sceneCollectList
  }

  private complete({ id: templateId, canAFK }: CollectTemplateInfo) {
    const { sceneMessageSender, walkTester } = this.role.sceneModule
    // Missing if another player has gathered the collect point first.
    const collect = this.collectList.getCollect(this.collectId)
    if (collect) {
      sceneMessageSender.sendPlayerCollect()
      collect.setClientFlag(1)
    }
    // Stops this gathering, see `init`. The player may find no way to the next collect point, so it is stopped first.
    this.role.setCollectId(NOT_GATHERING)
    if (!canAFK) return
    // The server has not removed the gathered collect point yet, so it is left out.
    const next = this.collectList.getNearlyCollectByTemplateId(this.role.getPos(), templateId, collect)
    if (next) walkTester.walkToCollect(next)
    else walkTester.walkToCollectByTemplateId(templateId)
  }
}
