import { joinLines } from '../../src/core/keepInLine'
import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { WordFilters } from '../../src/data/WordFilters'
import { ByteArray } from '../../src/net/ByteArray'
import { filled, lstr, packed } from '../../src/net/wire'
import { PlayerNameRecord } from '../../src/scene/messages/sceneRecords'
import { wordFilters } from '../content/texts/wordFilters'
import { signsOf } from './bonds'
import type { World } from './World'
import type { Hero } from './world/Hero'

const LONGEST_NICK = 15
/** With these anybody could be called like somebody else. */
const UNSEEN = /[\p{C}\p{DI}]/u

/** The client's own rules, for those who have changed theirs. */
const filters = new WordFilters()
filters.initData(packWords())

/** One line without a forbidden word, all of it seen. Blanks at its ends are gone by then: phones add them. */
export function isPlainName(name: string) {
  return joinLines(name) === name && !UNSEEN.test(name) && filters.checkName(name)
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

function packWords() {
  const words = new ByteArray()
  words.initFromBytes(
    packed(out => {
      out.writeInt(0)
      for (const list of wordFilters) lstr.write(out, list)
    }),
  )
  return words
}
