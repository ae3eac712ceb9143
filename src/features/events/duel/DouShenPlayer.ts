import { AnimaTypeTable } from '../../../data/AnimaTypeTable'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { CharacterFigure } from '../../../render/CharacterFigure'
import { PlayerCharacterInfo } from '../../../render/PlayerCharacterInfo'
import { BloodNumber, HitType } from '../../../scene/roles/BloodNumber'
import { addShadow, FEET_TO_CENTER } from '../../../ui/common/showFigure'
import { QVNode } from '../../../ui/widgets/QVNode'
import type { DouShenPlayerInfo } from '../DouShenInfo'

const FIGURE_Y = 30
const DAMAGE_NUMBER_RISE = 80

/** The figure of one of the two fighters. */
export class DouShenPlayer extends QVNode {
  readonly look: PlayerCharacterInfo
  private readonly figure: CharacterFigure
  private isDead = false

  constructor(player: DouShenPlayerInfo, dir: number) {
    super()
    this.look = this.own(new PlayerCharacterInfo(CommonStaticType.style_player, player))
    this.look.updateStyle({ ...player.styles })
    const body = this.addOwn(new QVNode(), 1)
    body.y = FIGURE_Y
    this.figure = this.own(new CharacterFigure(this.look, this.animaComplete, this))
    addShadow(body, this.figure, FEET_TO_CENTER)
    this.figure.init(dir, body)
  }

  doWalk() {
    this.figure.playAnima(AnimaTypeTable.walk)
  }

  doStand() {
    this.figure.playAnima(AnimaTypeTable.stand)
  }

  doAttack() {
    this.figure.playAnima(AnimaTypeTable.attack)
  }

  /** Interrupts an attack that has begun. */
  doDead() {
    const isFirst = !this.isDead
    this.isDead = true
    if (isFirst) this.figure.stopAttack()
    this.figure.playAnima(AnimaTypeTable.dead)
  }

  reduceBlood(value: number) {
    const number = this.own(new BloodNumber(this))
    number.setData(value, CommonStaticType.attackResult_common, HitType.dealt)
    number.move(0, -DAMAGE_NUMBER_RISE)
    number.play()
  }

  private animaComplete() {
    if (this.isDead) this.doDead()
    else this.doStand()
  }
}
