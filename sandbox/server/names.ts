import { joinLines } from '../../src/core/keepInLine'
import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { filled } from '../../src/net/wire'
import { PlayerNameRecord } from '../../src/scene/messages/sceneRecords'
import { signsOf } from './bonds'
import type { World } from './World'
import type { Hero } from './world/Hero'

const LONGEST_NICK = 15
/** With these anybody could be called like somebody else. */
const UNSEEN = /[\p{C}\p{DI}]/u

/** One line, and all of it can be seen. Blanks at its ends are gone by then: phones add them. */
export function isPlainName(name: string) {
  return joinLines(name) === name && !UNSEEN.test(name)
}

/** Why nobody may take this name, if so. */
export function refuseNick({ roles }: World, nick: string) {
  if (nick === '' || nick.length > LONGEST_NICK) return '角色名称长度不正确'
  if (!isPlainName(nick)) return '名称含有非法字符'
  if ([...roles.values()].some(({ self }) => self.nick === nick)) return '该名称已被使用'
}

/** After a change of his name or his bonds: all who see him read them over his head, and he himself does. */
export function tellName(hero: Hero) {
  const record = filled(PlayerNameRecord, {
    userId: hero.id,
    nick: hero.role.self.nick,
    ...signsOf(hero.role),
  })
  hero.tell(ProtocolCodes.PLAYER_NAME_CHANGE, out => record.writeTo(out))
}
