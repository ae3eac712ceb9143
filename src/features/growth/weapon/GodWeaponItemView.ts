import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { PropertyType } from '../../../data/PropertyType'
import type { FashionStarTemplateInfo } from '../../../data/templates/FashionTemplateList'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showEffect } from '../../../ui/common/showEffect'
import { QVCheckBox } from '../../../ui/widgets/QVCheckBox'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVProgressBar } from '../../../ui/widgets/QVProgressBar'
import { QVSprite } from '../../../ui/widgets/QVSprite'

interface Weapon {
  effect: `SHENBING_EFFECT${1 | 2 | 3}`
  x: number
  y: number
  wakes?: string
}

/** Where each weapon floats, and what wakes it; the first one comes with a payment. */
const WEAPONS: Readonly<Record<number, Weapon>> = {
  1: { effect: 'SHENBING_EFFECT1', x: 160, y: 290 },
  2: { effect: 'SHENBING_EFFECT2', x: 160, y: 280, wakes: 'GodWeaponItemView.text1' },
  3: { effect: 'SHENBING_EFFECT3', x: 180, y: 380, wakes: 'GodWeaponItemView.text2' },
}
const PAID = 1
const RING = { x: 147, y: 307, zOrder: 9 }
const WEAPON_ORDER = 10
const PROPERTIES = [0, 1, 2, 3]
const STARS = [1, 2, 3, 4, 5]
const NO_WEAPON = 0

/** A god weapon: what it gives, what its next star costs, and whether it is in the hand. */
export class GodWeaponItemView extends QVNode {
  private readonly stars = STARS.map(star => this.find(`starIcon${star}`, QVSprite))

  constructor(private readonly type: number) {
    super('weaponGodItem.ExportJson')
    const { effect, x, y } = WEAPONS[type]!
    const effects = gameData.allTemplates.effectTemplateList
    showEffect(this, this, effects[effect], { x, y, zOrder: WEAPON_ORDER })
    showEffect(this, this, effects.CHARACTER_BG_EFFECT, RING)
    this.showPicture('bgImg', 'outPic/strength_bg4.png')
    this.showPicture('nameImg', `outPic/weaponFlag${type}.png`)
    this.find('checkBox', QVCheckBox).setTouchEnabled(false)
    this.onPress({ upBtn: this.raise, checkBoxBtn: this.use })
    this.follow(gameData.furnaceInfo, EventNames.weapon_godInfoUpdate, this.update)
    this.follow(gameData.itemInfoList, EventNames.common_itemCountUpdate, this.update)
    this.update()
  }

  /** Nothing while it sleeps. */
  private get info() {
    return gameData.furnaceInfo.getGodWeaponInfoByType(this.type)
  }

  private get rows() {
    return gameData.allTemplates.fashionTemplateList.getList(this.type)?.[0]?.stars
  }

  private update() {
    const { info, rows } = this
    const level = info?.level ?? 0
    const next = rows?.get(level + 1)
    this.find('checkBox', QVCheckBox).setSelected(info?.isUse ?? false)
    facade.stringUtils.setQVStarListColor(this.stars, level)
    this.reveal(!info && this.type === PAID, 'liveImg', 'liveImg2')
    this.reveal(!info, 'liveLabel')
    this.showCost(info ? next : undefined)
    this.showGains(rows?.get(level), next)
    if (info) this.showButton(next !== undefined, next ? 'text4' : 'text5')
    else this.showButton(this.type === PAID, this.type === PAID ? 'text3' : 'text4')
    const { wakes } = WEAPONS[this.type]!
    this.setTexts({ liveLabel: wakes && getText(wakes) })
  }

  private showButton(isOn: boolean, caption: string) {
    this.enable(isOn, 'upBtn')
    this.setTexts({ upBtn: getText(`GodWeaponItemView.${caption}`) })
  }

  /** What a sleeping one promises is all gain. */
  private showGains(current: FashionStarTemplateInfo | undefined, next: FashionStarTemplateInfo | undefined) {
    const shown = current ?? next
    this.roll('combatLabel', shown?.fightValue ?? 0)
    for (const i of PROPERTIES) {
      const property = shown?.attrStr[i]
      const value = current?.attrStr[i]?.value ?? 0
      const raised = next?.attrStr[i]
      this.setTexts({
        [`proName${i + 1}`]: property && `${PropertyType.getNameByType(property.id)}：`,
        [`proValue${i + 1}`]: property && value,
        [`proPlusValue${i + 1}`]: raised && `+${raised.value - value}`,
      })
    }
  }

  private showCost(next: FashionStarTemplateInfo | undefined) {
    this.reveal(next !== undefined, 'barBg', 'moneyIcon', 'moneyLabel', 'countBar')
    if (!next) return
    const { owned, needed } = countMaterial(next)
    this.setTexts({ moneyLabel: `${owned}/${needed}` })
    this.find('countBar', QVProgressBar).setPercent(Math.floor((owned * 100) / Math.max(1, needed)))
  }

  private raise() {
    const { info, type } = this
    if (!info) {
      facade.dispatcher.tell(EventNames.panel_open_payPanel)
      return
    }
    const { level } = info
    const next = this.rows?.get(level + 1)
    if (!next) return
    const { owned, needed } = countMaterial(next)
    if (owned < needed) {
      tell('text7')
      return
    }
    const send = () => facade.weaponMessageSender.sendWeaponGadUp(type)
    sendOnce(this, {
      what: `god weapon ${type}`,
      send,
      button: 'upBtn',
      onEnd: () => {
        if ((this.info?.level ?? 0) > level) tell('text6')
      },
    })
  }

  /** Into the hand, or out of it. */
  private use() {
    const { info, type } = this
    if (!info) {
      tell('text12')
      return
    }
    const { isUse } = info
    const send = () => facade.weaponMessageSender.sendWeaponGodUse(isUse ? NO_WEAPON : type)
    sendOnce(this, {
      what: 'god weapon in use',
      send,
      button: 'checkBox',
      onEnd: () => {
        if (this.info && this.info.isUse !== isUse) tell(isUse ? 'text10' : 'text11')
      },
    })
  }
}

/** The first of the listed things is what a star takes. */
function countMaterial({ needItems }: FashionStarTemplateInfo) {
  const [id = 0, needed = 0] = needItems[0] ?? []
  return { owned: gameData.itemInfoList.getCountByTempId(id), needed }
}

function tell(key: string) {
  facade.tipsManager.quickTip.show(getText(`GodWeaponItemView.${key}`))
}
