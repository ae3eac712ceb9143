import { facade, gameData } from '../../../core/roots'
import { AnimaTypeTable } from '../../../data/AnimaTypeTable'
import { EventNames } from '../../../data/EventNames'
import { PanelTabType } from '../../../data/PanelTabType'
import { showFigure } from '../../../ui/common/showFigure'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { closeWindow } from '../closeAtMidnight'
import { showFirstPrizes, showHalos } from '../recharge/rechargePrizes'

const MOUNT_FIGURE_ID = 3013
const RECHARGE_TIER_COUNT = 3
/** The tab with which the panel of the daily recharge gifts opens. */
const FIRST_TIER = 1

/** Advertises the gifts for today's payments. A server's first day has gifts of its own. */
export class HolidayRechangerView extends QVPanel {
  private readonly isFirstDay = gameData.serverTime.getOpenDayByCurrentTime() <= 1

  constructor() {
    super('holidayRechangerView.ExportJson')
    this.showPicture('titileBg', 'outPic/holidayTitleBg3.png')
    this.showPicture('bg', 'outPic/holidayRechangerBg.png')
    this.setTexts({ priceLabel1: '充值6元', priceLabel3: '充值128元', getBtn: '点击前往' })
    if (this.isFirstDay) this.showFirstDayPrizes()
    else this.showDailyPrizes()
    showHalos(this, { x: 5 })
    this.onPress({ getBtn: this.goToGifts })
  }

  private showFirstDayPrizes() {
    const tiers = gameData.allTemplates.openActivityTemplateList.openLeiChongList.slice(
      0,
      RECHARGE_TIER_COUNT,
    )
    const claimedTiers = tiers.filter(({ id }) => gameData.openInfo.getSelfInfoById(id))
    this.reveal(claimedTiers.length < RECHARGE_TIER_COUNT, 'getBtn')
    showFirstPrizes(this, { clothesX: 5, petX: 0 })
    this.setTexts({ fight1: 500, fight2: 10000, fight3: 10000, priceLabel2: '充值68元' })
  }

  private showDailyPrizes() {
    this.showPicture('pic1', 'outPic/holidayPic1.png')
    this.showPicture('pic2', 'outPic/holidayPic2.png')
    showFigure(this, 'layer3', MOUNT_FIGURE_ID, {
      anima: AnimaTypeTable.playerStand2,
      x: 6,
      y: 70,
      zOrder: 10,
    })
    this.setTexts({ fight1: 5000, fight2: 10000, fight3: 20000, priceLabel2: '充值30元' })
  }

  /**
   * On a server's first day the recharge gifts are a tab of this window. Later they have a panel of their own, so the
   * window closes.
   */
  private goToGifts() {
    if (this.isFirstDay) {
      facade.layerManager.uiPanelContainer?.initTabs(PanelTabType.openLeiChongTab)
      return
    }
    facade.dispatcher.tell(EventNames.panel_open_dailyFirst, FIRST_TIER)
    closeWindow()
  }
}
