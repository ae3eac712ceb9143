import { gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { getText } from '../../../data/getText'
import type { BossTemplateInfo } from '../../../data/templates/BossTemplateList'
import { showBoss } from '../../../ui/common/showBoss'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { WorldBossState } from '../BossRefreshInfo'
import { formatNextRespawn, RESPAWN_TIME_TEXT, RESPAWNED_TEXT } from './formatNextRespawn'
import { LootFlag, showLootFlags } from './lootFlags'

/** The flags that say what a boss drops, by their numbers in the boss table. */
const LOOT_FLAGS: Readonly<Record<number, string>> = {
  1: LootFlag.boxes,
  2: LootFlag.equipment,
  3: LootFlag.treasures,
  4: LootFlag.wings,
  5: LootFlag.mounts,
  6: LootFlag.pets,
  7: LootFlag.footprints,
}
/** The number of the picture behind the stage on a boss's card. Other stages have the picture `DEFAULT_STAGE_BADGE`. */
const BADGE_BY_STAGE: Readonly<Record<number, number>> = {
  3: 1,
  4: 1,
  5: 2,
  6: 2,
  7: 3,
  8: 3,
  9: 4,
  10: 4,
  11: 5,
  12: 5,
}
const DEFAULT_STAGE_BADGE = 6
const FIGURE = { scale: 0.9, feetY: -29 }

/** The card of a world boss: its stage, and whether it is alive or when it respawns. */
export class BossWorldItemView extends QVNode {
  constructor(private readonly boss: BossTemplateInfo) {
    super('bossWorldItemView.ExportJson')
    this.showPicture('bg', 'outPic/ui_bossItemBg.png')
    const monster = showBoss(this, 'characterLayer', boss.monsterId, FIGURE)
    const stage = getStageByLevel(monster?.level ?? 0)
    const badge = BADGE_BY_STAGE[stage] ?? DEFAULT_STAGE_BADGE
    this.setTexts({ levelLabel: stage, nameLabel: monster?.name })
    this.find('levelBg', QVSprite).setFrame(`icon/ui_bossLevelBg${badge}.png`)
    const lootFlags = boss.flagShow.map(number => LOOT_FLAGS[number])
    showLootFlags(this, lootFlags)
    this.update()
  }

  /** A boss of unknown state counts as alive. */
  update() {
    const info = gameData.bossItemList.getBossInfo(this.boss.monsterId)
    const state = info?.fleshState ?? WorldBossState.alive
    if (state === WorldBossState.alive) {
      this.reveal(false, 'hasChallengeFlag')
      this.setTexts({ tipsLabel: [getText(RESPAWNED_TEXT), ColorType.green] })
    }
    if (state === WorldBossState.dead) {
      this.reveal(true, 'hasChallengeFlag')
      this.setTexts({ tipsLabel: [formatNextRespawn(RESPAWN_TIME_TEXT), ColorType.system] })
    }
  }
}

/** The stage of a world boss, such as 3 for level 40. Levels between two stages give a fraction. */
export function getStageByLevel(level: number) {
  return level / 10 - 1
}
