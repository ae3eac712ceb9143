import { gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { DamageFollowPanel, writeOwnPlace } from '../../../ui/common/DamageFollowPanel'
import { writeNextReturn } from '../boss/refreshTimes'

const WINNERS = 5
const IS_THERE = 1

/** Who fights the boss of this map, and until he comes, when that is. */
export class WorldBossFollowPanel extends DamageFollowPanel {
  private readonly model = gameData.copyInfo.worldBossInfo
  /** Until he is there for the first time. */
  private isWaiting = true

  constructor(
    _controller: unknown,
    private readonly mapId: number,
  ) {
    super(getText('BossWorldPanel.text17'), WINNERS)
    this.setTexts({ tipsLabel1: getText('BossWorldPanel.text18') })
    this.follow(this.model, EventNames.worldBoss_hurtUpdate, this.updateView)
    this.follow(this.model, EventNames.worldBossSelf_hurtUpdate, this.updateSelfView)
    this.follow(gameData.bossItemList, EventNames.worldBoss_stateUpdate, this.updateTips)
    this.updateView()
    this.updateSelfView()
  }

  override dispose() {
    this.model.clearData()
    super.dispose()
  }

  private updateView() {
    this.updateTips()
    this.showRanks(this.model.damageRankList)
    // The own place changes with the others', too.
    this.updateSelfView()
  }

  private updateSelfView() {
    const { damageRankList, selfInfo } = this.model
    this.showOwn(writeOwnPlace(damageRankList), selfInfo)
  }

  private updateTips() {
    if (this.model.damageRankList.length > 0 || this.isBossThere()) this.isWaiting = false
    this.setTexts({ tipsLabel2: writeNextReturn() })
    this.reveal(this.isWaiting, 'tipsLabel1', 'tipsLabel2')
  }

  private isBossThere() {
    const [boss] = gameData.allTemplates.monsterTemplateList.mapMonsterList.get(this.mapId) ?? []
    return gameData.bossItemList.getBossInfo(boss?.id ?? 0)?.fleshState === IS_THERE
  }
}
