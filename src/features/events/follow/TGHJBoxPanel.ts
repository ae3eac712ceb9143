import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { type Purchase, pay } from '../../../ui/common/pay'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showItem } from '../../../ui/common/showItem'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import { RewardState } from '../eventMessages'
import { getKeysForDraw, MIN_DRAWS_BEFORE_REFILL } from '../eventRules'
import { BoxSpin } from './BoxSpin'
import { illusionBoxes } from './tghjBoxes'

const CELL_COUNT = 10
const DIAMOND_ICON = 'icon/ui_moneyIcon1.png'
/** The draw and the refill of a box change the same rewards, so only one of them is sent at a time. */
const REQUEST_ID = 'illusion box'

/** A box of ten rewards in the palace of illusions (天宫幻境). Each draw costs keys, and wins one of them. */
export class TGHJBoxPanel extends QVPanel {
  private readonly model = gameData.warDatas.tghjInfo
  private readonly box
  private readonly keyId: number
  /** The price of a missing key, in diamonds. */
  private readonly keyPrice: number
  /** The price of the next draw in diamonds; 0 if the player has enough keys. */
  private price = 0
  /** The draw that is shown at present. */
  private spin: BoxSpin | null = null

  constructor(
    private readonly controller: ScenePanelController,
    private readonly type: number,
  ) {
    super('hdTkhjOpenBoxPanel.ExportJson', { mask: 160, closesWithMap: true })
    const index = illusionBoxes.findIndex(box => box.type === type)
    this.box = illusionBoxes[index]!
    this.keyId = gameData.allTemplates.itemTemplateList.tghjKeys[index]!
    this.keyPrice = this.model.keySellMoney[index]!
    // The box itself shows the reward. A tip about the received item would reveal it too early.
    gameData.isShowGetTip = false
    this.own({ dispose: () => (gameData.isShowGetTip = true) })
    this.showTexts()
    this.onPress({ closeBtn: this.dispose, openBtn: this.draw, refreshBtn: this.refillBox })
    const { itemInfoList } = gameData
    this.follow(this.model, EventNames.war_tghj_boxComplete, this.showBox)
    this.follow(this.model, EventNames.war_tghj_boxTrans, this.drawResultHandler)
    this.follow(itemInfoList, EventNames.common_itemCountUpdate, this.showPrice)
    this.follow(itemInfoList, EventNames.common_itemListUpdate, this.showPrice)
    this.eachFrame(this.tick)
    if (!this.model.boxItems.has(type)) controller.warMessageSender.sendTghjBox(type)
    this.showBox()
  }

  private showTexts() {
    const key = gameData.allTemplates.itemTemplateList.getItem(this.keyId)
    this.setTexts({
      titleLabel: this.box.title,
      keyLabel: `拥有${key?.name ?? ''}`,
      refreshKeyCountLabel: 'x1',
      tipsLabel: '获得5份奖励后可刷新',
    })
    this.find('refreshKeyIcon', QVSprite).setFrame(this.box.keyIcon)
    this.reveal(false, 'selectIcon')
  }

  private get rewards() {
    return this.model.boxItems.get(this.type) ?? []
  }

  private get drawnCount() {
    return this.rewards.length - this.model.getItemLeftCount(this.type)
  }

  private get ownedKeys() {
    return gameData.itemInfoList.getCountByTempId(this.keyId)
  }

  private showBox() {
    for (let i = 0; i < CELL_COUNT; i++) {
      const reward = this.rewards[i]
      showItem(this, `cell${i + 1}`, reward && [reward.id, reward.count])
    }
    this.showMarks()
    this.showPrice()
  }

  /** Marks the drawn rewards, except for the one that the highlight has not reached yet. */
  private showMarks() {
    for (let i = 0; i < CELL_COUNT; i++) {
      const reward = this.rewards[i]
      const isDrawn = reward?.state === RewardState.drawn
      const isHidden = isDrawn && this.spin?.endsOn(reward.place)
      this.reveal(isDrawn && !isHidden, `mark${i + 1}`)
    }
  }

  /** Missing keys are paid with diamonds. */
  private showPrice() {
    const { ownedKeys } = this
    const neededKeys = getKeysForDraw(this.drawnCount)
    this.price = Math.max(0, neededKeys - ownedKeys) * this.keyPrice
    const costsDiamonds = this.price > 0
    this.setTexts({
      awardCountLabel: this.model.getItemLeftCount(this.type),
      keyCountLabel: ownedKeys,
      countLabel: `x${costsDiamonds ? this.price : neededKeys}`,
    })
    this.find('keyIcon', QVSprite).setFrame(costsDiamonds ? DIAMOND_ICON : this.box.keyIcon)
    this.reveal(this.drawnCount < MIN_DRAWS_BEFORE_REFILL, 'tipsLabel')
  }

  // ---- drawing a reward

  private draw() {
    pay(this, this.describePurchase)
  }

  private readonly describePurchase = (): Purchase | null => {
    if (this.spin || this.model.getItemLeftCount(this.type) === 0) return null
    return {
      price: this.price,
      question: `您确定支付${this.price}钻石购买1次开启次数？`,
      noAlertKey: facade.noAlertUtils.TGHJ_OPENTIME,
      requestId: REQUEST_ID,
      send: this.startRun,
      button: 'openBtn',
      onEnd: () => this.spin?.endRequest(),
    }
  }

  private startRun() {
    this.spin = new BoxSpin()
    this.highlightCell(0)
    this.controller.warMessageSender.sendTghjBoxTrans(this.type)
  }

  /** If the panel was closed and reopened before the answer, no highlight runs, and the reward is marked at once. */
  private drawResultHandler(place: number) {
    this.spin?.setDrawnPlace(place)
    this.showMarks()
    this.showPrice()
  }

  /** Moves the highlight over the cells, until it can stop on the drawn reward. */
  private tick() {
    const { rewards, spin } = this
    if (!spin?.advance(rewards.length)) return
    this.highlightCell(spin.cellIndex)
    if (spin.canStopOn(rewards[spin.cellIndex]?.place)) this.stopRun()
  }

  private stopRun() {
    this.spin = null
    this.showMarks()
  }

  private highlightCell(index: number) {
    const { x, y } = this.find(`cell${index + 1}`)
    this.find('selectIcon').setPosition(x, y)
    this.reveal(true, 'selectIcon')
  }

  // ---- refilling the box

  private refillBox() {
    if (this.spin) return
    const { quickTip } = facade.tipsManager
    if (this.drawnCount < MIN_DRAWS_BEFORE_REFILL) {
      quickTip.show('必须抽取至少5次才能刷新')
      return
    }
    if (this.ownedKeys === 0) {
      quickTip.show('钥匙数量不足')
      return
    }
    sendOnce(this, {
      requestId: REQUEST_ID,
      send: () => this.controller.warMessageSender.sendTghjBoxRefresh(this.type),
      button: 'refreshBtn',
    })
  }
}
