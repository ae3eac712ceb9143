import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { type Purchase, pay } from '../../../ui/common/pay'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import { getOfferRefreshPrice } from '../eventRules'
import { LieMoDuiHuanItem } from './LieMoDuiHuanItem'
import { countSouls, listOffers } from './souls'

/** The positions of the three offers, from top to bottom. */
const ROW_X = 40
const ROW_YS = [316, 216, 116]
const ROW_Z_ORDER = 10

/** The exchange of the demon hunt: three treasures for souls. For diamonds the player sees other offers. */
export class LieMoDuiHuanPanel extends QVPanel {
  private readonly model = gameData.warDatas.lieMoInfo
  private readonly rows: readonly LieMoDuiHuanItem[]
  private knownRefreshCount = this.model.hasRefreshCount

  constructor(private readonly controller: ScenePanelController) {
    super('hdLieMoDuiHuanPanel.ExportJson', { mask: 160, closesWithMap: true })
    this.showPicture('titleBg', 'outPic/ui_duiHuan.png')
    this.rows = ROW_YS.map(y => {
      const row = this.addOwn(new LieMoDuiHuanItem(controller), ROW_Z_ORDER)
      row.setPosition(ROW_X, y)
      return row
    })
    this.onPress({ closeBtn: this.dispose, freshBtn: this.refresh })
    this.follow(this.model, EventNames.leiMo_infoUpdate, this.updateView)
    this.follow(gameData.itemInfoList, EventNames.common_itemCountUpdate, this.materialCountUpdate)
    this.updateView()
  }

  /** The price of replacing the offers by others, in diamonds. */
  private get price() {
    return getOfferRefreshPrice(this.model.hasRefreshCount)
  }

  private updateView() {
    const { hasRefreshCount: refreshCount } = this.model
    if (refreshCount > this.knownRefreshCount) facade.tipsManager.quickTip.show('刷新成功')
    this.knownRefreshCount = refreshCount
    this.setTexts({ desLabel: `花费${this.price}钻石刷新所有兑换物品` })
    listOffers().forEach((offer, i) => {
      this.rows[i]?.setData(offer)
    })
    this.materialCountUpdate()
  }

  private materialCountUpdate() {
    const souls = countSouls()
    for (const row of this.rows) row.materialCountUpdate(souls)
  }

  private refresh() {
    pay(this, this.describePurchase)
  }

  private readonly describePurchase = (): Purchase => ({
    price: this.price,
    isPriceShown: true,
    question: `是否花费${this.price}钻石刷新所有兑换物品？`,
    noAlertKey: facade.noAlertUtils.LIEMO_REFRESH,
    requestId: 'offers for souls',
    send: () => this.controller.warMessageSender.sendLieMoAwardRefresh(),
    button: 'freshBtn',
  })
}
