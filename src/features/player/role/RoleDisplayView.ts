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
import type { WeaponGodInfo } from '../WeaponGodInfo'
import { ownWearer, type Wearer } from '../Wearer'
import { WornGrid } from '../WornGrid'
import { holdForTip } from './holdForTip'

/** Opens the dialog in which the player renames his role. */
export interface Renamer {
  showRenameView(): void
}

const STARS = [1, 2, 3, 4, 5]
const FIGURE_PLACEMENT = { y: 20, scale: 1.1, zOrder: 30 }
/** The gap between the name of the immortal rank and the button that explains the next rank. */
const NEXT_RANK_BUTTON_GAP = 21
/** X of the rank's name without the button for the next rank: the name is centred. */
const CENTRED_RANK_X = 210

/** A player's figure between his worn equipment and god weapons. Without `inspected` it is the local player. */
export class RoleDisplayView extends QVNode {
  private readonly cells: readonly WornGrid[]

  /** Only the local player needs a controller, which opens the dialog for renaming. */
  constructor(
    private readonly controller: Renamer | null,
    private readonly inspected: Wearer | null = null,
  ) {
    super('roleDisplayView.ExportJson')
    this.cells = CategoryType.equipList.map(place => this.put(`cell${place}`, new WornGrid(this.wearer)))
    this.showPicture('bg', 'outPic/role_bg.png')
    for (const type of this.godWeaponTypes) {
      this.showPicture(`weaponIcon${type}`, `outPic/role_weaponIcon${type}.png`)
    }
    this.reveal(!inspected, 'renameBtn', 'renameIcon')
    this.setTexts({ fightLabel: this.wearer.playerInfo.combat })
    this.showImmortalRank()
    this.layOutImmortalRank()
    this.showCharacter()
    this.showName()
    this.showVip()
    this.showEquipment()
    this.showGodWeapons()
    if (inspected) this.addGodWeaponTips()
    else this.addListeners()
  }

  private get wearer() {
    return this.inspected ?? ownWearer
  }

  private get godWeaponTypes() {
    return gameData.furnaceInfo.GOD_WEAPON_TYPE
  }

  private addListeners() {
    const { itemInfoList, furnaceInfo } = gameData
    const { playerInfo } = this.wearer
    this.follow(itemInfoList, EventNames.common_itemListUpdate, this.showEquipment)
    this.follow(playerInfo, EventNames.playerInfo_combatUpdate, () =>
      this.countUp('fightLabel', playerInfo.combat),
    )
    this.follow(playerInfo, EventNames.playerInfo_levelUpdate, this.showName)
    this.follow(playerInfo, EventNames.playerInfo_nick, this.showName)
    this.follow(playerInfo, EventNames.playerInfo_vipUpdate, this.showVip)
    this.follow(playerInfo, EventNames.playerInfo_xianweiUpdate, this.showImmortalRank)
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

  /** Places the name of the immortal rank, for the local player with a button that explains the next rank. */
  private layOutImmortalRank() {
    const { totalXianWeiNum: highestRank } = gameData.allTemplates.xianWeiTemplateList
    const hasNextRank = this.wearer.playerInfo.xianwei < highestRank
    const rank = this.find('xianWeiLabel', QVLabel)
    this.reveal(!this.inspected && hasNextRank, 'tipImg')
    if (this.inspected) rank.x = CENTRED_RANK_X
    else this.find('tipImg').x = rank.x + rank.width + NEXT_RANK_BUTTON_GAP
  }

  /** Another player's god weapons show a tip while a finger is on them. The local player's are buttons. */
  private addGodWeaponTips() {
    for (const type of this.godWeaponTypes) {
      const button = this.find(`weaponBtn${type}`, QVImageView)
      holdForTip(this, button, pos => {
        const [template] = gameData.allTemplates.fashionTemplateList.getList(type) ?? []
        const level = this.wearer.getGodWeaponInfoByType(type)?.level ?? 0
        facade.tipsManager.showFlashShenBingTip(template, level, pos)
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

  private showImmortalRank() {
    this.setTexts({ xianWeiLabel: NameType.getXianweiName(this.wearer.playerInfo.xianwei) })
  }

  private showCharacter() {
    const { playerInfo } = this.wearer
    const y = FIGURE_PLACEMENT.y + playerInfo.characterInfo.getYOffset()
    showFigure(this, 'characterLayer', playerInfo, { ...FIGURE_PLACEMENT, y })
  }

  private showEquipment() {
    this.cells.forEach((cell, i) => {
      cell.setItemInfo(this.wearer.getBodyEquipByType(CategoryType.equipList[i]!) ?? null)
    })
    this.showGodWeaponUpgradeMarks()
  }

  /** Another player's god weapons have stars. Those of the local player have a mark: "in use" or "can be activated". */
  private showGodWeapons() {
    for (const type of this.godWeaponTypes) {
      const weapon = this.wearer.getGodWeaponInfoByType(type)
      this.showGodWeaponStars(type, this.inspected ? weapon : undefined)
      const hasMark = !this.inspected && (!weapon || weapon.isUse)
      this.reveal(hasMark, `markImg${type}`)
      this.find(`markImg${type}`, QVSprite).setFrame(weapon ? 'flag/word_shiyong.png' : 'flag/word_jihuo.png')
    }
    this.showGodWeaponUpgradeMarks()
  }

  private showGodWeaponStars(type: number, weapon: WeaponGodInfo | undefined) {
    const names = STARS.map(star => `starIcon${type}${star}`)
    const icons = names.map(name => this.find(name, QVSprite))
    this.reveal(weapon !== undefined, ...names)
    facade.stringUtils.setQVStarListColor(icons, weapon?.level ?? 0)
  }

  private showGodWeaponUpgradeMarks() {
    for (const type of this.godWeaponTypes) this.reveal(this.canUpgradeGodWeapon(type), `tipImg${type}`)
  }

  /** Whether the local player has the material for the next star of a god weapon. */
  private canUpgradeGodWeapon(type: number) {
    const weapon = this.wearer.getGodWeaponInfoByType(type)
    if (this.inspected || !weapon) return false
    const [template] = gameData.allTemplates.fashionTemplateList.getList(type) ?? []
    const nextStar = template?.stars.get(weapon.level + 1)
    const [materialId = 0, needed = 0] = nextStar?.needItems[0] ?? []
    return needed > 0 && gameData.itemInfoList.getCountByTempId(materialId) >= needed
  }
}
