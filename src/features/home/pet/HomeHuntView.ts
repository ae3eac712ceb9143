import { facade, gameData } from '../../../core/roots'
import { type Purchase, pay } from '../../../ui/common/pay'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showItems } from '../../../ui/common/showItem'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { closeOnSend, makeGardenRequest } from '../gardenRequests'
import type { HomeController } from '../HomeController'
import { GardenAction } from '../homeMessages'

/** Kinds of hunts, as in the names of the layout and in the request. */
const FREE_HUNT = 1
const PAID_HUNT = 2
const CELLS_PER_HUNT = 12

/**
 * The panel in which the player sends his pet on a free or a paid hunt, with possible rewards, duration and price.
 */
export class HomeHuntView extends QVPanel {
  /** Undefined if the level of the pet is missing in the tables. */
  private readonly petInfo = getPetInfo()

  constructor(_controller: HomeController) {
    super('homeHuntView.ExportJson', { mask: 150, closesWithMap: true })
    this.onPress({ closeBtn: this.dispose, huntBtn1: this.startFreeHunt, huntBtn2: this.startPaidHunt })
    for (const hunt of [FREE_HUNT, PAID_HUNT])
      this.showPicture(`titleImg${hunt}`, `outPic/homeHuntTitle${hunt}.png`)
    const { freeAwardList, ybAwardList, freeHuntInfo, ybHuntInfo } = this.petInfo ?? {}
    showItems(this, 'cell1_', freeAwardList, { max: CELLS_PER_HUNT })
    showItems(this, 'cell2_', ybAwardList, { max: CELLS_PER_HUNT })
    this.setTexts({
      huntTime1: describeHuntDuration(freeHuntInfo),
      huntTime2: describeHuntDuration(ybHuntInfo),
      priceLabel: this.price,
    })
  }

  /** The price depends on the pet's level, which changes if a friend feeds the pet while the panel is open. */
  private get price() {
    const [, , price = 0] = getPetInfo()?.ybHuntInfo ?? []
    return price
  }

  private startFreeHunt() {
    console.log('初级狩猎', this.petInfo?.freeHuntInfo[0])
    if (this.canHunt()) sendOnce(this, this.makeHuntRequest(FREE_HUNT))
  }

  private startPaidHunt() {
    console.log('高级狩猎', this.petInfo?.ybHuntInfo[0])
    if (this.canHunt()) pay(this, this.describePurchase)
  }

  private readonly describePurchase = (): Purchase => {
    const { price } = this
    return {
      price,
      question: `是否花费${price}钻石狩猎。`,
      noAlertKey: facade.noAlertUtils.HOME_HUNT,
      ...this.makeHuntRequest(PAID_HUNT),
    }
  }

  private canHunt() {
    if (!this.petInfo) return false
    if (gameData.homeInfo.countHuntsLeft() > 0) return true
    facade.tipsManager.quickTip.show('狩猎次数已用完')
    return false
  }

  private makeHuntRequest(kind: number) {
    return closeOnSend(this, makeGardenRequest(GardenAction.startHunt, { argument: kind }))
  }
}

function getPetInfo() {
  return gameData.allTemplates.homePetTemplateList.getInfoByLevel(gameData.homeInfo.homePet)
}

function describeHuntDuration([, seconds = 0]: readonly number[] = []) {
  return `狩猎时间：${gameData.serverTime.secondsToDateString5(seconds)}`
}
