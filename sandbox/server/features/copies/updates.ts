import { ProtocolCodes } from '../../../../src/data/ProtocolCodes'
import { ResettableCopy } from '../../../../src/data/templates/CopyTemplateList'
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

/** Sends a player's entries and progress in these copies, or in all that he has entered. */
export function sendCopyProgress(player: ActivePlayer, copyIds?: readonly number[]) {
  const book = copyBookOf(player.role)
  const progress = copyIds?.map(id => book.get(id)) ?? book.list()
  for (const { copyId } of progress) scheduleEntryUpdate(player.role, copyId)
  player.send(ProtocolCodes.COPY_INFO_UPDATE, out => {
    out.writeInt(progress.length)
    for (const item of progress) {
      out.writeInt(item.copyId)
      item.writeTo(out)
    }
  })
}

/** Sends how many entries the player has used. The client counts them, too, but may be wrong. */
export function sendEntries(player: ActivePlayer, copyId: number) {
  const { role } = player
  const { currentEnterCount: entries, lastRevertTime: revertTime } = copyBookOf(role).get(copyId)
  player.post(copyEntriesReply, { copyId, entries, revertTime })
  scheduleEntryUpdate(role, copyId)
}

/** The functions that cancel the timers of `scheduleEntryUpdate`, by copy id. */
const timerCancelsOf = perOwner((_role: Role) => new Map<number, () => void>())

/**
 * Sends an update when the player's next entry comes back. If he is offline by then, his next login schedules it again.
 */
function scheduleEntryUpdate(role: Role, copyId: number) {
  const { clock } = role.world
  const timerCancels = timerCancelsOf(role)
  timerCancels.get(copyId)?.()
  const { lastRevertTime } = copyBookOf(role).get(copyId)
  if (lastRevertTime === 0) return
  const cancel = clock.countDown((lastRevertTime - clock.seconds) * 1000, () => {
    const player = role.world.findPlayer(role.id)
    if (player) sendEntries(player, copyId)
  })
  timerCancels.set(copyId, cancel)
}

/** Sends the stars in the cultivation copy, and the opened boxes there and in the demon tower. */
export function sendStarsAndBoxes(player: ActivePlayer) {
  const { openedBoxes: opened, stars } = copyBookOf(player.role)
  const { XIUXIAN_COPYID: road, YAOTA_COPYID: demonTower } = copies
  const missions = [...stars].map(([missionId, count]) => ({ missionId, stars: count }))
  const listOpened = (copyId: number) => [...(opened.get(copyId) ?? [])]
  player.post(copyAwardsReply, {
    copies: [
      filled(CopyAwardState, { copyId: road, missions, awardIds: listOpened(road) }),
      filled(CopyAwardState, { copyId: demonTower, awardIds: listOpened(demonTower) }),
    ],
  })
}

/** Sends the resets of the sky tower that are left, and when each general can be fought for free. */
export function sendResets(player: ActivePlayer) {
  const { divineGeneralPurchasesLeft, generals, skyTowerResetsLeft } = copyBookOf(player.role)
  player.post(copyResetsReply, {
    kinds: [
      filled(CopyResets, { type: ResettableCopy.skyTower, left: skyTowerResetsLeft }),
      filled(CopyResets, {
        type: ResettableCopy.divineGenerals,
        left: divineGeneralPurchasesLeft,
        bosses: generals,
      }),
    ],
  })
}

/** Sends which three of the six personal bosses can be fought today. They take turns with the other three. */
export function sendPersonalBosses(player: ActivePlayer) {
  const { role } = player
  const { WORLDBOSSPERSON_IDLIST: ids } = copies
  const start = (role.world.calendar.serverDay % 2) * PERSONAL_BOSSES_A_DAY
  const state = filled(PersonBossState, {
    remainNum: copyBookOf(role).personalBossPurchasesLeft,
    copyIds: ids.slice(start, start + PERSONAL_BOSSES_A_DAY),
  })
  player.send(ProtocolCodes.COPY_PERSONBOSS_INFO, out => state.writeTo(out))
}
