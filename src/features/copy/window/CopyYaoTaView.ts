import { facade, gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { NameType } from '../../../data/NameType'
import { AwardType } from '../../../data/templates/AwardTemplateList'
import { AwardBoxes, type Box } from '../../../ui/common/AwardBoxes'
import { followGrowth } from '../../../ui/common/followGrowth'
import { pay } from '../../../ui/common/pay'
import { showFigure } from '../../../ui/common/showFigure'
import { QVNode } from '../../../ui/widgets/QVNode'
import { getOwnRank } from '../../player/getOwnRank'
import { DEMON_TOWER_SWEEP_PRICE } from '../copyRules'
import { enterCopy, showMissionAwards } from './missions'

const FIGURE_Y = 20
// Only the best player is requested: the first page of the ranking, with a single row
const RANKING_PAGE = 1
const RANKING_ROWS = 1
/** Shown in place of a rank if the player is not in the ranking. */
const BEYOND_RANKING = '30+'

/** A box that is unlocked by the levels that the player has won today. */
interface LevelBox extends Box {
  /** The number of the box, from 1. */
  number: number
}

/** The page of the demon tower (妖塔): today's progress, its boxes, and the best player. */
export class CopyYaoTaView extends QVNode {
  private readonly copyId = gameData.allTemplates.copyTemplateList.YAOTA_COPYID
  private readonly copy = gameData.allTemplates.copyTemplateList.getCopy(this.copyId)
  private readonly missions = this.copy?.missions ?? []
  private readonly boxes: AwardBoxes<LevelBox>

  constructor() {
    super('copyYaoTaView.ExportJson')
    this.showPicture('bg', 'outPic/ui_copyBg1.png')
    this.showPicture('roleBg', 'outPic/role_fasionBg.png')
    this.boxes = new AwardBoxes<LevelBox>(this, {
      requestId: 'tower box',
      box: 'boxBtn#',
      caption: 'levelLabel#',
      bar: 'LoadingBar_742308',
      due: ({ number }) => getText('CopyPanel.text9', number),
      title: ({ number }) => getText('CopyPanel.text10', number),
      claim: ({ id }) => facade.copyMessageSender.sendStarAward(this.copyId, id),
      claimsAtOnce: true,
      keepsLast: true,
    })
    this.onPress({ fightBtn: this.fight, sweepBtn: this.sweep })
    const { copyInfo, rankInfo, statInfo } = gameData
    this.follow(statInfo, EventNames.stat_copyStat_update, this.update)
    this.follow(rankInfo, EventNames.common_rankCopyUpdate, this.updateBazhu)
    this.follow(copyInfo, EventNames.copy_awardStateUpdate, copyId => {
      if (copyId === this.copyId) this.updateAward()
    })
    followGrowth(this, this.update)
    this.update()
    facade.rankMessageSender.sendCopyRankInfo(RANKING_PAGE, RANKING_ROWS)
    facade.copyMessageSender.sendCopyAwardUpdate(this.copyId)
  }

  /** How many levels the player has won. `nextMissionId` is the first level that he has not won yet. */
  private countLevelsDone(nextMissionId: number | undefined) {
    return this.copy?.countDone(nextMissionId) ?? 0
  }

  private get progress() {
    return gameData.statInfo.statCopyList.get(this.copyId)
  }

  private get levelsDoneToday() {
    return this.countLevelsDone(this.progress?.todayMaxMission)
  }

  private update() {
    const { levelsDoneToday } = this
    const levelsEverDone = this.countLevelsDone(this.progress?.maxMission)
    this.showNextLevel()
    this.enable(levelsDoneToday < this.missions.length, 'fightBtn')
    this.enable(levelsDoneToday < levelsEverDone, 'sweepBtn')
    this.setTexts({
      infoLabel5: levelsEverDone > 0 ? formatLevel(levelsEverDone) : getText('common.tips1'),
      fightInfoLabel2: gameData.selfPlayerInfo?.combat,
    })
    this.updateAward()
  }

  /** If the next level needs a higher immortal rank, its name is red and followed by that rank. */
  private showNextLevel() {
    const next = this.missions[this.levelsDoneToday] ?? this.missions.at(-1)
    showMissionAwards(this, 'cellLayer', next)
    if (!next) return
    const needsHigherRank = next.needXianwei > getOwnRank()
    const rankNote = needsHigherRank ? `(${NameType.getXianweiName(next.needXianwei)})` : ''
    this.setTexts({
      nameLabel: [`${next.name}${rankNote}`, needsHigherRank ? ColorType.red : ColorType.system],
    })
  }

  private updateAward() {
    const { boxAcceptState: claimedIds } = gameData.copyInfo.getCopyInfo(this.copyId)
    const rows = gameData.allTemplates.awardTemplateList.getTypeList(AwardType.demonTower) ?? []
    const boxes = rows.map(({ id, condition, awardList }, i) => ({
      id,
      number: i + 1,
      need: Number(condition),
      awards: awardList as [number, number][],
      isClaimed: claimedIds.has(id),
    }))
    this.boxes.show(boxes, this.levelsDoneToday)
  }

  /** Shows the best player (霸主), and the player's own rank. */
  private updateBazhu() {
    const { copyYaotaSelfRank: ownRank, copyYaotaBazhuInfo: best } = gameData.rankInfo
    const nobody = getText('common.tips1')
    // `record` is the last level that the best player has won.
    const levelsBelowRecord = this.countLevelsDone(best?.record)
    const recordLevel = Math.min(levelsBelowRecord + 1, this.missions.length)
    this.setTexts({
      infoLabel1: best?.playerInfo.nick ?? nobody,
      infoLabel2: best ? formatLevel(recordLevel) : nobody,
      infoLabel3: best?.playerInfo.combat ?? 0,
      infoLabel4: ownRank || BEYOND_RANKING,
    })
    showFigure(this, 'characterLayer', best?.playerInfo ?? null, { y: FIGURE_Y })
  }

  private fight() {
    enterCopy(this, this.copyId, this.levelsDoneToday, 'fightBtn')
  }

  private sweep() {
    // The server chooses the levels.
    const missionIndex = 0
    if (!facade.copyTester.checkCopy(this.copyId, missionIndex)) return
    pay(this, () => ({
      price: DEMON_TOWER_SWEEP_PRICE,
      question: getText('CopyPanel.text15', DEMON_TOWER_SWEEP_PRICE),
      requestId: `sweep ${this.copyId}`,
      send: () => facade.copyTester.sweepCopy(this.copyId, missionIndex),
      button: 'sweepBtn',
    }))
  }
}

/** Describes a level as a floor and a wave. */
function formatLevel(level: number) {
  const [floor, wave] = gameData.allTemplates.copyTemplateList.getYaoTaLevel(level)
  return getText('CopyPanel.text11', floor, wave)
}
