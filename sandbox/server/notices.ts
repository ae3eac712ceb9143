import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { notices } from '../../src/features/social/PlayerNoticeMessageSender'
import type { Codec } from '../../src/net/wire'
import type { Player } from './Player'

type Notices = typeof notices
type FieldsOf<Kind extends keyof Notices> = Notices[Kind] extends { fields: Codec<infer T> } ? T : never

/** Announces something to players, such as `announce(world.activePlayers(), NoticeType.clubCreated, [nick, club])`. */
export function announce<Kind extends keyof Notices>(
  players: Iterable<Player>,
  kind: Kind,
  values: FieldsOf<Kind>,
) {
  const fields = notices[kind].fields as Codec<FieldsOf<Kind>>
  for (const player of players) {
    player.send(ProtocolCodes.NOTICE_MESSAGE, out => {
      out.writeShort(kind)
      fields.write(out, values)
    })
  }
}
