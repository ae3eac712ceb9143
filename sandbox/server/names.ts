import { joinLines } from '../../src/core/playerText'
import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { WordFilters } from '../../src/data/WordFilters'
import { ByteArray } from '../../src/net/ByteArray'
import { filled, longStr, packed } from '../../src/net/wire'
import { PlayerNameRecord } from '../../src/scene/messages/sceneRecords'
import { wordFilters } from '../content/texts/wordFilters'
import { bondIconsOf } from './bonds'
import type { World } from './World'
import type { Hero } from './world/Hero'

const MAX_NICK_LENGTH = 15
/** Invisible letters would allow two names that look alike. */
const INVISIBLE = /[\p{C}\p{DI}]/u

/** The client checks names with the same filter, but a player may have changed his client. */
const filters = new WordFilters()
filters.initData(packWords())

/**
 * Whether the name is a single line without forbidden words or invisible letters. Blanks at its ends, which phones add,
 * must be removed before.
 */
export function isPlainName(name: string) {
  return joinLines(name) === name && !INVISIBLE.test(name) && filters.checkName(name)
}

/** The reason why the name cannot be used, if there is one. */
export function findNickRefusal({ roles }: World, nick: string) {
  if (nick === '' || nick.length > MAX_NICK_LENGTH) return '角色名称长度不正确'
  if (!isPlainName(nick)) return '名称含有非法字符'
  if ([...roles.values()].some(({ self }) => self.nick === nick)) return '该名称已被使用'
}

/** Broadcasts a character's name and bond icons after a change. */
export function broadcastName(hero: Hero) {
  const record = filled(PlayerNameRecord, {
    userId: hero.id,
    nick: hero.role.self.nick,
    ...bondIconsOf(hero.role),
  })
  hero.broadcast(ProtocolCodes.PLAYER_NAME_CHANGE, out => record.writeTo(out))
}

/** The word lists in the format of the client's file. */
function packWords() {
  const words = new ByteArray()
  words.initFromBytes(
    packed(out => {
      const unusedField = 0
      out.writeInt(unusedField)
      for (const list of wordFilters) longStr.write(out, list)
    }),
  )
  return words
}
