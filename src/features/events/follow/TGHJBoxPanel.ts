import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { type Purchase, pay } from '../../../ui/common/pay'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showItem } from '../../../ui/common/showItem'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import { DRAWS_TO_REFILL, getKeysForDraw } from '../eventRules'
import { illusionBoxes } from './tghjBoxes'

const CELL_COUNT = 10

// In frames. The highlight runs from cell to cell, first fast and then slowly, until it is on the drawn reward.
const FAST_SPIN_FRAMES = 120
const [FAST_STEP, SLOW_STEP] = [5, 15]
/** The result of a draw that was refused. */
const NO_REWARD = 0

/** A box of ten rewards. Each draw costs keys, and wins one of them. */
export class TGHJBoxPanel extends QVPanel {
  private readonly model = gameData.warDatas.tghjInfo
  private readonly box
  private readonly keyId: number
  private readonly keyPrice: number
  /** The price of the next draw in diamonds; 0 if the player has enough keys. */
  private price = 0
  private spin: { frames: number; cell: number; result: number | null } | null = null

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
    this.onPress({ closeBtn: this.dispose, openBtn: this.draw, refreshBtn: this.refill })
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

  private showBox() {
    for (let i = 0; i < CELL_COUNT; i++) showItem(this, `cell${i + 1}`, this.toAward(i))
    this.showMarks()
    this.showPrice()
  }

  private toAward(index: number) {
    const reward = this.rewards[index]
    return reward && [reward.id, reward.count]
  }

  /** Marks the drawn rewards, except for the one that the highlight has not reached yet. */
  private showMarks() {
    for (let i = 0; i < CELL_COUNT; i++) {
      const reward = this.rewards[i]
      const isMarked = reward?.state === 1 && reward.place !== this.spin?.result
      this.reveal(isMarked, `mark${i + 1}`)
    }
  }

  /** The first draw costs one key, and each further one a key more, up to five. */
  private showPrice() {
    const need = getKeysForDraw(this.drawnCount)
    const keys = gameData.itemInfoList.getCountByTempId(this.keyId)
    this.price = Math.max(0, need - keys) * this.keyPrice
    this.setTexts({
      awardCountLabel: this.model.getItemLeftCount(this.type),
      keyCountLabel: keys,
      countLabel: `x${this.price || need}`,
    })
    this.find('keyIcon', QVSprite).setFrame(this.price ? 'icon/ui_moneyIcon1.png' : this.box.keyIcon)
    this.reveal(this.drawnCount < DRAWS_TO_REFILL, 'tipsLabel')
  }

  private draw() {
    pay(this, this.makePurchase)
  }

  private readonly makePurchase = (): Purchase | null => {
    if (this.spin || this.model.getItemLeftCount(this.type) === 0) return null
    return {
      price: this.price,
      question: `您确定支付${this.price}钻石购买1次开启次数？`,
      noAlertKey: 'alert_tghjOpenTime',
      requestId: 'illusion box',
      send: this.startRun,
      button: 'openBtn',
      onEnd: () => {
        if (this.spin) this.spin.result ??= NO_REWARD
      },
    }
  }

  private startRun() {
    this.spin = { frames: 0, cell: 0, result: null }
    this.highlightCell(0)
    this.controller.warMessageSender.sendTghjBoxTrans(this.type)
  }

  /** If the panel was closed and reopened before the answer, no highlight runs, and the reward is marked at once. */
  private drawResultHandler(place: number) {
    if (this.spin) this.spin.result = place
    this.showMarks()
    this.showPrice()
  }

  private tick() {
    const { spin } = this
    if (!spin) return
    spin.frames++
    const isFast = spin.frames < FAST_SPIN_FRAMES
    if (spin.frames % (isFast ? FAST_STEP : SLOW_STEP) !== 0) return
    spin.cell = (spin.cell + 1) % Math.max(1, this.rewards.length)
    this.highlightCell(spin.cell)
    const isOnResult = spin.result === NO_REWARD || this.rewards[spin.cell]?.place === spin.result
    if (!isFast && spin.result !== null && isOnResult) this.stopRun()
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

  private refill() {
    const { quickTip } = facade.tipsManager
    if (this.spin) return
    if (this.drawnCount < DRAWS_TO_REFILL) quickTip.show('必须抽取至少5次才能刷新')
    else if (gameData.itemInfoList.getCountByTempId(this.keyId) === 0) quickTip.show('钥匙数量不足')
    else {
      const ask = () => this.controller.warMessageSender.sendTghjBoxRefresh(this.type)
      sendOnce(this, { requestId: 'illusion box', send: ask, button: 'refreshBtn' })
    }
  }
}
