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
import { enterCopy, showMissionAwards } from './missions'

const SLOTS = [1, 2, 3]
/** Every fifth boss is a large one, which is scaled down. */
const LARGE_BOSS_INTERVAL = 5
const LARGE_BOSS_SCALE = 0.4
const MIDDLE_SLOT = 2

/** Each shop opens above its immortal rank; at exactly this rank only after `SHOP_LEVELS_DONE` levels of the tower. */
const SHOPS = [
  { button: 'shopBtn1', limit: 'limitLabel1', type: 101, rank: 4 },
  { button: 'shopBtn2', limit: 'limitLabel2', type: 102, rank: 7 },
]
const SHOP_LEVELS_DONE = 49

/** The page of the sky tower: the levels around the current one, their rewards, the reset and the shops. */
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

  private countDone(mission: number | undefined) {
    return this.copy?.countDone(mission) ?? 0
  }

  private get resetsLeft() {
    const left = this.progress?.resetNum ?? -1
    return left < 0 ? (this.copy?.resetNum ?? 0) : left
  }

  private update() {
    const { missions, resetsLeft, progress } = this
    const done = this.countDone(progress?.todayMaxMission)
    const level = Math.min(done, missions.length - 1)
    const start = Math.max(0, Math.min(done - 1, missions.length - SLOTS.length))
    for (const slot of SLOTS) this.showLevel(slot, start + slot - 1, done)
    const best = progress?.maxMission ? Math.min(this.countDone(progress.maxMission) + 1, missions.length) : 0
    this.setTexts({
      nameLabel: getText('CopyPanel.text13', level + 1),
      infoLabel4: NameType.getSelfXianweiName(),
      infoLabel2: best > 0 ? getText('CopyPanel.text12', best) : getText('common.tips1'),
      timeLabel: getText('CopyPanel.text16', resetsLeft),
    })
    showMissionAwards(this, 'cellLayer', missions[level])
    this.enable(done < missions.length, 'fightBtn')
    this.enable(resetsLeft > 0 && done > 0, 'sweepBtn')
    for (const shop of SHOPS) this.initShop(shop)
  }

  /** A cleared level has a flag, and the next one a ring of light. */
  private showLevel(slot: number, index: number, done: number) {
    const isDone = index < done
    const scale = (index + 1) % LARGE_BOSS_INTERVAL === 0 ? LARGE_BOSS_SCALE : 1
    const dir = slot === MIDDLE_SLOT ? DirType.leftBottom : DirType.rightBottom
    this.setTexts({ [`levelLabel${slot}`]: getText('CopyPanel.text12', index + 1) })
    this.showPicture(`flag${slot}`, isDone ? 'outPic/ui_copyFlag.png' : '')
    this.reveal(isDone, `flag${slot}`)
    this.reveal(index === done, `mark${slot}`)
    showBoss(this, `characterLayer${slot}`, isDone ? undefined : this.missions[index]?.bossId, { dir, scale })
  }

  private fight() {
    enterCopy(this, this.copyId, 0, 'fightBtn')
  }

  /** The price follows from the resets that are left when the player confirms. */
  private reset() {
    const { TONGTIAN_RESETCOST, TONGTIAN_TYPE } = gameData.allTemplates.copyTemplateList
    pay(this, () => {
      const price = TONGTIAN_RESETCOST[this.resetsLeft] ?? 0
      return {
        price,
        question: `确定要花费[0x009700]${price}[-]钻石重置副本回1层吗？`,
        // Today's progress is lost, also with a free reset.
        asksAlways: true,
        requestId: 'reset of the sky tower',
        send: () => facade.copyMessageSender.sendCopyReset(TONGTIAN_TYPE),
        button: 'sweepBtn',
      }
    })
  }

  private initShop({ button, limit, rank }: (typeof SHOPS)[number]) {
    const hasDoneLevels = this.countDone(this.progress?.maxMission) >= SHOP_LEVELS_DONE
    const isOpen = getOwnRank() > rank || (getOwnRank() === rank && hasDoneLevels)
    this.enable(isOpen, button)
    this.setTexts({ [limit]: isOpen ? '' : `${NameType.getXianweiName(rank)}50关开放` })
  }
}
