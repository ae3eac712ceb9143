import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { type Purchase, pay } from '../../../ui/common/pay'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showItem } from '../../../ui/common/showItem'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import { countKeys, DRAWS_TO_REFILL } from '../eventRules'
import { illusionBoxes } from './tghjBoxes'

const CELLS = 10

/** In frames: the light runs, and then goes from cell to cell until it stands on what was drawn. */
const RUN = 120
const [QUICK, SLOW] = [5, 15]
/** Of a draw that gave nothing. */
const NOTHING = 0

/** Ten rewards, of which each key draws one. */
export class TGHJBoxPanel extends QVPanel {
  private readonly model = gameData.warDatas.tghjInfo
  private readonly box
  private readonly keyId: number
  private readonly keyPrice: number
  /** In diamonds; 0 while there are keys enough. */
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
    // What is drawn is shown here.
    gameData.isShowGetTip = false
    this.own({ dispose: () => (gameData.isShowGetTip = true) })
    this.showTexts()
    this.onPress({ closeBtn: this.dispose, openBtn: this.draw, refreshBtn: this.refill })
    const { itemInfoList } = gameData
    this.follow(this.model, EventNames.war_tghj_boxComplete, this.showBox)
    this.follow(this.model, EventNames.war_tghj_boxTrans, this.hearDraw)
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

  private get drawn() {
    return this.rewards.length - this.model.getItemLeftCount(this.type)
  }

  private showBox() {
    for (let i = 0; i < CELLS; i++) showItem(this, `cell${i + 1}`, this.toAward(i))
    this.showMarks()
    this.showPrice()
  }

  private toAward(index: number) {
    const reward = this.rewards[index]
    return reward && [reward.id, reward.count]
  }

  /** What the light still looks for has no mark yet. */
  private showMarks() {
    for (let i = 0; i < CELLS; i++) {
      const reward = this.rewards[i]
      const isMarked = reward?.state === 1 && reward.place !== this.spin?.result
      this.reveal(isMarked, `mark${i + 1}`)
    }
  }

  /** The first draw costs one key, each further one another, and none more than five. */
  private showPrice() {
    const need = countKeys(this.drawn)
    const keys = gameData.itemInfoList.getCountByTempId(this.keyId)
    this.price = Math.max(0, need - keys) * this.keyPrice
    this.setTexts({
      awardCountLabel: this.model.getItemLeftCount(this.type),
      keyCountLabel: keys,
      countLabel: `x${this.price || need}`,
    })
    this.find('keyIcon', QVSprite).setFrame(this.price ? 'icon/ui_moneyIcon1.png' : this.box.keyIcon)
    this.reveal(this.drawn < DRAWS_TO_REFILL, 'tipsLabel')
  }

  // ---- drawing

  private draw() {
    pay(this, this.findPurchase)
  }

  private readonly findPurchase = (): Purchase | null => {
    if (this.spin || this.model.getItemLeftCount(this.type) === 0) return null
    return {
      price: this.price,
      question: `您确定支付${this.price}钻石购买1次开启次数？`,
      key: 'alert_tghjOpenTime',
      what: 'illusion box',
      send: this.startRun,
      button: 'openBtn',
      onEnd: () => {
        if (this.spin) this.spin.result ??= NOTHING
      },
    }
  }

  private startRun() {
    this.spin = { frames: 0, cell: 0, result: null }
    this.light(0)
    this.controller.warMessageSender.sendTghjBoxTrans(this.type)
  }

  /** An answer that came late, to a panel that was closed meanwhile, marks its cell at once. */
  private hearDraw(place: number) {
    if (this.spin) this.spin.result = place
    this.showMarks()
    this.showPrice()
  }

  private tick() {
    const { spin } = this
    if (!spin) return
    spin.frames++
    const isRunning = spin.frames < RUN
    if (spin.frames % (isRunning ? QUICK : SLOW) !== 0) return
    spin.cell = (spin.cell + 1) % Math.max(1, this.rewards.length)
    this.light(spin.cell)
    const isThere = spin.result === NOTHING || this.rewards[spin.cell]?.place === spin.result
    if (!isRunning && spin.result !== null && isThere) this.stopRun()
  }

  private stopRun() {
    this.spin = null
    this.showMarks()
  }

  private light(index: number) {
    const { x, y } = this.find(`cell${index + 1}`)
    this.find('selectIcon').setPosition(x, y)
    this.reveal(true, 'selectIcon')
  }

  private refill() {
    const { quickTip } = facade.tipsManager
    if (this.spin) return
    if (this.drawn < DRAWS_TO_REFILL) quickTip.show('必须抽取至少5次才能刷新')
    else if (gameData.itemInfoList.getCountByTempId(this.keyId) === 0) quickTip.show('钥匙数量不足')
    else {
      const ask = () => this.controller.warMessageSender.sendTghjBoxRefresh(this.type)
      sendOnce(this, { what: 'illusion box', send: ask, button: 'refreshBtn' })
    }
  }
}
