import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import type { Point } from '../../../engine/geometry'
import { CooldownMaskNode } from '../../../ui/common/CooldownMaskNode'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import type { SkillItem } from '../../player/SkillItem'

const FRAME_PICTURES = { large: 'cell/ui_cell3.png', small: 'cell/ui_cell4.png' } as const
/** The frames are below all buttons, in the container of the menu's icons. */
const FRAME_Z_ORDER = 3
/** Thickness of the frame, both sides together. */
const FRAME_BORDER = 18
/** Size of a skill's picture file, in points. */
const ICON_SIZE = 72

/** A round button with a skill, with a command in place of a skill, or without either. */
export class SkillPadItem extends QVNode {
  /** Touches up to this distance beside the button still press it: in a fight they are not meant as orders to walk. */
  readonly touchRim = 16
  private readonly icon = this.addOwn(new QVSprite())
  private readonly frame = this.own(new QVSprite())
  private readonly cooldownMask: CooldownMaskNode
  private skill: SkillItem | null = null
  private command: (() => unknown) | null = null
  private cooldownListener: Disposable | null = null

  constructor(size: keyof typeof FRAME_PICTURES, { x, y }: Readonly<Point>) {
    super()
    this.frame.setFrame(FRAME_PICTURES[size])
    facade.layerManager.mainMenuContainer.addChild(this.frame, FRAME_Z_ORDER)
    const { width, height } = this.frame
    this.setContentSize(width, height)
    this.setAnchorPoint(0.5, 0.5)
    this.setPosition(x, y)
    this.frame.setPosition(x, y)
    this.icon.setPosition(width / 2, height / 2)
    this.icon.setScale((width - FRAME_BORDER) / ICON_SIZE)
    this.cooldownMask = this.own(new CooldownMaskNode(this, { width, height }))
    this.cooldownMask.setPosition(width / 2, height / 2)
    this.follow(gameData.furnaceInfo, EventNames.weapon_godInfoUpdate, this.updateIcon)
    this.show(false)
  }

  setSkill(skill: SkillItem | null) {
    if (skill === this.skill && !this.command) return
    this.command = null
    this.skill = skill
    this.cooldownListener = this.drop(this.cooldownListener)
    if (skill) this.cooldownListener = this.follow(skill, EventNames.playerInfo_skillCD, this.updateCD)
    this.updateIcon()
    this.updateCD()
  }

  getSkill() {
    return this.skill
  }

  /** The button calls the command instead of using a skill. */
  setCommand(command: () => unknown, picture: string) {
    this.setSkill(null)
    this.command = command
    this.showPicture(this.icon, picture)
  }

  getCommand() {
    return this.command
  }

  /** An empty button stays hidden. */
  show(isShown: boolean) {
    this.visible = this.frame.visible = isShown && (this.skill !== null || this.command !== null)
  }

  /** The pictures of the skills depend on the god weapon in use. */
  private updateIcon() {
    if (this.command) return
    const { skillTemplateList } = gameData.allTemplates
    const godWeapon = gameData.furnaceInfo.getUseGodWeaponType()
    const path = this.skill ? skillTemplateList.getSkillFullPath(this.skill.id, godWeapon) : ''
    this.showPicture(this.icon, path)
  }

  private updateCD() {
    const cooldownLeft = this.skill?.getLeftCD() ?? 0
    if (cooldownLeft > 0) this.cooldownMask.start(cooldownLeft)
    else this.cooldownMask.stop()
  }
}
