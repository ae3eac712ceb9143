import { facade, gameData } from '../../../core/roots'
import { DirType } from '../../../data/DirType'
import { EventNames } from '../../../data/EventNames'
import { isParticleEffect, playParticles } from '../../../scene/combat/skillEffects'
import { showEffect } from '../../../ui/common/showEffect'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { QVProgressBar } from '../../../ui/widgets/QVProgressBar'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import type { DouShenDuel, DouShenPlayerInfo } from '../DouShenInfo'
import { DouShenPlayer } from './DouShenPlayer'

// In frames
const MEETING_FRAME = 100
const LAST_FRAME = 500
const ROUND_FRAMES = 60
/** The frames of a round at which something happens. A swing belongs to the hit of the next round. */
const RoundFrame = {
  ownHit: 0,
  ownSkill: 7,
  otherHit: 10,
  otherSkill: 17,
  ownSwing: 41,
  otherSwing: 51,
} as const

const GROUND_Y = 260
const WALK_SPEED = 3
/** Skill effects appear at the chest, this far above the feet. */
const EFFECT_HEIGHT = 40
/** The number of hits that kill: the winner could take one more than the loser. */
const HITS_TO_DIE = { loser: 4, winner: 5 }
const DAMAGE_SPREAD = 10
/** The result window takes this id for a duel, which is no copy. */
const DUEL_COPY_ID = 0

interface Side {
  info: DouShenPlayerInfo
  player: DouShenPlayer
  layer: string
  hp: number
  /** The skills that are still to be shown, the last one first. */
  skills: number[]
}

/** Plays a duel whose result the server has already decided. */
export class DouShenPanel extends QVPanel {
  /** Kept here, since the model may be cleared while the duel is played. */
  private readonly duel: DouShenDuel | null = gameData.warDatas.douShenInfo.duel
  private readonly sides: readonly [own: Side, other: Side] | null
  private frame = 0
  private isOver = false

  constructor() {
    super('hdDoushenPanel.ExportJson', { mask: 255, hidesWorld: true })
    // Tips about received items would reveal the result too early.
    gameData.isShowGetTip = false
    this.own({ dispose: () => (gameData.isShowGetTip = true) })
    this.showPicture('bg', 'outPic/doushenBg.png')
    this.onPress({ jumpBtn: this.showResult })
    const { duel } = this
    this.sides = duel && [
      this.makeSide(duel.selfPlayer, 'leftLayer', 200, DirType.rightBottom),
      this.makeSide(duel.otherPlayer, 'rightLayer', 1000, DirType.leftBottom),
    ]
    this.eachFrame(this.tick)
    // The model is cleared at each full hour, but the result window shows the player's place.
    this.follow(facade.dispatcher, EventNames.global_hourUpdate, () =>
      facade.rankMessageSender.sendGetDouShenWarInfo(),
    )
    facade.dispatcher.tell(EventNames.sceneInfo_afkUpdate, false)
    facade.dispatcher.tell(EventNames.trigger_walkStop)
  }

  private makeSide(info: DouShenPlayerInfo, layer: string, x: number, dir: number): Side {
    const player = this.addOwn(new DouShenPlayer(info, dir))
    player.setPosition(x, GROUND_Y)
    player.doWalk()
    this.find(`${layer}/headIcon`, QVSprite).setFrame(`sceneIcon/PlayerHeadIcon2_${info.career}.png`)
    this.setTexts({ [`${layer}/nameLabel`]: info.nick, [`${layer}/levelLabel`]: info.level })
    const skills = [...gameData.allTemplates.skillTemplateList.getSkillListByCareer(info.career)]
    const side = { info, player, layer, hp: info.hp, skills }
    this.showHp(side)
    return side
  }

  private tick() {
    const { sides } = this
    const frame = ++this.frame
    if (!sides || frame >= LAST_FRAME) {
      this.showResult()
      return
    }
    const [own, other] = sides
    if (frame === 1) return
    if (frame < MEETING_FRAME) {
      own.player.x += WALK_SPEED
      other.player.x -= WALK_SPEED
    } else if (frame === MEETING_FRAME) for (const { player } of sides) player.doStand()
    else if (!this.isOver) this.fight(frame, own, other)
  }

  private fight(frame: number, own: Side, other: Side) {
    if (own.hp <= 0 || other.hp <= 0) {
      this.isOver = true
      const [loser, winner] = own.hp <= 0 ? [own, other] : [other, own]
      loser.player.doDead()
      winner.player.doStand()
      return
    }
    const roundFrame = frame % ROUND_FRAMES
    if (roundFrame === RoundFrame.ownHit) this.dealDamage(other)
    if (roundFrame === RoundFrame.ownSkill) this.showSkill(own, other)
    if (roundFrame === RoundFrame.otherHit) this.dealDamage(own)
    if (roundFrame === RoundFrame.otherSkill) this.showSkill(other, own)
    if (roundFrame === RoundFrame.ownSwing) own.player.doAttack()
    if (roundFrame === RoundFrame.otherSwing) other.player.doAttack()
  }

  private dealDamage(victim: Side) {
    const { hp, isWin } = victim.info
    const damage =
      Math.ceil(hp / (isWin ? HITS_TO_DIE.winner : HITS_TO_DIE.loser)) -
      Math.ceil(Math.random() * DAMAGE_SPREAD)
    victim.player.reduceBlood(damage)
    victim.hp -= damage
    this.showHp(victim)
  }

  private showSkill({ skills, player }: Side, victim: Side) {
    const { skillTemplateList } = gameData.allTemplates
    const skillId = skills.pop()
    if (skillId === undefined) return
    const look = skillTemplateList.getSkill(
      skillTemplateList.getChangeSkillId(skillId, player.look.getShenBin()),
    )
    if (!look) return
    // Some skills have their effect at the victim.
    const isAtVictim = isParticleEffect(look.behitEffect)
    const effect = isAtVictim ? look.behitEffect : look.attackEffect
    if (effect <= 0) return
    const at = (node: DouShenPlayer) => ({ x: node.x, y: node.y + EFFECT_HEIGHT })
    const [from, to] = [at(player), at(victim.player)]
    const start = isAtVictim ? to : from
    if (isParticleEffect(effect)) playParticles(effect, { x: start.x, y: -start.y }, from, to, this)
    else showEffect(this, this, effect, to)
  }

  private showHp({ layer, hp, info }: Side) {
    const share = info.hp > 0 ? Math.ceil((hp / info.hp) * 100) : 0
    this.find(`${layer}/hpBar`, QVProgressBar).setPercent(Math.min(100, Math.max(0, share)))
  }

  /** Called at the end of the duel, or when the player skips it. A logout in the middle shows no result. */
  private showResult() {
    // If another duel was decided meanwhile, only its result is shown.
    const duel = gameData.warDatas.douShenInfo.duel ?? this.duel
    this.dispose()
    if (!duel) return
    const { selfPlayer, awardExp, awardHonor, itemList } = duel
    facade.dispatcher.tell(EventNames.copy_showComplatePanel, [
      DUEL_COPY_ID,
      [selfPlayer.isWin, gameData.rankInfo.doushenSelfRank, awardExp, awardHonor, itemList],
    ])
  }
}
