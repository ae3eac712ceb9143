import { facade, gameData } from '../../../core/roots'
import { type Purchase, pay } from '../../../ui/common/pay'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showItems } from '../../../ui/common/showItem'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { HomeController } from '../HomeController'
import { GardenAction } from '../homeMessages'
import { closing, tend } from '../tend'

const FREE = 1
const PAID = 2
const CELLS = 12

/** Where the pet can hunt: what it may bring back, for how long it is away, and what that costs. */
export class HomeHuntView extends QVPanel {
  /** Nothing for a pet whose level nobody knows. */
  private readonly petInfo = getPetInfo()

  constructor(_controller: HomeController) {
    super('homeHuntView.ExportJson', { mask: 150, closesWithMap: true })
    this.onPress({ closeBtn: this.dispose, huntBtn1: this.huntFree, huntBtn2: this.huntPaid })
    for (const hunt of [FREE, PAID]) this.showPicture(`titleImg${hunt}`, `outPic/homeHuntTitle${hunt}.png`)
    const { freeAwardList, ybAwardList, freeHuntInfo, ybHuntInfo } = this.petInfo ?? {}
    showItems(this, 'cell1_', freeAwardList, { most: CELLS })
    showItems(this, 'cell2_', ybAwardList, { most: CELLS })
    this.setTexts({
      huntTime1: describeTime(freeHuntInfo),
      huntTime2: describeTime(ybHuntInfo),
      priceLabel: this.price,
    })
  }

  /** Of this moment: a friend may have fed the pet meanwhile. */
  private get price() {
    return getPetInfo()?.ybHuntInfo[2] ?? 0
  }

  private huntFree() {
    console.log('#hunt', FREE, this.petInfo?.freeHuntInfo[0])
    if (this.canHunt()) sendOnce(this, this.hunt(FREE))
  }

  private huntPaid() {
    console.log('#hunt', PAID, this.petInfo?.ybHuntInfo[0])
    if (this.canHunt()) pay(this, this.offer)
  }

  private readonly offer = (): Purchase => {
    const { price } = this
    return {
      price,
      question: `是否花费${price}钻石狩猎。`,
      key: facade.noAlertUtils.HOME_HUNT,
      ...this.hunt(PAID),
    }
  }

  private canHunt() {
    if (!this.petInfo) return false
    if (gameData.homeInfo.getHuntsLeft() > 0) return true
    facade.tipsManager.quickTip.show('狩猎次数已用完')
    return false
  }

  private hunt(kind: number) {
    return closing(this, tend(GardenAction.startHunt, { argument: kind }))
  }
}

function getPetInfo() {
  return gameData.allTemplates.homePetTemplateList.getInfoByLevel(gameData.homeInfo.homePet)
}

function describeTime([, seconds = 0]: readonly number[] = []) {
  return `狩猎时间：${gameData.serverTime.secondsToDateString5(seconds)}`
}
