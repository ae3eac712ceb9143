import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { PropertyType } from '../../../data/PropertyType'
import { ask } from '../../../ui/common/ask'
import { MoneyView } from '../../../ui/common/MoneyView'
import { sendOnce } from '../../../ui/common/sendOnce'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVCheckBox } from '../../../ui/widgets/QVCheckBox'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { QVProgressBar } from '../../../ui/widgets/QVProgressBar'
import { getFurnaceBonuses, sumCombatPower } from '../bonuses'
import { type CountedItem, SmeltGroup } from '../smelting'

/** How long the panel waits after a change in the bags before it counts the smeltable pieces again. */
const RECOUNT_DELAY_FRAMES = 51

/** The furnace (熔炼), in which equipment is smelted for experience. Its level raises some of the player's properties. */
export class WeaponPotPanel extends QVPanel {
  private readonly includeEqualQualityBox = this.find('checkBox', QVCheckBox)
  /** The smeltable pieces that were counted last. */
  private groups: readonly [worse: SmeltGroup, equal: SmeltGroup] = gameData.furnaceInfo.getPotEquipList()
  private recountTimer: Disposable | null = null
  /** True from the request to smelt until the server answers. */
  private isSmelting = false

  constructor() {
    super('weaponPotPanel.ExportJson')
    this.showPicture('bg', 'outPic/strength_bg3.png')
    this.put('moneyLayer', new MoneyView())
    this.includeEqualQualityBox.setString('支持同品质人物装备熔炼')
    this.setTexts({
      descLabel1: getText('WeaponPotPanel.text1'),
      descLabel2: getText('WeaponPotPanel.text2'),
    })
    this.onPress({ upBtn: this.askToSmelt })
    this.follow(gameData.furnaceInfo, EventNames.weapon_potInfoUpdate, this.potInfoUpdate)
    this.follow(gameData.itemInfoList, EventNames.common_itemCountUpdate, this.recountSmeltableSoon)
    this.updateView()
  }

  private updateView() {
    this.showBonuses()
    this.showLevel()
    this.showSmeltableCounts()
  }

  private showBonuses() {
    const { furnaceInfo, allTemplates } = gameData
    const level = furnaceInfo.weaponPotLevel
    const bonuses = getFurnaceBonuses(allTemplates, level)
    const next = allTemplates.rongluTemplateList.getInfo(level + 1)
    bonuses.forEach(({ id, value }, i) => {
      const increase = (next?.getProByType(id) ?? 0) - value
      this.setTexts({
        [`proName${i + 1}`]: PropertyType.getNameByType(id),
        [`proValue${i + 1}`]: value,
        [`proPlusValue${i + 1}`]: increase > 0 ? `+${increase}` : '',
      })
    })
    this.countUp('combatLabel', sumCombatPower(bonuses))
  }

  private showLevel() {
    const { weaponPotLevel: level, weaponPotExp: exp } = gameData.furnaceInfo
    const { rongluTemplateList } = gameData.allTemplates
    const bar = this.find('countBar', QVProgressBar)
    this.setTexts({ levelLabel: `Lv.${level}` })
    const next = rongluTemplateList.getInfo(level + 1)
    if (!next) {
      this.setTexts({ speedLabel: 'Max' })
      bar.setPercent(100)
      return
    }
    const levelStart = rongluTemplateList.getInfo(level)?.totalExp ?? 0
    const gained = exp - levelStart
    const needed = next.totalExp - levelStart
    this.setTexts({ speedLabel: `${gained}/${needed}` })
    bar.setPercent(Math.floor((gained / needed) * 100))
  }

  private showSmeltableCounts() {
    this.groups = gameData.furnaceInfo.getPotEquipList()
    const [worse, equal] = this.groups
    this.setTexts({
      countLabel: getText('WeaponPotPanel.text3', worse.count),
      countLabel2: getText('WeaponPotPanel.text4', equal.count),
    })
  }

  private recountSmeltableSoon() {
    this.drop(this.recountTimer)
    this.recountTimer = this.afterFrames(RECOUNT_DELAY_FRAMES, this.showSmeltableCounts)
  }

  /** The server also sends the furnace's level when the player has not smelted anything. */
  private potInfoUpdate() {
    if (this.isSmelting) facade.tipsManager.quickTip.show(getText('WeaponPotPanel.text7'))
    this.isSmelting = false
    this.updateView()
  }

  private askToSmelt() {
    const [worse, allEqual] = this.groups
    const includesEqual = this.includeEqualQualityBox.getSelected()
    const equal = includesEqual ? allEqual : new SmeltGroup()
    if (worse.count + equal.count === 0) {
      showNothingToSmelt()
      return
    }
    const experience = worse.experience + equal.experience
    ask(this, {
      text: getText('WeaponPotPanel.text5', experience, worse.count, equal.count),
      yes: () => this.smelt(worse, equal),
    })
  }

  /** Smelts the pieces that the player has confirmed. The bags may have changed since he was asked. */
  private smelt(confirmedWorse: SmeltGroup, confirmedEqual: SmeltGroup) {
    const [worseNow, equalNow] = gameData.furnaceInfo.getPotEquipList()
    const smeltableCounts = new Map([...worseNow.list, ...equalNow.list])
    const worse = limitCounts(confirmedWorse, smeltableCounts)
    const equal = limitCounts(confirmedEqual, smeltableCounts)
    if (worse.length + equal.length === 0) showNothingToSmelt()
    else this.requestSmelting(worse, equal)
  }

  private requestSmelting(worse: readonly CountedItem[], equal: readonly CountedItem[]) {
    sendOnce(this, {
      requestId: 'furnace',
      button: 'upBtn',
      send: () => {
        this.isSmelting = true
        facade.weaponMessageSender.sendPotUpdate(worse, equal)
      },
      onEnd: () => {
        this.isSmelting = false
      },
    })
  }
}

function showNothingToSmelt() {
  facade.tipsManager.quickTip.show(getText('WeaponPotPanel.text6'))
}

/** The items of a group. `maxCounts` limits how many are taken of each, by item id. */
function limitCounts({ list }: SmeltGroup, maxCounts: ReadonlyMap<number, number>) {
  return list
    .map(([id, count]): CountedItem => [id, Math.min(count, maxCounts.get(id) ?? 0)])
    .filter(([, count]) => count > 0)
}
