import { facade, gameData } from '../../../core/roots'
import { CategoryType } from '../../../data/CategoryType'
import { EventNames } from '../../../data/EventNames'
import { NameType } from '../../../data/NameType'
import { PanelTabType } from '../../../data/PanelTabType'
import { showFigure } from '../../../ui/common/showFigure'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import { QVLabel } from '../../../ui/widgets/QVLabel'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { ownWearer, type Wearer } from '../Wearer'
import { WornGrid } from '../WornGrid'
import { holdForTip } from './holdForTip'

/** Opens the dialog for another name. */
export interface Renamer {
  showRenameView(): void
}

const STARS = [1, 2, 3, 4, 5]
const FIGURE = { y: 20, scale: 1.1, order: 30 }
/** Between the immortal rank and the sign that tells of the next one. */
const SIGN_GAP = 21
/** Without that sign the rank stands in the middle. */
const LONE_RANK_X = 210

/** A player as he stands there, with all that he wears: the own one, or one who is looked at. */
export class RoleDisplayView extends QVNode {
  private readonly cells: readonly WornGrid[]

  /** Without somebody to look at it shows the own player, and whom to ask for another name. */
  constructor(
    private readonly controller: Renamer | null,
    private readonly looked: Wearer | null = null,
  ) {
    super('roleDisplayView.ExportJson')
    this.cells = CategoryType.equipList.map(place => this.put(`cell${place}`, new WornGrid(this.wearer)))
    this.showPicture('bg', 'outPic/role_bg.png')
    for (const type of this.godWeaponTypes) {
      this.showPicture(`weaponIcon${type}`, `outPic/role_weaponIcon${type}.png`)
    }
    const { playerInfo } = this.wearer
    const hasNextRank = playerInfo.xianwei < gameData.allTemplates.xianWeiTemplateList.totalXianWeiNum
    this.reveal(!looked && hasNextRank, 'tipImg')
    this.reveal(!looked, 'renameBtn', 'renameIcon')
    this.showRank()
    const rank = this.find('xianWeiLabel', QVLabel)
    this.find('tipImg').x = rank.x + rank.width + SIGN_GAP
    this.setTexts({ fightLabel: playerInfo.combat })
    this.showCharacter()
    this.showName()
    this.showVip()
    this.showEquipment()
    if (looked) this.showLooked(rank)
    else this.addListeners()
    this.showGodWeapons()
  }

  private get wearer() {
    return this.looked ?? ownWearer
  }

  private get godWeaponTypes() {
    return gameData.furnaceInfo.GOD_WEAPON_TYPE
  }

  private addListeners() {
    const { itemInfoList, furnaceInfo } = gameData
    const { playerInfo } = this.wearer
    this.follow(itemInfoList, EventNames.common_itemListUpdate, this.showEquipment)
    this.follow(playerInfo, EventNames.playerInfo_combatUpdate, () =>
      this.roll('fightLabel', playerInfo.combat),
    )
    this.follow(playerInfo, EventNames.playerInfo_levelUpdate, this.showName)
    this.follow(playerInfo, EventNames.playerInfo_nick, this.showName)
    this.follow(playerInfo, EventNames.playerInfo_vipUpdate, this.showVip)
    this.follow(playerInfo, EventNames.playerInfo_xianweiUpdate, this.showRank)
    this.follow(playerInfo.characterInfo, EventNames.playerInfo_styleReload, this.showCharacter)
    this.follow(furnaceInfo, EventNames.weapon_godInfoUpdate, this.showGodWeapons)
    const openGodWeapons = () => facade.layerManager.uiPanelContainer?.initTabs(PanelTabType.weaponTabGroup)
    this.onPress({
      tipImg: () => facade.dispatcher.tell(EventNames.open_xianweiTipsPanel),
      renameBtn: () => this.controller?.showRenameView(),
      weaponBtn1: openGodWeapons,
      weaponBtn2: openGodWeapons,
      weaponBtn3: openGodWeapons,
    })
  }

  /** Nothing changes any more, and a finger on a god weapon reads about it. */
  private showLooked(rank: QVLabel) {
    rank.x = LONE_RANK_X
    for (const type of this.godWeaponTypes) {
      const button = this.find(`weaponBtn${type}`, QVImageView)
      holdForTip(this, button, pos => {
        const [row] = gameData.allTemplates.fashionTemplateList.getList(type) ?? []
        const level = this.wearer.getGodWeaponInfoByType(type)?.level ?? 0
        facade.tipsManager.showFlashShenBingTip(row, level, pos)
      })
    }
  }

  private showName() {
    const { nick, level } = this.wearer.playerInfo
    this.setTexts({ nameLabel: `${nick}(Lv${level})` })
  }

  private showVip() {
    const { vipLevel } = this.wearer.playerInfo
    this.setTexts({ vipLabel: vipLevel > 0 ? `VIP${vipLevel}` : '' })
  }

  private showRank() {
    this.setTexts({ xianWeiLabel: NameType.getXianweiName(this.wearer.playerInfo.xianwei) })
  }

  private showCharacter() {
    const { playerInfo } = this.wearer
    const y = FIGURE.y + playerInfo.characterInfo.getYOffset()
    showFigure(this, 'characterLayer', playerInfo, { y, scale: FIGURE.scale, zOrder: FIGURE.order })
  }

  private showEquipment() {
    this.cells.forEach((cell, i) => {
      cell.setItemInfo(this.wearer.getBodyEquipByType(CategoryType.equipList[i]!) ?? null)
    })
    this.showUpgrades()
  }

  private showGodWeapons() {
    for (const type of this.godWeaponTypes) {
      const weapon = this.wearer.getGodWeaponInfoByType(type)
      const stars = STARS.map(star => `starIcon${type}${star}`)
      this.reveal(this.looked !== null && weapon !== undefined, ...stars)
      this.reveal(!this.looked && (!weapon || weapon.isUse), `markImg${type}`)
      this.find(`markImg${type}`, QVSprite).setFrame(weapon ? 'flag/word_shiyong.png' : 'flag/word_jihuo.png')
      if (weapon) {
        const icons = stars.map(name => this.find(name, QVSprite))
        facade.stringUtils.setQVStarListColor(icons, weapon.level)
      }
    }
    this.showUpgrades()
  }

  /** Which god weapon can get another star. */
  private showUpgrades() {
    const { fashionTemplateList } = gameData.allTemplates
    for (const type of this.godWeaponTypes) {
      const weapon = this.looked ? undefined : this.wearer.getGodWeaponInfoByType(type)
      const [row] = fashionTemplateList.getList(type) ?? []
      const [id = 0, count = 0] = (weapon && row?.stars.get(weapon.level + 1)?.needItems[0]) ?? []
      this.reveal(count > 0 && gameData.itemInfoList.getCountByTempId(id) >= count, `tipImg${type}`)
    }
  }
}
