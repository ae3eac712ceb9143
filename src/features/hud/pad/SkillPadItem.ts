import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import type { Point } from '../../../engine/geometry'
import { CooldownMaskNode } from '../../../ui/common/CooldownMaskNode'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import type { SkillItem } from '../../player/SkillItem'

/** The frames lie below all buttons, beside the menu's icons. */
const FRAME_ORDER = 3
/** Of the frame, on both sides together. */
const RIM = 18
/** Of a skill's picture. */
const ICON_SIZE = 72

/** One round button: a skill, a command in its place, or nothing. */
export class SkillPadItem extends QVNode {
  /** Between two skills there is no ground to which anybody would send him in a fight. */
  readonly touchRim = 16
  private readonly icon = this.addOwn(new QVSprite())
  private readonly frame = this.own(new QVSprite())
  private readonly mask: CooldownMaskNode
  private skill: SkillItem | null = null
  private command: (() => unknown) | null = null
  private listening: Disposable | null = null

  constructor(isLarge: boolean, { x, y }: Readonly<Point>) {
    super()
    this.frame.setFrame(`cell/ui_cell${isLarge ? 3 : 4}.png`)
    facade.layerManager.mainMenuContainer.addChild(this.frame, FRAME_ORDER)
    const { width, height } = this.frame
    this.setContentSize(width, height)
    this.setAnchorPoint(0.5, 0.5)
    this.setPosition(x, y)
    this.frame.setPosition(x, y)
    this.icon.setPosition(width / 2, height / 2)
    this.icon.setScale((width - RIM) / ICON_SIZE)
    this.mask = this.own(new CooldownMaskNode(this, { width, height }))
    this.mask.setPosition(width / 2, height / 2)
    this.follow(gameData.furnaceInfo, EventNames.weapon_godInfoUpdate, this.updateIcon)
    this.show(false)
  }

  setSkill(skill: SkillItem | null) {
    if (skill === this.skill && !this.command) return
    this.command = null
    this.skill = skill
    this.listening = this.drop(this.listening)
    if (skill) this.listening = this.follow(skill, EventNames.playerInfo_skillCD, this.updateCD)
    this.updateIcon()
    this.updateCD()
  }

  getSkill() {
    return this.skill
  }

  /** Something else to do than to cast. */
  setCommand(command: () => unknown, picture: string) {
    this.setSkill(null)
    this.command = command
    this.showPicture(this.icon, picture)
  }

  getCommand() {
    return this.command
  }

  /** An empty button is never seen. */
  show(isShown: boolean) {
    this.visible = this.frame.visible = isShown && (this.skill !== null || this.command !== null)
  }

  /** A god weapon changes the looks of the skills. */
  private updateIcon() {
    if (this.command) return
    const { skillTemplateList } = gameData.allTemplates
    const godWeapon = gameData.furnaceInfo.getUseGodWeaponType()
    this.showPicture(
      this.icon,
      this.skill ? skillTemplateList.getSkillFullPath(this.skill.id, godWeapon) : '',
    )
  }

  private updateCD() {
    const left = this.skill?.getLeftCD() ?? 0
    if (left > 0) this.mask.start(left)
    else this.mask.stop()
  }
}
