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
import type { ActivePlayer } from '../../Player'
import { perOwner } from '../../perOwner'
import type { Role } from '../../Role'
import { copyBookOf } from './CopyBook'

const PERSONAL_BOSSES_A_DAY = 3

/** Entries and progress in these copies, or in all that the role has entered. */
export function sendCopyProgress(player: ActivePlayer, copyIds?: readonly number[]) {
  const book = copyBookOf(player.role)
  const standings = copyIds?.map(id => book.get(id)) ?? book.list()
  for (const { copyId } of standings) scheduleEntryUpdate(player.role, copyId)
  player.send(ProtocolCodes.COPY_INFO_UPDATE, out => {
    out.writeInt(standings.length)
    for (const standing of standings) {
      out.writeInt(standing.copyId)
      standing.writeTo(out)
    }
  })
}

/** The client counts entries by itself. This corrects it. */
export function sendEntries(player: ActivePlayer, copyId: number) {
  const { role } = player
  const { currentEnterCount: entries, lastRevertTime: revertTime } = copyBookOf(role).get(copyId)
  player.post(copyEntriesReply, { copyId, entries, revertTime })
  scheduleEntryUpdate(role, copyId)
}

const timersOf = perOwner((_role: Role) => new Map<number, () => void>())

/** Tells the player when his next entry comes back. If he is offline by then, his next login schedules it again. */
function scheduleEntryUpdate(role: Role, copyId: number) {
  const { clock } = role.world
  const alarms = timersOf(role)
  alarms.get(copyId)?.()
  const { lastRevertTime } = copyBookOf(role).get(copyId)
  if (lastRevertTime === 0) return
  const tell = () => {
    const present = role.world.findPlayer(role.id)
    if (present) sendEntries(present, copyId)
  }
  alarms.set(copyId, clock.countDown((lastRevertTime - clock.seconds) * 1000, tell))
}

/** Stars on the road of cultivation, and the opened boxes there and in the demon tower. */
export function sendStarsAndBoxes(player: ActivePlayer) {
  const { opened, stars } = copyBookOf(player.role)
  const missions = [...stars].map(([missionId, count]) => ({ missionId, stars: count }))
  const state = (copyId: number) =>
    filled(CopyAwardState, {
      copyId,
      missions: copyId === copies.XIUXIAN_COPYID ? missions : [],
      awardIds: [...(opened.get(copyId) ?? [])],
    })
  player.post(copyAwardsReply, { copies: [copies.XIUXIAN_COPYID, copies.YAOTA_COPYID].map(state) })
}

/** Resets of the sky tower, and from when each general can be fought for free. */
export function sendResets(player: ActivePlayer) {
  const { generalPurchases, generals, skyResets } = copyBookOf(player.role)
  player.post(copyResetsReply, {
    kinds: [
      filled(CopyResets, { type: ResetType.tongtian, left: skyResets }),
      filled(CopyResets, { type: ResetType.shenjiang, left: generalPurchases, bosses: generals }),
    ],
  })
}

/** Three of the six personal bosses; the other three follow the next day. */
export function sendPersonalBosses(player: ActivePlayer) {
  const { role } = player
  const { WORLDBOSSPERSON_IDLIST: ids } = copies
  const start = (role.world.calendar.serverDay % 2) * PERSONAL_BOSSES_A_DAY
  const state = filled(PersonBossState, {
    remainNum: copyBookOf(role).personalPurchases,
    copyIds: ids.slice(start, start + PERSONAL_BOSSES_A_DAY),
  })
  player.send(ProtocolCodes.COPY_PERSONBOSS_INFO, out => state.writeTo(out))
}
