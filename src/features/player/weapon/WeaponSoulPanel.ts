import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { PropertyType } from '../../../data/PropertyType'
import type { PropertyValue } from '../../../data/PropertyValue'
import { MoneyView } from '../../../ui/common/MoneyView'
import { OpacityEffect } from '../../../ui/common/OpacityEffect'
import { sendOnce } from '../../../ui/common/sendOnce'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { getWeaponSoulBonuses, sumCombatPower } from '../bonuses'

/** Positions of the seven properties: one in the middle, the others in a circle around it. */
const PROPERTY_POSITIONS = [
  [311, 284],
  [311, 449],
  [448, 364],
  [448, 202],
  [311, 117],
  [174, 202],
  [174, 364],
] as const
const NEXT_PROPERTY_EFFECT = { frame: 'effect/effect_13.png', speed: -5, order: 10 }
/** The text "<price> x<count>次". */
const PRICE_TIMES_COUNT_TEXT = 'WaiGuanSoulPanel.text2'
/** After an upgrade, each level is shown for this long. */
const FRAMES_PER_LEVEL = 19

/** Upgrades the weapon soul (武魂). Each level raises one of seven properties, in turn; seven levels are a round. */
export class WeaponSoulPanel extends QVPanel {
  /** The level on the screen. After an upgrade it is counted up to the player's real level. */
  private shownLevel = gameData.furnaceInfo.weaponSoulLevel
  private levelAnimation: Disposable | null = null
  /** Marks the property that the next level raises. */
  private readonly nextPropertyEffect = this.addOwn(
    new OpacityEffect(NEXT_PROPERTY_EFFECT.frame, NEXT_PROPERTY_EFFECT.speed),
    NEXT_PROPERTY_EFFECT.order,
  )

  constructor() {
    super('weaponSoulPanel.ExportJson')
    this.showPicture('bg', 'outPic/strength_bg5.png')
    this.put('moneyLayer', new MoneyView())
    this.onPress({ upBtn: this.upgrade })
    this.follow(gameData.furnaceInfo, EventNames.weapon_soulInfoUpdate, this.levelUpdate)
    this.follow(facade.dispatcher, EventNames.guide_wuHunLevelUp, this.upgrade)
    this.follow(gameData.selfPlayerInfo!.moneyInfo, EventNames.playerInfo_moneyUpdate, this.showCost)
    this.updateView()
  }

  private get soulTable() {
    return gameData.allTemplates.wuhunTemplateList
  }

  private updateView() {
    const bonuses = getWeaponSoulBonuses(gameData.allTemplates, this.shownLevel)
    bonuses.forEach((bonus, i) => {
      this.showProperty(i, bonus)
    })
    this.countUp('combatLabel', sumCombatPower(bonuses))
    this.nextPropertyEffect.visible = this.hasNextLevel
    const [x, y] = PROPERTY_POSITIONS[this.nextProperty]!
    this.nextPropertyEffect.move(x, y)
    this.showCost()
  }

  private get hasNextLevel() {
    return this.soulTable.getNeedCopperByLevel(this.shownLevel + 1) !== undefined
  }

  /** The index of the property that the next level raises. Those before it are already raised in this round. */
  private get nextProperty() {
    return this.shownLevel % this.soulTable.levelPerRound
  }

  private showProperty(index: number, { id, value }: PropertyValue) {
    const name = PropertyType.getNameByType(id)
    const completedRounds = Math.floor(this.shownLevel / this.soulTable.levelPerRound)
    const propertyLevel = index < this.nextProperty ? completedRounds + 1 : completedRounds
    const isNext = this.hasNextLevel && index === this.nextProperty
    this.setTexts({
      [`proName${index + 1}`]: name,
      [`proLabel${index + 1}`]: `${name}Lv${propertyLevel}`,
      [`proValue${index + 1}`]: value,
      [`proPlusValue${index + 1}`]: isNext
        ? `+${this.soulTable.getAddPropertyByLevel(this.shownLevel + 1)}`
        : '',
    })
  }

  /** Shows the price of the next level, and how many levels one press of the button buys. */
  private showCost() {
    this.setTexts({ moneyLabel: this.getCostText() })
    this.enable(this.hasNextLevel && !this.levelAnimation, 'upBtn')
  }

  private getCostText() {
    const cost = this.soulTable.getNeedCopperByLevel(this.shownLevel + 1)
    if (cost === undefined) return 'Max'
    const costText = facade.stringUtils.getNeedCount(cost)
    const count = this.getUpLevel()
    return count > 0 ? getText(PRICE_TIMES_COUNT_TEXT, costText, count) : costText
  }

  /** How many levels one press buys: as many as the player can pay, but none beyond the current round of seven. */
  private getUpLevel() {
    const { levelPerRound } = this.soulTable
    const level = gameData.furnaceInfo.weaponSoulLevel
    const levelsLeftInRound = levelPerRound - (level % levelPerRound)
    let totalCost = 0
    for (let count = 0; count < levelsLeftInRound; count++) {
      const cost = this.soulTable.getNeedCopperByLevel(level + count + 1)
      if (cost === undefined) return count
      totalCost += cost
      if (!gameData.selfPlayerInfo!.moneyInfo.money2Enough(totalCost)) return count
    }
    return levelsLeftInRound
  }

  private upgrade() {
    const { weaponSoulLevel } = gameData.furnaceInfo
    if (this.levelAnimation || this.soulTable.getNeedCopperByLevel(weaponSoulLevel + 1) === undefined) return
    const count = this.getUpLevel()
    if (count === 0) {
      facade.tipsManager.quickTip.show('铜币不足')
      return
    }
    const send = () => facade.weaponMessageSender.sendWeaponSoulUp(count)
    sendOnce(this, { requestId: 'weapon soul', send, button: 'upBtn' })
  }

  /** Counts the level up to the one that the server has sent. */
  private levelUpdate() {
    const isBehind = this.shownLevel < gameData.furnaceInfo.weaponSoulLevel
    if (!isBehind || this.levelAnimation) return
    let frames = 0
    this.levelAnimation = this.eachFrame(() => {
      if (frames++ % FRAMES_PER_LEVEL === 0) this.showNextLevel()
    })
    this.enable(false, 'upBtn')
  }

  private showNextLevel() {
    this.shownLevel++
    const isLast = this.shownLevel >= gameData.furnaceInfo.weaponSoulLevel
    if (isLast) this.levelAnimation = this.drop(this.levelAnimation)
    this.updateView()
  }
}
