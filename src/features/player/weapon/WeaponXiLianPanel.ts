import { facade, gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { PropertyType } from '../../../data/PropertyType'
import type { RollPropertyInfo } from '../../../data/RollPropertyInfo'
import { pay } from '../../../ui/common/pay'
import { sendOnce } from '../../../ui/common/sendOnce'
import { NO_COUNT, showItem } from '../../../ui/common/showItem'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVCheckBox } from '../../../ui/widgets/QVCheckBox'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { ItemInfo } from '../ItemInfo'
import { RESTORE_PROPERTY_PRICE, RerollChoice } from '../weaponMessages'

const PROPERTY_SLOTS = [1, 2, 3, 4, 5]

// The highlight that runs over the material's properties before it stops at the drawn one
const FIRST_ROW_Y = 366
const ROW_HEIGHT = 42
const HIGHLIGHT_FRAMES_PER_ROW = 5
const MIN_HIGHLIGHT_STEPS = 15
/** If the server does not answer within this time, the player can close the panel. */
const ANSWER_TIMEOUT_FRAMES = 480

/** When properties are compared, a better quality counts more than any number of stars. */
const QUALITY_WEIGHT = 1000

/** The two sides of the panel, with their numbers in the names of its widgets. */
const Side = { worn: 1, material: 2 } as const

type PropertiesBySlot = ReadonlyMap<number, RollPropertyInfo>

/**
 * Re-rolls a property of a worn piece (洗炼). The player chooses one of its slots, and the server replaces the property
 * there by a random one of another piece, which is used up. The player then keeps the new property, or pays to have the
 * old one back.
 */
export class WeaponXiLianPanel extends QVPanel {
  /** In the steps 'choosing', 'done' and 'failed' the player can close the panel. */
  private step: 'choosing' | 'waiting' | 'animating' | 'deciding' | 'done' | 'failed' = 'choosing'
  /** A copy of the material's properties: the material itself is gone before they are shown. */
  private readonly properties: PropertiesBySlot
  private readonly worn: ItemInfo | undefined
  /** The slot of the worn piece in which the property is replaced. */
  private slot = 0
  /** The slot of the material from which the new property comes. */
  private drawnSlot = 0
  private highlightAnimation: Disposable | null = null

  constructor(private readonly material: ItemInfo) {
    super('weaponXiLianView.ExportJson', { mask: 160, closesWithMap: true })
    this.properties = new Map([...material.rollProperty].map(([slot, each]) => [slot, each.getClone()]))
    this.worn = gameData.itemInfoList.getBodyEquipByType(material.template?.categoryId ?? 0)
    this.showItemOnSide(Side.material, material, this.properties)
    this.showWornPiece()
    if (this.worn) this.follow(this.worn, EventNames.common_itemInfoUpdate, this.showWornPiece)
    for (const slot of PROPERTY_SLOTS) {
      this.find(`checkBox1${slot}`, QVCheckBox).setTouchEnabled(false)
      this.onPress({ [`checkBoxBtn1${slot}`]: () => this.chooseSlot(slot) })
    }
    this.onPress({ closeBtn: this.dispose, xilianBtn: this.confirm, huifuBtn: this.buyBackOldProperty })
    this.follow(gameData.furnaceInfo, EventNames.weapon_xilianResult, this.animateDraw)
    this.follow(facade.dispatcher, EventNames.global_socketClose, this.endOnDisconnect)
    this.followTutorialEvents()
    this.own({ dispose: () => this.acceptOnClose() })
    this.recommendSlot()
    this.showStep()
  }

  private followTutorialEvents() {
    const { dispatcher } = facade
    this.follow(dispatcher, EventNames.guide_confirmXiLianPro, this.confirm)
    this.follow(dispatcher, EventNames.guide_confirmXiLianAgain, this.confirm)
    this.follow(dispatcher, EventNames.guide_closeXiLianPanel, () => {
      if (this.canClose) this.dispose()
    })
  }

  private get canClose() {
    return ['choosing', 'done', 'failed'].includes(this.step)
  }

  // ---- the worn piece and the material

  private showWornPiece() {
    if (this.worn) this.showItemOnSide(Side.worn, this.worn, this.worn.rollProperty)
    this.showChosenProperty()
  }

  private showItemOnSide(side: number, item: ItemInfo | null, properties: PropertiesBySlot) {
    showItem(this, `cell${side}`, item, { ...NO_COUNT, showsLevel: side === Side.worn })
    const level = item && item.qhLevel > 0 ? ` +${item.qhLevel}` : ''
    const name = item ? item.getName() + level : ''
    this.setTexts({ [`nameLabel${side}`]: [name, ColorType.getColorByQuality(item?.getQuality() ?? 0)] })
    for (const slot of PROPERTY_SLOTS) {
      const property = properties.get(slot)
      const color = ColorType.getColorByQuality(property?.quality ?? 0)
      this.setTexts({
        [`proLabel${side}${slot}`]: [formatProperty(property), color],
        [`proStarLabel${side}${slot}`]: [formatStars(property), color],
      })
    }
  }

  // ---- choosing a slot

  /** Recommends the first empty slot, else the one with the worst property. */
  private recommendSlot() {
    const rate = (slot: number) => {
      const { quality = 0, star = 0 } = this.worn?.rollProperty.get(slot) ?? {}
      return quality * QUALITY_WEIGHT + star
    }
    const worst = PROPERTY_SLOTS.reduce((lowest, slot) => (rate(slot) < rate(lowest) ? slot : lowest))
    for (const slot of PROPERTY_SLOTS) this.reveal(slot === worst, `flag1${slot}`)
    this.chooseSlot(worst)
  }

  private chooseSlot(slot: number) {
    if (this.step !== 'choosing') return
    this.slot = slot
    for (const each of PROPERTY_SLOTS) this.find(`checkBox1${each}`, QVCheckBox).setSelected(each === slot)
    this.showChosenProperty()
  }

  private showChosenProperty() {
    // After the re-roll the label keeps the old property, so that the player can compare it with the new one.
    if (this.step !== 'choosing') return
    const property = this.worn?.rollProperty.get(this.slot)
    const text = formatProperty(property) + formatStars(property)
    this.setTexts({ curProLabel: getText('WeaponXiLianPanel.text3', text) })
  }

  // ---- the re-roll

  /** Requests the re-roll, or accepts the drawn property, depending on the step. */
  private confirm() {
    if (this.step === 'choosing') {
      this.requestReroll()
      return
    }
    // The button is disabled during the animation, but the tutorial can skip it.
    if (this.step === 'animating') this.showDrawnProperty()
    if (this.step === 'deciding') this.sendRerollChoice(RerollChoice.keep, 'WeaponXiLianPanel.text6')
  }

  private requestReroll() {
    sendOnce(this, {
      requestId: 're-roll',
      send: () => {
        this.setStep('waiting')
        this.afterFrames(ANSWER_TIMEOUT_FRAMES, this.stopWaiting)
        facade.accountMessageSender.sendXiLianMaterial(this.material.id, this.slot)
      },
      onEnd: this.stopWaiting,
    })
  }

  /** Called when the server refuses the re-roll or takes too long. A result that arrives later is still shown. */
  private stopWaiting() {
    if (this.step === 'waiting') this.setStep('failed')
  }

  /** If the connection is lost after the request, the server keeps the new property: nothing is left to choose. */
  private endOnDisconnect() {
    if (this.step === 'choosing') return
    this.highlightAnimation = this.drop(this.highlightAnimation)
    this.setStep('done')
  }

  /** Moves the highlight from row to row until it stops at the drawn property. */
  private animateDraw(drawn: number) {
    if (this.step !== 'waiting' && this.step !== 'failed') return
    if (!PROPERTY_SLOTS.includes(drawn)) {
      this.setStep('failed')
      return
    }
    this.drawnSlot = drawn
    this.setStep('animating')
    this.moveHighlight(1)
    let frames = 0
    this.highlightAnimation = this.eachFrame(() => {
      frames++
      if (frames % HIGHLIGHT_FRAMES_PER_ROW !== 0) return
      const position = 1 + frames / HIGHLIGHT_FRAMES_PER_ROW
      const isAtDrawn = rowOf(position) === drawn
      this.moveHighlight(position)
      if (isAtDrawn && position > MIN_HIGHLIGHT_STEPS) this.showDrawnProperty()
    })
  }

  private moveHighlight(position: number) {
    this.find('selectImg').y = FIRST_ROW_Y - ROW_HEIGHT * (rowOf(position) - 1)
  }

  private showDrawnProperty() {
    this.highlightAnimation = this.drop(this.highlightAnimation)
    this.moveHighlight(this.drawnSlot)
    const property = this.properties.get(this.drawnSlot)
    const text = formatProperty(property) + formatStars(property)
    this.setTexts({ newProLabel: getText('WeaponXiLianPanel.text4', text) })
    this.setStep('deciding')
  }

  // ---- the choice between the new and the old property, which the server does not answer

  private buyBackOldProperty() {
    pay(this, () => ({
      price: RESTORE_PROPERTY_PRICE,
      question: getText('WeaponXiLianPanel.text8'),
      send: () => this.sendRerollChoice(RerollChoice.restore, 'WeaponXiLianPanel.text7'),
    }))
  }

  private sendRerollChoice(choice: number, text: string) {
    if (this.step !== 'deciding') return
    facade.accountMessageSender.sendChooseXilian(choice)
    this.showItemOnSide(Side.material, null, new Map())
    this.setStep('done')
    facade.tipsManager.quickTip.show(getText(text))
  }

  /** Closing the panel accepts the new property, even if the player has not seen it yet. */
  private acceptOnClose() {
    const isUndecided = this.step !== 'choosing' && this.step !== 'done'
    if (!isUndecided || !facade.messageManager.isConnect()) return
    facade.accountMessageSender.sendChooseXilian(RerollChoice.keep)
  }

  private setStep(step: WeaponXiLianPanel['step']) {
    this.step = step
    this.showStep()
  }

  private showStep() {
    const { step } = this
    this.reveal(this.canClose, 'closeBtn')
    this.reveal(step === 'animating' || step === 'deciding', 'selectImg')
    this.enable(step === 'choosing' || step === 'deciding', 'xilianBtn')
    const hasOldProperty = this.worn?.rollProperty.has(this.slot) === true
    this.enable(step === 'deciding' && hasOldProperty, 'huifuBtn')
    if (step !== 'choosing') this.setTexts({ xilianBtn: '确 定' })
  }
}

/** After the last row the highlight starts again at the first one: position 6 is row 1. */
const rowOf = (position: number) => ((position - 1) % PROPERTY_SLOTS.length) + 1

function formatProperty(property: RollPropertyInfo | undefined) {
  if (!property) return getText('WeaponXiLianPanel.text2')
  return `${PropertyType.getNameByType(property.id)}+${property.value}`
}

function formatStars(property: RollPropertyInfo | undefined) {
  return property ? getText('WeaponXiLianPanel.text1', property.star) : ''
}
