import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import type { ByteArray } from '../../src/net/ByteArray'
import type { Playing } from './Player'
import type { Role } from './Role'
import { careerSkills, levelOf } from './rows'
import { updateStrength } from './strength'

/** The player reads how much he knows, and may have risen by it. */
export function gainExperience(player: Playing, amount: number) {
  const { role } = player
  role.self.exp += amount
  player.send(ProtocolCodes.EXP_UPDATE, out => out.writeNumber(role.self.exp))
  if (levelOf(role.self.exp) > role.self.level) rise(player)
}

/** What a player can do and bear, after something about it has changed. */
export function sendStrength(player: Playing) {
  const { role, hero } = player
  const { size } = role.titles
  updateStrength(role)
  if (role.titles.size > size) sendTitles(player)
  player.send(ProtocolCodes.UPDATE_USER_INFO, out => {
    role.self.properties.writeTo(out)
    out.writeInt(role.self.combat)
    out.writeShort(role.self.xianwei)
  })
  hero.showLooks()
  role.world.stronger.tell(player)
}

/** All that he has, with the one that he wears. */
export function sendTitles(player: Playing) {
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

/** Every skill whose first level is open. */
export function sendSkills(player: Playing) {
  player.send(ProtocolCodes.SKILL_INIT, out => writeSkills(player.role, out))
}

function rise(player: Playing) {
  const { role, hero } = player
  const { self, world } = role
  const formerLevel = self.level
  self.level = levelOf(self.exp)
  role.levelUpTime = world.clock.seconds
  updateStrength(role)
  // Who fell with his last foe still has to ask for his life.
  if (!hero.isDead) self.properties.currentHp = self.properties.maxHP
  const write = (out: ByteArray) => {
    out.writeNumber(role.id)
    out.writeShort(self.level)
    out.writeNumber(self.properties.maxHP)
    out.writeNumber(self.properties.currentHp)
    out.writeInt(role.levelUpTime)
  }
  player.send(ProtocolCodes.PLAYER_UPGRADE, write)
  hero.tellOthers(ProtocolCodes.PLAYER_UPGRADE, write)
  sendStrength(player)
  sendSkills(player)
  world.risen.tell(player, formerLevel)
  world.nameOrLevelChanged.tell(role)
}

/** Whatever his level has opened. */
export function learnedSkills({ self }: Role) {
  return careerSkills(self.career)
    .map(({ templateId, needLevel }) => ({
      id: templateId,
      level: needLevel.filter(need => need <= self.level).length,
    }))
    .filter(({ level }) => level > 0)
}

function writeSkills(role: Role, out: ByteArray) {
  const learned = learnedSkills(role)
  out.writeInt(learned.length)
  for (const { id, level } of learned) {
    out.writeInt(id)
    out.writeBoolean(true)
    out.writeNumber(role.skillTimes.get(id) ?? 0)
    out.writeShort(level)
  }
}
