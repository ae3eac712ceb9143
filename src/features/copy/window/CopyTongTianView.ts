import { facade, gameData } from '../../../core/roots'
import { DirType } from '../../../data/DirType'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { NameType } from '../../../data/NameType'
import { followGrowth } from '../../../ui/common/followGrowth'
import { pay } from '../../../ui/common/pay'
import { showBoss } from '../../../ui/common/showBoss'
import { QVNode } from '../../../ui/widgets/QVNode'
import { getOwnRank } from '../../player/getOwnRank'
import type { CopyController } from './CopyController'
import { TowerShop } from './CopyShopPanel'
import { enterCopy, showMissionAwards } from './missions'

/** The layout shows three levels at a time, in places with these numbers. */
const SLOTS = [1, 2, 3]
const MIDDLE_SLOT = 2
/** Every fifth boss is a large one, which is scaled down. */
const LARGE_BOSS_INTERVAL = 5
const LARGE_BOSS_SCALE = 0.4

/**
 * A shop is open to players above its immortal rank. At exactly that rank they must also have won `LEVELS_TO_OPEN_SHOP`
 * levels.
 */
const SHOPS = [
  { button: 'shopBtn1', limit: 'limitLabel1', type: TowerShop.blackMarket, rank: 4 },
  { button: 'shopBtn2', limit: 'limitLabel2', type: TowerShop.foreign, rank: 7 },
]
const LEVELS_TO_OPEN_SHOP = 49

/** The page of the sky tower (通天塔): the levels around the current one, their rewards, the reset and the shops. */
export class CopyTongTianView extends QVNode {
  private readonly copyId = gameData.allTemplates.copyTemplateList.TONGTIAN_COPYID
  private readonly copy = gameData.allTemplates.copyTemplateList.getCopy(this.copyId)
  private readonly missions = this.copy?.missions ?? []

  constructor(controller: CopyController) {
    super('copyTongTianView.ExportJson')
    this.showPicture('bg', 'outPic/ui_copyBg2.png')
    this.onPress({ fightBtn: this.fight, sweepBtn: this.reset })
    for (const { button, type } of SHOPS) this.onPress({ [button]: () => controller.showShopPanel(type) })
    this.setTexts({ sweepBtn: '重置' })
    const { statInfo } = gameData
    this.follow(statInfo, EventNames.stat_copyStat_update, this.update)
    this.follow(statInfo, EventNames.stat_copyReset_update, this.update)
    followGrowth(this, this.update)
    this.update()
  }

  private get progress() {
    return gameData.statInfo.statCopyList.get(this.copyId)
  }

  /** The number of levels that the player has won since the last reset. */
  private get levelsDone() {
    return this.copy?.countDone(this.progress?.todayMaxMission) ?? 0
  }

  private get levelsEverDone() {
    return this.copy?.countDone(this.progress?.maxMission) ?? 0
  }

  /** How often the tower can still be reset today. Until the server has sent the number, it is the daily maximum. */
  private get resetsLeft() {
    const left = this.progress?.resetNum ?? -1
    return left < 0 ? (this.copy?.resetNum ?? 0) : left
  }

  private update() {
    const { levelsDone, missions, resetsLeft } = this
    this.showLevels()
    this.showNextLevel()
    this.showRecord()
    this.setTexts({ timeLabel: getText('CopyPanel.text16', resetsLeft) })
    this.enable(levelsDone < missions.length, 'fightBtn')
    this.enable(resetsLeft > 0 && levelsDone > 0, 'sweepBtn')
    for (const shop of SHOPS) this.initShop(shop)
  }

  /** Shows the last level that the player has won, and the next two. At the top it shows the last three levels. */
  private showLevels() {
    const lastStart = this.missions.length - SLOTS.length
    const start = Math.max(0, Math.min(this.levelsDone - 1, lastStart))
    for (const slot of SLOTS) this.showLevel(slot, start + slot - 1)
  }

  /** A cleared level has a flag, and the next one a ring of light. */
  private showLevel(slot: number, index: number) {
    const { levelsDone, missions } = this
    const isDone = index < levelsDone
    const isLarge = (index + 1) % LARGE_BOSS_INTERVAL === 0
    this.setTexts({ [`levelLabel${slot}`]: getText('CopyPanel.text12', index + 1) })
    this.showPicture(`flag${slot}`, isDone ? 'outPic/ui_copyFlag.png' : '')
    this.reveal(isDone, `flag${slot}`)
    this.reveal(index === levelsDone, `mark${slot}`)
    const bossId = isDone ? undefined : missions[index]?.bossId
    const dir = slot === MIDDLE_SLOT ? DirType.leftBottom : DirType.rightBottom
    showBoss(this, `characterLayer${slot}`, bossId, { dir, scale: isLarge ? LARGE_BOSS_SCALE : 1 })
  }

  private showNextLevel() {
    const { levelsDone, missions } = this
    const nextIndex = Math.min(levelsDone, missions.length - 1)
    this.setTexts({
      nameLabel: getText('CopyPanel.text13', nextIndex + 1),
      infoLabel4: NameType.getSelfXianweiName(),
    })
    showMissionAwards(this, 'cellLayer', missions[nextIndex])
  }

  /** The record is the highest level that the player has reached, even if he has not won it. */
  private showRecord() {
    const hasRecord = Boolean(this.progress?.maxMission)
    const highestLevel = Math.min(this.levelsEverDone + 1, this.missions.length)
    this.setTexts({
      infoLabel2: hasRecord ? getText('CopyPanel.text12', highestLevel) : getText('common.tips1'),
    })
  }

  private initShop({ button, limit, rank }: (typeof SHOPS)[number]) {
    const ownRank = getOwnRank()
    const hasDoneLevels = this.levelsEverDone >= LEVELS_TO_OPEN_SHOP
    const isOpen = ownRank > rank || (ownRank === rank && hasDoneLevels)
    this.enable(isOpen, button)
    this.setTexts({ [limit]: isOpen ? '' : `${NameType.getXianweiName(rank)}50关开放` })
  }

  private fight() {
    // The server chooses the level.
    enterCopy(this, this.copyId, 0, 'fightBtn')
  }

  private reset() {
    const { TONGTIAN_RESETCOST, TONGTIAN_TYPE } = gameData.allTemplates.copyTemplateList
    pay(this, () => {
      const price = TONGTIAN_RESETCOST[this.resetsLeft] ?? 0
      return {
        price,
        isPriceShown: true,
        question: `确定要花费[0x009700]${price}[-]钻石重置副本回1层吗？`,
        // Even a free reset needs a confirmation, because today's progress is lost.
        asksAlways: true,
        requestId: 'reset of the sky tower',
        send: () => facade.copyMessageSender.sendCopyReset(TONGTIAN_TYPE),
        button: 'sweepBtn',
      }
    })
  }
}
