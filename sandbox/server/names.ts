import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { filled } from '../../src/net/wire'
import { PlayerNameRecord } from '../../src/scene/messages/sceneRecords'
import { signsOf } from './bonds'
import type { Hero } from './world/Hero'

/** After a change of his name or his bonds: all who see him read them over his head, and he himself does. */
export function tellName(hero: Hero) {
  const record = filled(PlayerNameRecord, {
    userId: hero.id,
    nick: hero.role.self.nick,
    ...signsOf(hero.role),
  })
  hero.tell(ProtocolCodes.PLAYER_NAME_CHANGE, out => record.writeTo(out))
}
