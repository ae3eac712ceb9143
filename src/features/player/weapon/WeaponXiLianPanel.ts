import { facade, gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { PropertyType } from '../../../data/PropertyType'
import type { RollPropertyInfo } from '../../../data/RollPropertyInfo'
import { pay } from '../../../ui/common/pay'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showItem } from '../../../ui/common/showItem'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVCheckBox } from '../../../ui/widgets/QVCheckBox'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { ItemInfo } from '../ItemInfo'
import { RESTORE_PRICE, WashChoice } from '../weaponMessages'

const SLOTS = [1, 2, 3, 4, 5]

// The light of the draw: where its rows stand, how many frames it rests on each, and how many steps it makes at least.
const TOP = 366
const PITCH = 42
const REST = 5
const LEAST_STEPS = 15
/** In frames: how long the window holds him without an answer. */
const PATIENCE = 480

/** Sides of the window, by the numbers in the names of the layout. */
const WORN = 1
const MATERIAL = 2

type Properties = ReadonlyMap<number, RollPropertyInfo>

/**
 * Draws one property of a worn piece anew, out of those of another piece. It goes step by step: the player chooses a
 * slot, the server draws, a light runs to what it has drawn, the player keeps that or pays for the old one.
 */
export class WeaponXiLianPanel extends QVPanel {
  /** `failed` when the server has drawn nothing: he can only leave. */
  private step: 'choosing' | 'waiting' | 'running' | 'judging' | 'done' | 'failed' = 'choosing'
  /** The material is used up before its properties are read. */
  private readonly properties: Properties
  private readonly worn: ItemInfo | undefined
  private slot = 0
  private drawn = 0
  private light: Disposable | null = null

  constructor(private readonly material: ItemInfo) {
    super('weaponXiLianView.ExportJson', { mask: 160, closesWithMap: true })
    this.properties = new Map([...material.rollProperty].map(([slot, each]) => [slot, each.getClone()]))
    this.worn = gameData.itemInfoList.getBodyEquipByType(material.template?.categoryId ?? 0)
    this.showSide(MATERIAL, material, this.properties)
    this.showWorn()
    if (this.worn) this.follow(this.worn, EventNames.common_itemInfoUpdate, this.showWorn)
    for (const slot of SLOTS) {
      this.find(`checkBox1${slot}`, QVCheckBox).setTouchEnabled(false)
      this.onPress({ [`checkBoxBtn1${slot}`]: () => this.choose(slot) })
    }
    this.onPress({ closeBtn: this.dispose, xilianBtn: this.confirm, huifuBtn: this.restore })
    this.follow(gameData.furnaceInfo, EventNames.weapon_xilianResult, this.run)
    const { dispatcher } = facade
    this.follow(dispatcher, EventNames.guide_confirmXiLianPro, this.confirm)
    this.follow(dispatcher, EventNames.guide_confirmXiLianAgain, this.confirm)
    this.follow(dispatcher, EventNames.global_socketClose, this.breakOff)
    this.follow(dispatcher, EventNames.guide_closeXiLianPanel, () => {
      if (this.canLeave) this.dispose()
    })
    this.own({ dispose: () => this.leave() })
    this.recommend()
    this.showStep()
  }

  private get canLeave() {
    return ['choosing', 'done', 'failed'].includes(this.step)
  }

  // ---- both pieces

  private showWorn() {
    if (this.worn) this.showSide(WORN, this.worn, this.worn.rollProperty)
    this.showChosen()
  }

  private showSide(side: number, item: ItemInfo | null, properties: Properties) {
    showItem(this, `cell${side}`, item, { count: -1, level: side === WORN })
    const level = item && item.qhLevel > 0 ? ` +${item.qhLevel}` : ''
    const name = item ? item.getName() + level : ''
    this.setTexts({ [`nameLabel${side}`]: [name, ColorType.getColorByQuality(item?.getQuality() ?? 0)] })
    for (const slot of SLOTS) {
      const property = properties.get(slot)
      const color = ColorType.getColorByQuality(property?.quality ?? 0)
      this.setTexts({
        [`proLabel${side}${slot}`]: [writeProperty(property), color],
        [`proStarLabel${side}${slot}`]: [writeStars(property), color],
      })
    }
  }

  // ---- the slot

  /** The first empty one, else the poorest. */
  private recommend() {
    const worth = (slot: number) => {
      const { quality = 0, star = 0 } = this.worn?.rollProperty.get(slot) ?? {}
      return quality * 1000 + star
    }
    const poorest = SLOTS.reduce((least, slot) => (worth(slot) < worth(least) ? slot : least))
    for (const slot of SLOTS) this.reveal(slot === poorest, `flag1${slot}`)
    this.choose(poorest)
  }

  private choose(slot: number) {
    if (this.step !== 'choosing') return
    this.slot = slot
    for (const each of SLOTS) this.find(`checkBox1${each}`, QVCheckBox).setSelected(each === slot)
    this.showChosen()
  }

  private showChosen() {
    // What the player gives away stays to be read until he has decided.
    if (this.step !== 'choosing') return
    const property = this.worn?.rollProperty.get(this.slot)
    const text = writeProperty(property) + writeStars(property)
    this.setTexts({ curProLabel: getText('WeaponXiLianPanel.text3', text) })
  }

  // ---- the draw

  /** Does what the step at hand offers. */
  private confirm() {
    if (this.step === 'choosing') this.ask()
    else if (this.step === 'running') this.stop()
    if (this.step === 'judging') this.decide(WashChoice.keep, 'WeaponXiLianPanel.text6')
  }

  private ask() {
    sendOnce(this, {
      what: 'washing',
      send: () => {
        this.turnTo('waiting')
        this.afterFrames(PATIENCE, this.letGo)
        facade.accountMessageSender.sendXiLianMaterial(this.material.id, this.slot)
      },
      onEnd: this.letGo,
    })
  }

  /** It was refused, or takes too long: he may leave, and sees the light run if it still comes. */
  private letGo() {
    if (this.step === 'waiting') this.turnTo('failed')
  }

  /** Nobody draws or hears the choice any more, and the next line is not for this one. */
  private breakOff() {
    if (this.step === 'choosing') return
    this.light = this.drop(this.light)
    this.turnTo('done')
  }

  /** The light runs from row to row until it stands at what was drawn. */
  private run(drawn: number) {
    if (this.step !== 'waiting' && this.step !== 'failed') return
    if (!SLOTS.includes(drawn)) {
      this.turnTo('failed')
      return
    }
    this.drawn = drawn
    this.turnTo('running')
    this.moveLight(1)
    let frames = 0
    this.light = this.eachFrame(() => {
      if (++frames % REST !== 0) return
      const row = 1 + frames / REST
      this.moveLight(row)
      if (row > LEAST_STEPS && rowOf(row) === drawn) this.stop()
    })
  }

  private moveLight(step: number) {
    this.find('selectImg').y = TOP - PITCH * (rowOf(step) - 1)
  }

  private stop() {
    this.light = this.drop(this.light)
    this.moveLight(this.drawn)
    const property = this.properties.get(this.drawn)
    const text = writeProperty(property) + writeStars(property)
    this.setTexts({ newProLabel: getText('WeaponXiLianPanel.text4', text) })
    this.turnTo('judging')
  }

  // ---- the choice, which has no answer

  private restore() {
    pay(this, () => ({
      price: RESTORE_PRICE,
      question: getText('WeaponXiLianPanel.text8'),
      send: () => this.decide(WashChoice.restore, 'WeaponXiLianPanel.text7'),
    }))
  }

  private decide(choice: number, text: string) {
    if (this.step !== 'judging') return
    facade.accountMessageSender.sendChooseXilian(choice)
    this.showSide(MATERIAL, null, new Map())
    this.turnTo('done')
    facade.tipsManager.quickTip.show(getText(text))
  }

  /** Whoever leaves has accepted, also what he has asked for and not seen yet. */
  private leave() {
    const isOpen = this.step !== 'choosing' && this.step !== 'done'
    if (isOpen && facade.messageManager.isConnect())
      facade.accountMessageSender.sendChooseXilian(WashChoice.keep)
  }

  private turnTo(step: WeaponXiLianPanel['step']) {
    this.step = step
    this.showStep()
  }

  private showStep() {
    const { step } = this
    this.reveal(this.canLeave, 'closeBtn')
    this.reveal(step === 'running' || step === 'judging', 'selectImg')
    this.enable(step === 'choosing' || step === 'judging', 'xilianBtn')
    this.enable(step === 'judging' && this.worn?.rollProperty.has(this.slot) === true, 'huifuBtn')
    if (step !== 'choosing') this.setTexts({ xilianBtn: '确 定' })
  }
}

/** The row at which the light stands after so many steps. */
const rowOf = (step: number) => ((step - 1) % SLOTS.length) + 1

function writeProperty(property: RollPropertyInfo | undefined) {
  if (!property) return getText('WeaponXiLianPanel.text2')
  return `${PropertyType.getNameByType(property.id)}+${property.value}`
}

function writeStars(property: RollPropertyInfo | undefined) {
  return property ? getText('WeaponXiLianPanel.text1', property.star) : ''
}
