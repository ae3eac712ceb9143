import { gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { DamageFollowPanel, describeOwnRank } from '../../../ui/common/DamageFollowPanel'
import { WorldBossState } from '../BossRefreshInfo'
import { formatNextRespawn } from '../boss/formatNextRespawn'

const REWARDED_PLACES = 5

/** Shown on the map of a world boss: the damage ranking, and the time of the first respawn. */
export class WorldBossFollowPanel extends DamageFollowPanel {
  private readonly model = gameData.copyInfo.worldBossInfo
  /** Whether the boss has been dead ever since the panel was opened. */
  private isBeforeFirstSpawn = true

  constructor(
    _controller: unknown,
    private readonly mapId: number,
  ) {
    super(getText('BossWorldPanel.text17'), REWARDED_PLACES)
    this.setTexts({ tipsLabel1: getText('BossWorldPanel.text18') })
    this.follow(this.model, EventNames.worldBoss_hurtUpdate, this.updateView)
    this.follow(this.model, EventNames.worldBossSelf_hurtUpdate, this.updateSelfView)
    this.follow(gameData.bossItemList, EventNames.worldBoss_stateUpdate, this.updateRespawnTip)
    this.updateView()
    this.updateSelfView()
  }

  override dispose() {
    this.model.clearData()
    super.dispose()
  }

  private updateView() {
    this.updateRespawnTip()
    this.showRanks(this.model.damageRankList)
    // The player's own place also changes with the damage of others.
    this.updateSelfView()
  }

  private updateSelfView() {
    const { damageRankList, selfInfo } = this.model
    this.showOwnRank(describeOwnRank(damageRankList), selfInfo)
  }

  private updateRespawnTip() {
    if (this.model.damageRankList.length > 0 || this.isBossAlive()) this.isBeforeFirstSpawn = false
    this.setTexts({ tipsLabel2: formatNextRespawn() })
    this.reveal(this.isBeforeFirstSpawn, 'tipsLabel1', 'tipsLabel2')
  }

  private isBossAlive() {
    // The first monster of the map is its boss.
    const [boss] = gameData.allTemplates.monsterTemplateList.mapMonsterList.get(this.mapId) ?? []
    return gameData.bossItemList.getBossInfo(boss?.id ?? 0)?.fleshState === WorldBossState.alive
  }
}
