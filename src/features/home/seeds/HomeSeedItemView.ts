import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import type { SeedTemplateInfo } from '../../../data/templates/SeedTemplateList'
import { type Purchase, pay } from '../../../ui/common/pay'
import { showEffect } from '../../../ui/common/showEffect'
import { QVNode } from '../../../ui/widgets/QVNode'
import type { QVPanel } from '../../../ui/widgets/QVPanel'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { closeOnSend, makeGardenRequest } from '../gardenRequests'
import { GardenAction } from '../homeMessages'

/** X of the button's text, with the diamond icon and without it. */
const BUTTON_TEXT_X = { paid: 74, free: 83 }
/** Index of the stage in which the crop is ripe. */
const RIPE_STAGE_INDEX = 2

/** One quality of a seed: growing time, harvest of all plots together, and the button that sows it. */
export class HomeSeedItemView extends QVNode {
  private readonly row

  constructor(
    private readonly panel: QVPanel,
    private readonly seed: SeedTemplateInfo,
    quality: number,
  ) {
    super('homeSeedItemView.ExportJson')
    this.row = seed.qualityList.get(quality)!
    this.find('titleImg', QVSprite).setFrame(`flag/colorWord_${quality}.png`)
    this.showPicture('seedImg', `outPic/seedBgImg_${quality}.png`)
    // Each row but the first has a line above it.
    const isFirstRow = quality === 1
    this.reveal(!isFirstRow, 'lineImg')
    this.onPressInList({ seedBtn: this.sow })
    this.showCrop()
    // The number of plots can change while the panel is open.
    this.follow(gameData.homeInfo, EventNames.home_infoUpdate, this.initView)
    this.initView()
  }

  private showCrop() {
    const { style, scale } = this.row
    const { x, y } = this.find('seedImg')
    const [, effectId = 0] = style[RIPE_STAGE_INDEX] ?? []
    if (gameData.allTemplates.effectTemplateList.getEffect(effectId)) {
      showEffect(this, this, effectId, { x, y, scale })
    }
  }

  private initView() {
    this.showHarvest()
    this.showPrice()
  }

  private showHarvest() {
    const { ripeTime, awardList } = this.row
    const [mainCrop, sideCrop] = awardList
    const [cropName = '', countPerPlot = ''] = mainCrop ?? []
    const [sideCropName = ''] = sideCrop ?? []
    const cropCount = Math.floor(Number(countPerPlot)) * gameData.homeInfo.landAmount
    this.setTexts({
      timeLabel: getText('HomeSeedItemView.text1', gameData.serverTime.secondsToDateString5(ripeTime)),
      mainCropsLabel: getText('HomeSeedItemView.text2', `${cropName}x${cropCount}`),
      viceCropsLabel: getText('HomeSeedItemView.text3', sideCropName),
    })
  }

  private showPrice() {
    const { price } = this
    const isFree = price === 0
    this.setTexts({ 'seedBtn/btnTitleLabel': isFree ? '种植' : `${price} 种植` })
    this.find('seedBtn/btnTitleLabel').x = isFree ? BUTTON_TEXT_X.free : BUTTON_TEXT_X.paid
    this.reveal(!isFree, 'seedBtn/moneyIcon')
  }

  /** The price for all plots that are unlocked at the moment. */
  private get price() {
    return Math.max(0, this.row.price) * gameData.homeInfo.landAmount
  }

  private sow() {
    pay(this.panel, this.describePurchase)
  }

  private readonly describePurchase = (): Purchase => {
    const { price } = this
    return {
      price,
      question: `是否花费${price}钻石种植${this.seed.name}。`,
      noAlertKey: facade.noAlertUtils.HOME_PLANT,
      ...closeOnSend(this.panel, makeGardenRequest(GardenAction.plant, { argument: this.row.id })),
    }
  }
}
