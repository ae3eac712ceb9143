import { ProtocolCodes } from '../../../../src/data/ProtocolCodes'
import { ResetType } from '../../../../src/data/templates/CopyTemplateList'
import { PersonBossState } from '../../../../src/features/copy/BossItemList'
import { CopyResets } from '../../../../src/features/copy/CopyResets'
import { CopyAwardState } from '../../../../src/features/copy/CopyRunInfo'
import {
  copyAwardsReply,
  copyEntriesReply,
  copyResetsReply,
} from '../../../../src/features/copy/copyMessages'
import { filled } from '../../../../src/net/wire'
import { copies } from '../../../content/copies'
import { keep } from '../../keep'
import type { Playing } from '../../Player'
import type { Role } from '../../Role'
import { bookOf } from './CopyBook'

const PERSONAL_BOSSES_A_DAY = 3

/** How often he was in copies and how far he came; without ids, in all that he knows. */
export function tellStandings(player: Playing, copyIds?: readonly number[]) {
  const book = bookOf(player.role)
  const standings = copyIds?.map(id => book.get(id)) ?? book.list()
  for (const { copyId } of standings) awaitReturn(player.role, copyId)
  player.send(ProtocolCodes.COPY_INFO_UPDATE, out => {
    out.writeInt(standings.length)
    for (const standing of standings) {
      out.writeInt(standing.copyId)
      standing.writeTo(out)
    }
  })
}

/** The client counts entries by itself: this is the true number. */
export function tellEntries(player: Playing, copyId: number) {
  const { role } = player
  const { currentEnterCount: entries, lastRevertTime: revertTime } = bookOf(role).get(copyId)
  player.post(copyEntriesReply, { copyId, entries, revertTime })
  awaitReturn(role, copyId)
}

const alarmsOf = keep((_role: Role) => new Map<number, () => void>())

/** He is told when the next entry is back. Who is away then waits for the others from his login on. */
function awaitReturn(role: Role, copyId: number) {
  const { clock } = role.world
  const alarms = alarmsOf(role)
  alarms.get(copyId)?.()
  const { lastRevertTime } = bookOf(role).get(copyId)
  if (lastRevertTime === 0) return
  const tell = () => {
    const present = role.world.findPlayer(role.id)
    if (present) tellEntries(present, copyId)
  }
  alarms.set(copyId, clock.countDown((lastRevertTime - clock.seconds) * 1000, tell))
}

/** The stars of the road, and the boxes that were opened there and in the demon tower. */
export function tellAwards(player: Playing) {
  const { opened, stars } = bookOf(player.role)
  const missions = [...stars].map(([missionId, count]) => ({ missionId, stars: count }))
  const state = (copyId: number) =>
    filled(CopyAwardState, {
      copyId,
      missions: copyId === copies.XIUXIAN_COPYID ? missions : [],
      awardIds: [...(opened.get(copyId) ?? [])],
    })
  player.post(copyAwardsReply, { copies: [copies.XIUXIAN_COPYID, copies.YAOTA_COPYID].map(state) })
}

/** The sky tower's resets, and the generals with the hour from which each is free. */
export function tellResets(player: Playing) {
  const { generalPurchases, generals, skyResets } = bookOf(player.role)
  player.post(copyResetsReply, {
    kinds: [
      filled(CopyResets, { type: ResetType.tongtian, left: skyResets }),
      filled(CopyResets, { type: ResetType.shenjiang, left: generalPurchases, bosses: generals }),
    ],
  })
}

/** Three of the six copies, the others the next day. */
export function tellPersonal(player: Playing) {
  const { role } = player
  const { WORLDBOSSPERSON_IDLIST: ids } = copies
  const start = (role.world.calendar.openDay % 2) * PERSONAL_BOSSES_A_DAY
  const state = filled(PersonBossState, {
    remainNum: bookOf(role).personalPurchases,
    copyIds: ids.slice(start, start + PERSONAL_BOSSES_A_DAY),
  })
  player.send(ProtocolCodes.COPY_PERSONBOSS_INFO, out => state.writeTo(out))
}
