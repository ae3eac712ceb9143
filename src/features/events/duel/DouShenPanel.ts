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

// Frames
const MEETING = 100
const END = 500
const ROUND = 60
/** Within each round: the blows of both, and what is seen of them. A weapon is raised for the blow of the next round. */
const Beat = {
  ownBlow: 0,
  ownSkill: 7,
  otherBlow: 10,
  otherSkill: 17,
  ownWeapon: 41,
  otherWeapon: 51,
} as const

const GROUND = 260
const STEP = 3
/** Effects are seen at the breast. */
const BREAST = 40
/** How many blows the loser and the winner would bear. */
const BLOWS = { loser: 4, winner: 5 }
const LUCK = 10
/** A duel is no copy. */
const NO_COPY = 0

interface Side {
  info: DouShenPlayerInfo
  player: DouShenPlayer
  layer: string
  blood: number
  /** What is left to be shown, the last first. */
  skills: number[]
}

/** Plays a duel that the server has decided: whoever has won bears one blow more. */
export class DouShenPanel extends QVPanel {
  /** It stays what it is, whatever the model forgets meanwhile. */
  private readonly duel: DouShenDuel | null = gameData.warDatas.douShenInfo.duel
  private readonly sides: readonly [own: Side, other: Side] | null
  private frame = 0
  private isOver = false

  constructor() {
    super('hdDoushenPanel.ExportJson', { mask: 255, hidesWorld: true })
    // Nothing that happens elsewhere is told meanwhile.
    gameData.isShowGetTip = false
    this.own({ dispose: () => (gameData.isShowGetTip = true) })
    this.showPicture('bg', 'outPic/doushenBg.png')
    this.onPress({ jumpBtn: this.finish })
    const { duel } = this
    this.sides = duel && [
      this.makeSide(duel.selfPlayer, 'leftLayer', 200, DirType.rightBottom),
      this.makeSide(duel.otherPlayer, 'rightLayer', 1000, DirType.leftBottom),
    ]
    this.eachFrame(this.tick)
    // The model forgets the own place, which the result names, with each full hour.
    this.follow(facade.dispatcher, EventNames.global_hourUpdate, () =>
      facade.rankMessageSender.sendGetDouShenWarInfo(),
    )
    facade.dispatcher.tell(EventNames.sceneInfo_afkUpdate, false)
    facade.dispatcher.tell(EventNames.trigger_walkStop)
  }

  private makeSide(info: DouShenPlayerInfo, layer: string, x: number, dir: number): Side {
    const player = this.addOwn(new DouShenPlayer(info, dir))
    player.setPosition(x, GROUND)
    player.doWalk()
    this.find(`${layer}/headIcon`, QVSprite).setFrame(`sceneIcon/PlayerHeadIcon2_${info.career}.png`)
    this.setTexts({ [`${layer}/nameLabel`]: info.nick, [`${layer}/levelLabel`]: info.level })
    const skills = [...gameData.allTemplates.skillTemplateList.getSkillListByCareer(info.career)]
    const side = { info, player, layer, blood: info.hp, skills }
    this.showBlood(side)
    return side
  }

  private tick() {
    const { sides } = this
    const frame = ++this.frame
    if (!sides || frame >= END) {
      this.finish()
      return
    }
    const [own, other] = sides
    if (frame === 1) return
    if (frame < MEETING) {
      own.player.x += STEP
      other.player.x -= STEP
    } else if (frame === MEETING) for (const { player } of sides) player.doStand()
    else if (!this.isOver) this.fight(frame, own, other)
  }

  private fight(frame: number, own: Side, other: Side) {
    if (own.blood <= 0 || other.blood <= 0) {
      this.isOver = true
      const [loser, winner] = own.blood <= 0 ? [own, other] : [other, own]
      loser.player.doDead()
      winner.player.doStand()
      return
    }
    const beat = frame % ROUND
    if (beat === Beat.ownBlow) this.hurt(other)
    if (beat === Beat.ownSkill) this.showSkill(own, other)
    if (beat === Beat.otherBlow) this.hurt(own)
    if (beat === Beat.otherSkill) this.showSkill(other, own)
    if (beat === Beat.ownWeapon) own.player.doAttack()
    if (beat === Beat.otherWeapon) other.player.doAttack()
  }

  private hurt(victim: Side) {
    const { hp, isWin } = victim.info
    const damage = Math.ceil(hp / (isWin ? BLOWS.winner : BLOWS.loser)) - Math.ceil(Math.random() * LUCK)
    victim.player.reduceBlood(damage)
    victim.blood -= damage
    this.showBlood(victim)
  }

  private showSkill({ skills, player }: Side, victim: Side) {
    const { skillTemplateList } = gameData.allTemplates
    const skillId = skills.pop()
    if (skillId === undefined) return
    const look = skillTemplateList.getSkill(
      skillTemplateList.getChangeSkillId(skillId, player.look.getShenBin()),
    )
    if (!look) return
    // Some are seen at whom they hit.
    const isAtVictim = isParticleEffect(look.behitEffect)
    const effect = isAtVictim ? look.behitEffect : look.attackEffect
    if (effect <= 0) return
    const at = (node: DouShenPlayer) => ({ x: node.x, y: node.y + BREAST })
    const [from, to] = [at(player), at(victim.player)]
    const start = isAtVictim ? to : from
    if (isParticleEffect(effect)) playParticles(effect, { x: start.x, y: -start.y }, from, to, this)
    else showEffect(this, this, effect, to)
  }

  private showBlood({ layer, blood, info }: Side) {
    const share = info.hp > 0 ? Math.ceil((blood / info.hp) * 100) : 0
    this.find(`${layer}/hpBar`, QVProgressBar).setPercent(Math.min(100, Math.max(0, share)))
  }

  /** Only who has seen the end, or pressed past it, reads the result: not who logs out in the middle. */
  private finish() {
    // Of a second duel that came meanwhile only the result is shown.
    const duel = gameData.warDatas.douShenInfo.duel ?? this.duel
    this.dispose()
    if (!duel) return
    const { selfPlayer, awardExp, awardHonor, itemList } = duel
    facade.dispatcher.tell(EventNames.copy_showComplatePanel, [
      NO_COPY,
      [selfPlayer.isWin, gameData.rankInfo.doushenSelfRank, awardExp, awardHonor, itemList],
    ])
  }
}
