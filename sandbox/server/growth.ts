import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import type { ByteArray } from '../../src/net/ByteArray'
import type { ActivePlayer } from './Player'
import type { Role } from './Role'
import { careerSkills, levelOf, skillLevelAt } from './rows'
import { updateStrength } from './strength'

/** Adds experience, and raises the level if it is enough. */
export function gainExperience(player: ActivePlayer, amount: number) {
  const { role } = player
  role.self.exp += amount
  player.send(ProtocolCodes.EXP_UPDATE, out => out.writeNumber(role.self.exp))
  if (levelOf(role.self.exp) > role.self.level) levelUp(player)
}

/** Recalculates a player's properties, and sends them to him. The players who see him get his new look and HP. */
export function updateAndSendStrength(player: ActivePlayer) {
  const { role, hero } = player
  updateStrengthAndTitles(player)
  player.send(ProtocolCodes.UPDATE_USER_INFO, out => {
    role.self.properties.writeTo(out)
    out.writeInt(role.self.combat)
    out.writeShort(role.self.xianwei)
  })
  hero.broadcastLooks()
  hero.broadcastHp()
  role.world.strengthChanged.emit(player)
}

/** Recalculates a player's properties. A higher immortal rank adds a title, which is sent. */
function updateStrengthAndTitles(player: ActivePlayer) {
  const { role } = player
  const formerTitleCount = role.titles.size
  updateStrength(role)
  if (role.titles.size > formerTitleCount) sendTitles(player)
}

/** Sends all titles, and which of them is shown. */
export function sendTitles(player: ActivePlayer) {
  const { titles, titleId } = player.role
  player.send(ProtocolCodes.TITLE_LIST_UPDATE, out => {
    out.writeInt(titles.size)
    for (const [id, endTime] of titles) {
      out.writeInt(id)
      out.writeBoolean(id === titleId)
      out.writeInt(endTime)
    }
  })
}

/** Sends the skills that the role has learned. */
export function sendSkills(player: ActivePlayer) {
  player.send(ProtocolCodes.SKILL_INIT, out => writeSkills(player.role, out))
}

function levelUp(player: ActivePlayer) {
  const { role, hero } = player
  const { self, world } = role
  const formerLevel = self.level
  self.level = levelOf(self.exp)
  role.levelUpTime = world.clock.seconds
  // Raises the maximum HP, which the message about the new level contains.
  updateStrengthAndTitles(player)
  // A hero who died together with his last enemy stays dead until he revives.
  if (!hero.isDead) self.properties.currentHp = self.properties.maxHP
  const writeLevel = (out: ByteArray) => {
    out.writeNumber(role.id)
    out.writeShort(self.level)
    out.writeNumber(self.properties.maxHP)
    out.writeNumber(self.properties.currentHp)
    out.writeInt(role.levelUpTime)
  }
  // The player's own client is told even if it is loading a map.
  player.send(ProtocolCodes.PLAYER_UPGRADE, writeLevel)
  hero.broadcastToOthers(ProtocolCodes.PLAYER_UPGRADE, writeLevel)
  updateAndSendStrength(player)
  sendSkills(player)
  world.levelledUp.emit(player, formerLevel)
  world.nameOrLevelChanged.emit(role)
}

/** The skills that the role's level has unlocked, each with its own level. */
export function learnedSkills({ self }: Role) {
  return careerSkills(self.career)
    .map(skill => ({ id: skill.templateId, level: skillLevelAt(skill, self.level) }))
    .filter(({ level }) => level > 0)
}

function writeSkills(role: Role, out: ByteArray) {
  const learned = learnedSkills(role)
  out.writeInt(learned.length)
  for (const { id, level } of learned) {
    out.writeInt(id)
    // Whether the skill is learned. Always true, since no other skills are sent.
    out.writeBoolean(true)
    out.writeNumber(role.skillTimes.get(id) ?? 0)
    out.writeShort(level)
  }
}
