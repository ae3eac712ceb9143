import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { TimedEvent } from '../../../src/data/TimedEvent'
import { AwardType } from '../../../src/data/templates/AwardTemplateList'
import { BountyState } from '../../../src/features/copy/BossItemList'
import { refreshBountyRequest } from '../../../src/features/copy/copyMessages'
import { BOUNTY_PRICE } from '../../../src/features/copy/copyRules'
import { enterBountyRequest, TeamKind } from '../../../src/features/copy/teamMessages'
import { XuanshangItemInfo } from '../../../src/features/copy/XuanshangItemInfo'
import { filled } from '../../../src/net/wire'
import { copies } from '../../content/copies'
import { pay } from '../goods'
import type { ActivePlayer } from '../Player'
import { perOwner } from '../perOwner'
import type { Role } from '../Role'
import { findLostInstance, findRecord } from '../RunRecord'
import type { World } from '../World'
import type { Hero } from '../world/Hero'
import { refuseEntry } from '../world/travel'
import { findBossAward, listBossesWithAward } from './copies/awards'
import { BossTrial } from './copies/BossTrial'
import { copyBookOf, findCopy } from './copies/CopyBook'
import { admitHeroes } from './copies/enter'
import { findRefusalIgnoringEntries } from './copies/mayEnter'
import { teamsOf } from './copies/Teams'

const { TGXS_COPYID } = copies

const BOUNTY_POSITIONS = [1, 2, 3]
const MAX_BOUNTY_STARS = 5
const FREE_REFRESHES_A_DAY = 3
/** Strength of a boss, compared with the players. */
const BOSS_STRENGTH_WITHOUT_STARS = 0.5
const BOSS_STRENGTH_PER_STAR = 0.04

/** The `stage` in the result, by which the client tells the bounty's owner from his helpers. */
const ResultStage = { owner: 1, helper: 2 }

/** The three bounties that a role is offered. Positions count from 1. */
class Bounties {
  freeRefreshes = FREE_REFRESHES_A_DAY
  readonly bosses: XuanshangItemInfo[]

  constructor(private readonly world: World) {
    this.bosses = BOUNTY_POSITIONS.map(position => this.drawBounty(position))
  }

  beginDay() {
    this.freeRefreshes = FREE_REFRESHES_A_DAY
    for (const position of BOUNTY_POSITIONS) this.refresh(position)
  }

  refresh(position: number) {
    const { bossId } = this.bosses[position - 1]
    this.bosses[position - 1] = this.drawBounty(position, bossId)
  }

  /** Draws a bounty for a random boss other than the former one. */
  private drawBounty(position: number, formerId?: number) {
    const allIds = listBossesWithAward(AwardType.bounty)
    const otherIds = allIds.filter(id => id !== formerId)
    const bossId = otherIds[Math.floor(this.world.random() * otherIds.length)]
    // The table lists the bosses by the value of their awards. More stars make a boss stronger.
    const star = Math.min(MAX_BOUNTY_STARS, allIds.indexOf(bossId))
    return filled(XuanshangItemInfo, { position, bossId, star })
  }
}

const bountiesOf = perOwner((role: Role) => new Bounties(role.world))

/** Bounties: each player has three a day, and may bring two helpers. */
export default function addBounties(world: World) {
  world.loginData.addDaily('XUANSHANG_INFO', sendBounties)
  world.dayBegan.listen(() => {
    for (const role of world.roles.values()) bountiesOf(role).beginDay()
  })
  world.answer(refreshBountyRequest, (player, { position }) => {
    refreshBounty(player, position)
    sendBounties(player)
  })
  world.answer(enterBountyRequest, (player, { position, isTeam }) =>
    enterHunt(player, position, { isTeam: isTeam === 1 }),
  )
  world.playerArrived.listen((player, zone) => {
    const canReturn = bountiesOf(player.role).bosses.some(bounty => findOpenHunt(player.role, bounty))
    if (zone.copyId === 0 && canReturn) player.notify('队友仍在讨伐你的悬赏，再次挑战即可归队')
  })
}

function refreshBounty(player: ActivePlayer, position: number) {
  const { role } = player
  const bounties = bountiesOf(role)
  const bounty = bounties.bosses[position - 1]
  if (!role.world.calendar.findOpenEvent(TimedEvent.bounties)) return player.tip('活动已结束')
  if (!bounty) return
  if (findOpenHunt(role, bounty)) return player.tip('该悬赏正在进行')
  if (bounty.isKill) return
  if (bounties.freeRefreshes > 0) bounties.freeRefreshes--
  else if (!pay(player, { anyDiamonds: BOUNTY_PRICE })) return
  bounties.refresh(position)
}

function enterHunt(player: ActivePlayer, position: number, { isTeam }: { isTeam: boolean }) {
  const { hero, role } = player
  const refusal = findRefusalIgnoringEntries(role, TGXS_COPYID, 0)
  if (refusal) return refuseEntry(player, refusal)
  const bounty = bountiesOf(role).bosses[position - 1]
  if (!bounty || bounty.isKill) return refuseEntry(player, '悬赏已完成')
  const openHunt = findOpenHunt(role, bounty)
  if (openHunt) return returnToHunt(openHunt, hero, position, { isTeam })
  const heroes = isTeam ? teamsOf(role.world).takeIntoCopy(hero, TeamKind.bounty, position) : [hero]
  if (heroes.length === 0) return refuseEntry(player, '队伍已经解散')
  admitHeroes(new BountyHunt(role, bounty, heroes), heroes)
}

/**
 * The owner returns after a lost connection, together with the helpers of his team who also lost theirs in this hunt.
 */
function returnToHunt(hunt: BountyHunt, owner: Hero, position: number, { isTeam }: { isTeam: boolean }) {
  const canReturn = ({ role }: Hero) => findLostInstance(role, TGXS_COPYID) === hunt
  const team = isTeam
    ? teamsOf(owner.role.world).takeIntoCopy(owner, TeamKind.bounty, position, canReturn)
    : []
  admitHeroes(hunt, team.length > 0 ? team : [owner])
}

/**
 * The hunt for this bounty to which its owner can return after a lost connection. His helpers may still be fighting.
 */
function findOpenHunt(role: Role, bounty: XuanshangItemInfo) {
  const instance = findLostInstance(role, TGXS_COPYID)
  return instance instanceof BountyHunt && instance.bounty === bounty ? instance : undefined
}

/** The fight for a bounty. If its owner loses his connection, his helpers fight on and win for him, too. */
class BountyHunt extends BossTrial {
  constructor(
    private readonly owner: Role,
    readonly bounty: XuanshangItemInfo,
    heroes: readonly Hero[],
  ) {
    super(heroes, TGXS_COPYID, findCopy(TGXS_COPYID).missions[0]!, {
      bossId: bounty.bossId,
      factor: BOSS_STRENGTH_WITHOUT_STARS + BOSS_STRENGTH_PER_STAR * bounty.star,
      awardsOf: () => findBossAward(AwardType.bounty, bounty.bossId),
      stageOf: ({ role }) => (role === owner ? ResultStage.owner : ResultStage.helper),
      onWon({ role }) {
        if (role === owner) bounty.isKill = true
        else copyBookOf(role).addEntry(TGXS_COPYID)
        const player = role.world.findPlayer(role.id)
        if (player) sendBounties(player)
      },
    })
  }

  protected override get winners() {
    const { participants, owner, challengers } = this
    const isOwner = ({ role }: Hero) => role === owner
    const hasLostConnection = findRecord(owner, TGXS_COPYID)?.instance === this && !participants.some(isOwner)
    return hasLostConnection ? [...participants, ...challengers.filter(isOwner)] : participants
  }
}

function sendBounties(player: ActivePlayer) {
  const { bosses, freeRefreshes } = bountiesOf(player.role)
  const assists = copyBookOf(player.role).countLeft(TGXS_COPYID)
  const state = filled(BountyState, { freeRefreshes, assists, bosses })
  player.send(ProtocolCodes.XUANSHANG_INFO, out => state.writeTo(out))
}
