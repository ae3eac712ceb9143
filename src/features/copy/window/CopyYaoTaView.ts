import { facade, gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { NameType } from '../../../data/NameType'
import { AwardBoxes, type Box } from '../../../ui/common/AwardBoxes'
import { followGrowth } from '../../../ui/common/followGrowth'
import { pay } from '../../../ui/common/pay'
import { showFigure } from '../../../ui/common/showFigure'
import { QVNode } from '../../../ui/widgets/QVNode'
import { getOwnRank } from '../../player/getOwnRank'
import { SWEEP_PRICE } from '../copyRules'
import { enterCopy, showMissionAwards } from './missions'

/** The type of the level boxes in the award table. */
const LEVEL_AWARD_TYPE = 2
/** Shown in place of a rank if the player is not in the ranking. */
const BEYOND_RANKING = '30+'

interface LevelBox extends Box {
  number: number
}

/** The page of the demon tower: today's progress, its boxes, and the best player. */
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
    facade.rankMessageSender.sendCopyRankInfo(1, 1)
    facade.copyMessageSender.sendCopyAwardUpdate(this.copyId)
  }

  private countDone(mission: number | undefined) {
    return this.copy?.countDone(mission) ?? 0
  }

  private get progress() {
    return gameData.statInfo.statCopyList.get(this.copyId)
  }

  private get levelsDoneToday() {
    return this.countDone(this.progress?.todayMaxMission)
  }

  private update() {
    const { levelsDoneToday } = this
    const best = this.countDone(this.progress?.maxMission)
    const next = this.missions[levelsDoneToday] ?? this.missions.at(-1)
    const isAllowed = next !== undefined && next.needXianwei <= getOwnRank()
    const limit = isAllowed || !next ? '' : `(${NameType.getXianweiName(next.needXianwei)})`
    this.enable(levelsDoneToday < this.missions.length, 'fightBtn')
    this.enable(levelsDoneToday < best, 'sweepBtn')
    this.setTexts({
      nameLabel: [`${next?.name ?? ''}${limit}`, isAllowed ? ColorType.system : ColorType.red],
      infoLabel5: best > 0 ? formatLevel(best) : getText('common.tips1'),
      fightInfoLabel2: gameData.selfPlayerInfo?.combat,
    })
    showMissionAwards(this, 'cellLayer', next)
    this.updateAward()
  }

  private updateAward() {
    const { boxAcceptState } = gameData.copyInfo.getCopyInfo(this.copyId)
    const rows = gameData.allTemplates.awardTemplateList.getTypeList(LEVEL_AWARD_TYPE) ?? []
    const boxes = rows.map(({ id, condition, awardList }, i) => ({
      id,
      number: i + 1,
      need: Number(condition),
      awards: awardList as [number, number][],
      isClaimed: boxAcceptState.has(id),
    }))
    this.boxes.show(boxes, this.levelsDoneToday)
  }

  private updateBazhu() {
    const { copyYaotaSelfRank: rank, copyYaotaBazhuInfo: first } = gameData.rankInfo
    const nobody = getText('common.tips1')
    const reached = Math.min(this.countDone(first?.record) + 1, this.missions.length)
    this.setTexts({
      infoLabel1: first?.playerInfo.nick ?? nobody,
      infoLabel2: first ? formatLevel(reached) : nobody,
      infoLabel3: first?.playerInfo.combat ?? 0,
      infoLabel4: rank || BEYOND_RANKING,
    })
    showFigure(this, 'characterLayer', first?.playerInfo ?? null, { y: 20 })
  }

  private fight() {
    enterCopy(this, this.copyId, this.levelsDoneToday, 'fightBtn')
  }

  private sweep() {
    if (!facade.copyTester.checkCopy(this.copyId, 0)) return
    pay(this, () => ({
      price: SWEEP_PRICE,
      question: getText('CopyPanel.text15', SWEEP_PRICE),
      requestId: `sweep ${this.copyId}`,
      send: () => facade.copyTester.sweepCopy(this.copyId, 0),
      button: 'sweepBtn',
    }))
  }
}

function formatLevel(level: number) {
  const [floor, wave] = gameData.allTemplates.copyTemplateList.getYaoTaLevel(level)
  return getText('CopyPanel.text11', floor, wave)
}
