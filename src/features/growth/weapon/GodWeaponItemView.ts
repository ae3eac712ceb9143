import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { PropertyType } from '../../../data/PropertyType'
import type { FashionStarTemplateInfo } from '../../../data/templates/FashionTemplateList'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showEffect } from '../../../ui/common/showEffect'
import { showLandscape } from '../../../ui/common/showLandscape'
import { QVCheckBox } from '../../../ui/widgets/QVCheckBox'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVProgressBar } from '../../../ui/widgets/QVProgressBar'
import { QVSprite } from '../../../ui/widgets/QVSprite'

interface Weapon {
  effect: `SHENBING_EFFECT${1 | 2 | 3}`
  x: number
  y: number
  /** The text key that says how the weapon is activated. */
  activation?: string
}

/** How each god weapon is shown, by its type. */
const WEAPONS: Readonly<Record<number, Weapon>> = {
  1: { effect: 'SHENBING_EFFECT1', x: 160, y: 290 },
  2: { effect: 'SHENBING_EFFECT2', x: 160, y: 280, activation: 'GodWeaponItemView.text1' },
  3: { effect: 'SHENBING_EFFECT3', x: 180, y: 380, activation: 'GodWeaponItemView.text2' },
}
/** The first weapon is activated by a payment. */
const PAID_WEAPON = 1
const GROUND_LIGHT = { x: 147, y: 307, zOrder: 9 }
const WEAPON_Z_ORDER = 10
/** Moves the moon of the background into the card. */
const MOON_SHIFT = 66
const PROPERTY_ROWS = [1, 2, 3, 4]
const STARS = [1, 2, 3, 4, 5]
/** The type that puts the current god weapon away. */
const NO_WEAPON = 0

/** The texts of this view, by the last part of their keys. */
const TEXTS = {
  recharge: 'text3',
  upgrade: 'text4',
  allStars: 'text5',
  upgraded: 'text6',
  notEnoughIron: 'text7',
  putAway: 'text10',
  wielded: 'text11',
  notActivated: 'text12',
} as const

/** A god weapon: its properties, the price of its next star, and whether the player wields it. */
export class GodWeaponItemView extends QVNode {
  private readonly stars = STARS.map(star => this.find(`starIcon${star}`, QVSprite))

  constructor(private readonly type: number) {
    super('weaponGodItem.ExportJson')
    const { effect, x, y } = WEAPONS[type]!
    const effects = gameData.allTemplates.effectTemplateList
    showEffect(this, this, effects[effect], { x, y, zOrder: WEAPON_Z_ORDER })
    showEffect(this, this, effects.CHARACTER_BG_EFFECT, GROUND_LIGHT)
    showLandscape(this, 'bgImg', 'outPic/strength_bg4.png', MOON_SHIFT)
    this.showPicture('nameImg', `outPic/weaponFlag${type}.png`)
    this.find('checkBox', QVCheckBox).setTouchEnabled(false)
    this.onPress({ upBtn: this.upgrade, checkBoxBtn: this.toggleUse })
    this.follow(gameData.furnaceInfo, EventNames.weapon_godInfoUpdate, this.update)
    this.follow(gameData.itemInfoList, EventNames.common_itemCountUpdate, this.update)
    this.update()
  }

  /** Undefined until the weapon is activated. */
  private get info() {
    return gameData.furnaceInfo.getGodWeaponInfoByType(this.type)
  }

  private get starTemplates() {
    return gameData.allTemplates.fashionTemplateList.getList(this.type)?.[0]?.stars
  }

  private update() {
    const { info, starTemplates } = this
    const star = info?.level ?? 0
    const nextStar = starTemplates?.get(star + 1)
    this.find('checkBox', QVCheckBox).setSelected(info?.isUse ?? false)
    facade.stringUtils.setQVStarListColor(this.stars, star)
    this.showProperties(starTemplates?.get(star), nextStar)
    this.showActivation()
    if (info) this.showUpgrade(nextStar)
    else this.showCost(undefined)
  }

  /** Says how the weapon is activated. Only the paid one has a button for it. */
  private showActivation() {
    const isInactive = this.info === undefined
    const isPaidWeapon = this.type === PAID_WEAPON
    const { activation } = WEAPONS[this.type]!
    this.setTexts({ liveLabel: activation && getText(activation) })
    this.reveal(isInactive, 'liveLabel')
    this.reveal(isInactive && isPaidWeapon, 'liveImg', 'liveImg2')
    if (isInactive) this.showUpgradeButton(isPaidWeapon ? TEXTS.recharge : TEXTS.upgrade, isPaidWeapon)
  }

  private showUpgrade(nextStar: FashionStarTemplateInfo | undefined) {
    this.showCost(nextStar)
    if (nextStar) this.showUpgradeButton(TEXTS.upgrade, true)
    else this.showUpgradeButton(TEXTS.allStars, false)
  }

  private showUpgradeButton(caption: string, isEnabled: boolean) {
    this.setTexts({ upBtn: getText(`GodWeaponItemView.${caption}`) })
    this.enable(isEnabled, 'upBtn')
  }

  /** Each property with what the next star adds. A weapon that is not activated has no current star. */
  private showProperties(
    current: FashionStarTemplateInfo | undefined,
    next: FashionStarTemplateInfo | undefined,
  ) {
    const shown = current ?? next
    this.countUp('combatLabel', shown?.fightValue ?? 0)
    PROPERTY_ROWS.forEach((row, i) => {
      const property = shown?.attrStr[i]
      const value = current?.attrStr[i]?.value ?? 0
      const nextProperty = next?.attrStr[i]
      this.setTexts({
        [`proName${row}`]: property && `${PropertyType.getNameByType(property.id)}：`,
        [`proValue${row}`]: property && value,
        [`proPlusValue${row}`]: nextProperty && `+${nextProperty.value - value}`,
      })
    })
  }

  /** Without a next star nothing is shown. */
  private showCost(nextStar: FashionStarTemplateInfo | undefined) {
    this.reveal(nextStar !== undefined, 'barBg', 'moneyIcon', 'moneyLabel', 'countBar')
    if (!nextStar) return
    const { owned, needed } = countMaterial(nextStar)
    this.setTexts({ moneyLabel: `${owned}/${needed}` })
    this.find('countBar', QVProgressBar).setPercent(Math.floor((owned * 100) / Math.max(1, needed)))
  }

  private upgrade() {
    if (!this.info) {
      facade.dispatcher.tell(EventNames.panel_open_payPanel)
      return
    }
    const { level } = this.info
    const nextStar = this.starTemplates?.get(level + 1)
    if (!nextStar) return
    const { owned, needed } = countMaterial(nextStar)
    if (owned < needed) showTip(TEXTS.notEnoughIron)
    else this.requestUpgrade(level)
  }

  private requestUpgrade(oldLevel: number) {
    const { type } = this
    sendOnce(this, {
      requestId: `god weapon ${type}`,
      send: () => facade.weaponMessageSender.sendWeaponGadUp(type),
      button: 'upBtn',
      onEnd: () => {
        const hasUpgraded = (this.info?.level ?? 0) > oldLevel
        if (hasUpgraded) showTip(TEXTS.upgraded)
      },
    })
  }

  /** Takes the weapon into the hand, or puts it away. */
  private toggleUse() {
    if (!this.info) {
      showTip(TEXTS.notActivated)
      return
    }
    const wasUsed = this.info.isUse
    const newType = wasUsed ? NO_WEAPON : this.type
    sendOnce(this, {
      requestId: 'god weapon in use',
      send: () => facade.weaponMessageSender.sendWeaponGodUse(newType),
      button: 'checkBox',
      ignoresDoubleTap: true,
      onEnd: () => {
        const hasChanged = this.info !== undefined && this.info.isUse !== wasUsed
        if (hasChanged) showTip(wasUsed ? TEXTS.putAway : TEXTS.wielded)
      },
    })
  }
}

/** A star takes only the first of the listed materials. */
function countMaterial({ needItems }: FashionStarTemplateInfo) {
  const [id = 0, needed = 0] = needItems[0] ?? []
  return { owned: gameData.itemInfoList.getCountByTempId(id), needed }
}

function showTip(key: string) {
  facade.tipsManager.quickTip.show(getText(`GodWeaponItemView.${key}`))
}
