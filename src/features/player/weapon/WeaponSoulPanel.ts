import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { PropertyType } from '../../../data/PropertyType'
import { MoneyView } from '../../../ui/common/MoneyView'
import { OpacityEffect } from '../../../ui/common/OpacityEffect'
import { sendOnce } from '../../../ui/common/sendOnce'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { getSoulGains, sumFight } from '../gains'

/** Where the properties stand: one in the middle, the others around it. */
const PLACES = [
  [311, 284],
  [311, 449],
  [448, 364],
  [448, 202],
  [311, 117],
  [174, 202],
  [174, 364],
] as const
const MARK = { frame: 'effect/effect_13.png', speed: -5, order: 10 }
/** A price, and how often it is paid. */
const TIMES = 'WaiGuanSoulPanel.text2'
/** In frames, from one shown level to the next. */
const STEP = 19

/** The weapon soul: each level raises one of seven properties, in turn. */
export class WeaponSoulPanel extends QVPanel {
  /** The display counts up to the level that the server has told. */
  private shownLevel = gameData.furnaceInfo.weaponSoulLevel
  private stepping: Disposable | null = null
  private readonly mark = this.addOwn(new OpacityEffect(MARK.frame, MARK.speed), MARK.order)

  constructor() {
    super('weaponSoulPanel.ExportJson')
    this.showPicture('bg', 'outPic/strength_bg5.png')
    this.put('moneyLayer', new MoneyView())
    this.onPress({ upBtn: this.raise })
    this.follow(gameData.furnaceInfo, EventNames.weapon_soulInfoUpdate, this.levelUpdate)
    this.follow(facade.dispatcher, EventNames.guide_wuHunLevelUp, this.raise)
    this.follow(gameData.selfPlayerInfo!.moneyInfo, EventNames.playerInfo_moneyUpdate, this.showCost)
    this.updateView()
  }

  private get table() {
    return gameData.allTemplates.wuhunTemplateList
  }

  private updateView() {
    const level = this.shownLevel
    const { levelPerRound } = this.table
    const rounds = Math.floor(level / levelPerRound)
    const raised = level % levelPerRound
    const hasNext = this.table.getNeedCopperByLevel(level + 1) !== undefined
    const gains = getSoulGains(gameData.allTemplates, level)
    gains.forEach(({ id, value }, i) => {
      const name = PropertyType.getNameByType(id)
      const isNext = hasNext && i === raised
      this.setTexts({
        [`proName${i + 1}`]: name,
        [`proLabel${i + 1}`]: `${name}Lv${i < raised ? rounds + 1 : rounds}`,
        [`proValue${i + 1}`]: value,
        [`proPlusValue${i + 1}`]: isNext ? `+${this.table.getAddPropertyByLevel(level + 1)}` : '',
      })
    })
    this.roll('combatLabel', sumFight(gains))
    this.mark.visible = hasNext
    const [x, y] = PLACES[raised]!
    this.mark.move(x, y)
    this.showCost()
  }

  /** Of the next level, and how many one press buys. */
  private showCost() {
    const cost = this.table.getNeedCopperByLevel(this.shownLevel + 1)
    const text = cost === undefined ? 'Max' : facade.stringUtils.getNeedCount(cost)
    const count = this.getUpLevel()
    this.setTexts({ moneyLabel: count > 0 && cost !== undefined ? getText(TIMES, text, count) : text })
    this.enable(cost !== undefined && !this.stepping, 'upBtn')
  }

  /** As many levels as the copper pays for, up to the end of the round. */
  private getUpLevel() {
    const { levelPerRound } = this.table
    const from = gameData.furnaceInfo.weaponSoulLevel
    const most = levelPerRound - (from % levelPerRound)
    let total = 0
    for (let count = 0; count < most; count++) {
      const cost = this.table.getNeedCopperByLevel(from + count + 1)
      if (cost === undefined) return count
      total += cost
      if (!gameData.selfPlayerInfo!.moneyInfo.money2Enough(total)) return count
    }
    return most
  }

  private raise() {
    const { weaponSoulLevel } = gameData.furnaceInfo
    if (this.stepping || this.table.getNeedCopperByLevel(weaponSoulLevel + 1) === undefined) return
    const count = this.getUpLevel()
    if (count === 0) {
      facade.tipsManager.quickTip.show('铜币不足')
      return
    }
    const send = () => facade.weaponMessageSender.sendWeaponSoulUp(count)
    sendOnce(this, { what: 'weapon soul', send, button: 'upBtn' })
  }

  private levelUpdate() {
    if (gameData.furnaceInfo.weaponSoulLevel <= this.shownLevel || this.stepping) return
    let frames = 0
    this.stepping = this.eachFrame(() => {
      if (frames++ % STEP === 0) this.stepUp()
    })
    this.enable(false, 'upBtn')
  }

  private stepUp() {
    this.shownLevel++
    if (this.shownLevel >= gameData.furnaceInfo.weaponSoulLevel) this.stepping = this.drop(this.stepping)
    this.updateView()
  }
}
