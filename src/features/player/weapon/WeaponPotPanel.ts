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
import { getFurnaceGains, sumFight } from '../gains'
import { type CountedItem, SmeltGroup } from '../smelting'

/** In frames: a burst of changes in the bags is counted once. */
const PATIENCE = 51

/** The furnace, which melts what is no longer needed. */
export class WeaponPotPanel extends QVPanel {
  private readonly checkBox = this.find('checkBox', QVCheckBox)
  private groups: readonly [lesser: SmeltGroup, equal: SmeltGroup] = gameData.furnaceInfo.getPotEquipList()
  private wait: Disposable | null = null
  /** What was sent is still in the furnace. */
  private isSmelting = false

  constructor() {
    super('weaponPotPanel.ExportJson')
    this.showPicture('bg', 'outPic/strength_bg3.png')
    this.put('moneyLayer', new MoneyView())
    this.checkBox.setString('支持同品质人物装备熔炼')
    this.setTexts({
      descLabel1: getText('WeaponPotPanel.text1'),
      descLabel2: getText('WeaponPotPanel.text2'),
    })
    this.onPress({ upBtn: this.askToSmelt })
    this.follow(gameData.furnaceInfo, EventNames.weapon_potInfoUpdate, this.potInfoUpdate)
    this.follow(gameData.itemInfoList, EventNames.common_itemCountUpdate, this.countLater)
    this.updateView()
  }

  private updateView() {
    const { furnaceInfo, allTemplates } = gameData
    const { weaponPotLevel: level, weaponPotExp: exp } = furnaceInfo
    const { rongluTemplateList } = allTemplates
    const gains = getFurnaceGains(allTemplates, level)
    const next = rongluTemplateList.getInfo(level + 1)
    gains.forEach(({ id, value }, i) => {
      const raise = (next?.getProByType(id) ?? 0) - value
      this.setTexts({
        [`proName${i + 1}`]: PropertyType.getNameByType(id),
        [`proValue${i + 1}`]: value,
        [`proPlusValue${i + 1}`]: raise > 0 ? `+${raise}` : '',
      })
    })
    this.roll('combatLabel', sumFight(gains))
    const from = rongluTemplateList.getInfo(level)?.totalExp ?? 0
    const [have, need] = [exp - from, (next?.totalExp ?? 0) - from]
    this.setTexts({ levelLabel: `Lv.${level}`, speedLabel: next ? `${have}/${need}` : 'Max' })
    this.find('countBar', QVProgressBar).setPercent(next ? Math.floor((have / need) * 100) : 100)
    this.count()
  }

  private count() {
    this.groups = gameData.furnaceInfo.getPotEquipList()
    const [lesser, equal] = this.groups
    this.setTexts({
      countLabel: getText('WeaponPotPanel.text3', lesser.count),
      countLabel2: getText('WeaponPotPanel.text4', equal.count),
    })
  }

  private countLater() {
    this.drop(this.wait)
    this.wait = this.afterFrames(PATIENCE, this.count)
  }

  /** It also comes unasked. */
  private potInfoUpdate() {
    if (this.isSmelting) facade.tipsManager.quickTip.show(getText('WeaponPotPanel.text7'))
    this.isSmelting = false
    this.updateView()
  }

  private askToSmelt() {
    const [lesser, all] = this.groups
    const equal = this.checkBox.getSelected() ? all : new SmeltGroup()
    if (lesser.count + equal.count === 0) {
      facade.tipsManager.quickTip.show(getText('WeaponPotPanel.text6'))
      return
    }
    const value = lesser.value + equal.value
    ask(this, {
      text: getText('WeaponPotPanel.text5', value, lesser.count, equal.count),
      yes: () => this.smelt(lesser, equal),
    })
  }

  /** What the question counted, as far as it is still there and may be melted. */
  private smelt(lesser: SmeltGroup, equal: SmeltGroup) {
    const [lesserNow, equalNow] = gameData.furnaceInfo.getPotEquipList()
    const allowed = new Map([...lesserNow.list, ...equalNow.list])
    const stillThere = ({ list }: SmeltGroup) =>
      list
        .map(([id, count]): CountedItem => [id, Math.min(count, allowed.get(id) ?? 0)])
        .filter(([, count]) => count > 0)
    const [first, second] = [stillThere(lesser), stillThere(equal)]
    if (first.length + second.length === 0) {
      facade.tipsManager.quickTip.show(getText('WeaponPotPanel.text6'))
      return
    }
    const send = () => {
      this.isSmelting = true
      facade.weaponMessageSender.sendPotUpdate(first, second)
    }
    const end = () => {
      this.isSmelting = false
    }
    sendOnce(this, { what: 'furnace', send, button: 'upBtn', onEnd: end })
  }
}
