import { facade, gameData } from '../../../core/roots'
import { DirType } from '../../../data/DirType'
import { EventNames } from '../../../data/EventNames'
import type { Point } from '../../../engine/geometry'
import { isParticleEffect, playParticles } from '../../../scene/combat/skillEffects'
import { showEffect } from '../../../ui/common/showEffect'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { QVProgressBar } from '../../../ui/widgets/QVProgressBar'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import type { DouShenDuel, DouShenPlayerInfo } from '../DouShenInfo'
import { DouShenPlayer } from './DouShenPlayer'

// The frames at which the fighters meet, and at which the duel ends at the latest
const MEETING_FRAME = 100
const LAST_DUEL_FRAME = 500
const FRAMES_PER_ROUND = 60
/** What happens at which frame of a round. The swing of a weapon begins at the end of the round before its hit. */
const RoundFrame = {
  ownHit: 0,
  ownSkill: 7,
  otherHit: 10,
  otherSkill: 17,
  ownSwing: 41,
  otherSwing: 51,
} as const

/** Where a fighter begins, and the layout name of his portrait. */
interface Start {
  portrait: string
  x: number
  dir: number
}
const OWN_START: Start = { portrait: 'leftLayer', x: 200, dir: DirType.rightBottom }
const OTHER_START: Start = { portrait: 'rightLayer', x: 1000, dir: DirType.leftBottom }
const GROUND_Y = 260
/** In points per frame. */
const WALK_SPEED = 3
/** Skill effects appear at the chest, this far above the feet. */
const EFFECT_HEIGHT = 40
/** How many hits each fighter survives. The next one kills. */
const SURVIVED_HITS = { loser: 4, winner: 5 }
/** The damage of a hit varies by this many hit points. */
const DAMAGE_SPREAD = 10
/** The result window receives this in place of a copy's id, because a duel is no copy. */
const DUEL_COPY_ID = 0

interface Side {
  info: DouShenPlayerInfo
  player: DouShenPlayer
  portrait: string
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
      this.makeSide(duel.selfPlayer, OWN_START),
      this.makeSide(duel.otherPlayer, OTHER_START),
    ]
    this.eachFrame(this.tick)
    // The client clears all rankings at each full hour, but the result window needs the player's place.
    this.follow(facade.dispatcher, EventNames.global_hourUpdate, () =>
      facade.rankMessageSender.sendGetDouShenWarInfo(),
    )
    facade.dispatcher.tell(EventNames.sceneInfo_afkUpdate, false)
    facade.dispatcher.tell(EventNames.trigger_walkStop)
  }

  private makeSide(info: DouShenPlayerInfo, { portrait, x, dir }: Start): Side {
    const player = this.addOwn(new DouShenPlayer(info, dir))
    player.setPosition(x, GROUND_Y)
    player.doWalk()
    this.find(`${portrait}/headIcon`, QVSprite).setFrame(`sceneIcon/PlayerHeadIcon2_${info.career}.png`)
    this.setTexts({ [`${portrait}/nameLabel`]: info.nick, [`${portrait}/levelLabel`]: info.level })
    const skills = [...gameData.allTemplates.skillTemplateList.getSkillListByCareer(info.career)]
    const side = { info, player, portrait, hp: info.hp, skills }
    this.showHp(side)
    return side
  }

  private tick() {
    const frame = ++this.frame
    if (!this.sides || frame >= LAST_DUEL_FRAME) {
      this.showResult()
      return
    }
    const [own, other] = this.sides
    if (frame > 1 && frame < MEETING_FRAME) {
      own.player.x += WALK_SPEED
      other.player.x -= WALK_SPEED
    }
    if (frame === MEETING_FRAME) {
      own.player.doStand()
      other.player.doStand()
    }
    if (frame > MEETING_FRAME && !this.isOver) this.playFight(own, other)
  }

  private playFight(own: Side, other: Side) {
    if (own.hp <= 0) this.endFight(other, own)
    else if (other.hp <= 0) this.endFight(own, other)
    else this.playRound(own, other)
  }

  private endFight(winner: Side, loser: Side) {
    this.isOver = true
    loser.player.doDead()
    winner.player.doStand()
  }

  private playRound(own: Side, other: Side) {
    const roundFrame = this.frame % FRAMES_PER_ROUND
    if (roundFrame === RoundFrame.ownHit) this.dealDamage(other)
    if (roundFrame === RoundFrame.ownSkill) this.showSkill(own, other)
    if (roundFrame === RoundFrame.otherHit) this.dealDamage(own)
    if (roundFrame === RoundFrame.otherSkill) this.showSkill(other, own)
    if (roundFrame === RoundFrame.ownSwing) own.player.doAttack()
    if (roundFrame === RoundFrame.otherSwing) other.player.doAttack()
  }

  private dealDamage(victim: Side) {
    const { hp: maxHp, isWin } = victim.info
    const survivedHits = isWin ? SURVIVED_HITS.winner : SURVIVED_HITS.loser
    const equalShare = Math.ceil(maxHp / survivedHits)
    // Always less than an equal share, so that a few hit points are left after the last survived hit.
    const damage = equalShare - Math.ceil(Math.random() * DAMAGE_SPREAD)
    victim.player.reduceBlood(damage)
    victim.hp -= damage
    this.showHp(victim)
  }

  /** Shows the attacker's next skill, as particles or as an effect of pictures, and plays its sound. */
  private showSkill(attacker: Side, victim: Side) {
    const skill = takeNextSkill(attacker)
    if (!skill) return
    const { attackEffect, behitEffect: hitEffect, sound } = skill
    facade.soundManager.playSound(sound)
    const attackerPosition = getEffectPosition(attacker)
    const victimPosition = getEffectPosition(victim)
    const showParticles = (effectId: number, { x, y }: Point) =>
      // `playParticles` is made for the map, where y grows downwards.
      playParticles(effectId, { x, y: -y }, attackerPosition, victimPosition, this)
    if (isParticleEffect(hitEffect)) showParticles(hitEffect, victimPosition)
    else if (isParticleEffect(attackEffect)) showParticles(attackEffect, attackerPosition)
    else if (attackEffect > 0) showEffect(this, this, attackEffect, victimPosition)
  }

  private showHp({ portrait, hp, info }: Side) {
    const share = info.hp > 0 ? Math.ceil((hp / info.hp) * 100) : 0
    this.find(`${portrait}/hpBar`, QVProgressBar).setPercent(Math.min(100, Math.max(0, share)))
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

/** The next skill of a fighter. A god weapon replaces the skills of the career by its own. */
function takeNextSkill({ skills, player }: Side) {
  const { skillTemplateList } = gameData.allTemplates
  const skillId = skills.pop()
  if (skillId === undefined) return
  return skillTemplateList.getSkill(skillTemplateList.getChangeSkillId(skillId, player.look.getShenBin()))
}

const getEffectPosition = ({ player }: Side): Point => ({ x: player.x, y: player.y + EFFECT_HEIGHT })
