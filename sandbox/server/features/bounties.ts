import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { TimedEvent } from '../../../src/data/TimedEvent'
import { BountyState } from '../../../src/features/copy/BossItemList'
import { refreshBountyRequest } from '../../../src/features/copy/copyMessages'
import { BOUNTY_PRICE } from '../../../src/features/copy/copyRules'
import { enterBountyRequest, TeamKind } from '../../../src/features/copy/teamMessages'
import { XuanshangItemInfo } from '../../../src/features/copy/XuanshangItemInfo'
import { filled } from '../../../src/net/wire'
import { copies } from '../../content/copies'
import { pay } from '../goods'
import { keep } from '../keep'
import type { Playing } from '../Player'
import type { Role } from '../Role'
import { findLostPlace, findRecord } from '../RunRecord'
import type { World } from '../World'
import type { Hero } from '../world/Hero'
import { refuseCopy } from '../world/travel'
import { AwardType, findAward, listBosses } from './copies/awards'
import { BossTrial } from './copies/BossTrial'
import { bookOf, findCopy } from './copies/CopyBook'
import { lead } from './copies/enter'
import { findHindrance } from './copies/mayEnter'
import { teamsOf } from './copies/Teams'

const { TGXS_COPYID } = copies

const POSITIONS = [1, 2, 3]
const MOST_STARS = 5
const FREE_REFRESHES = 3
/** With no star and with each one more. */
const EASIEST = 0.5
const STAR_STRENGTH = 0.04

const OWNER = 1
const HELPER = 2

/** The bosses on whom the palace has set a bounty for somebody. */
class Bounties {
  free = FREE_REFRESHES
  readonly bosses: XuanshangItemInfo[]

  constructor(private readonly world: World) {
    this.bosses = POSITIONS.map(position => this.choose(position))
  }

  beginDay() {
    this.free = FREE_REFRESHES
    for (const position of POSITIONS) this.refresh(position)
  }

  refresh(position: number) {
    this.bosses[position - 1] = this.choose(position)
  }

  private choose(position: number) {
    const { chance } = this.world
    const all = listBosses(AwardType.bounty)
    const known = this.bosses?.[position - 1]?.bossId
    const others = all.filter(id => id !== known)
    const bossId = others[Math.floor(chance() * others.length)]!
    // Whose head is worth more has more stars, and fights as much harder.
    const star = Math.min(MOST_STARS, all.indexOf(bossId))
    return filled(XuanshangItemInfo, { position, bossId, star })
  }
}

const bountiesOf = keep((role: Role) => new Bounties(role.world))

/** Bounties: each player has three, and may bring two who help him. */
export default function addBounties(world: World) {
  world.ownData.addDaily('XUANSHANG_INFO', tellBounties)
  world.day.follow(() => {
    for (const role of world.roles.values()) bountiesOf(role).beginDay()
  })
  world.answer(refreshBountyRequest, (player, { position }) => {
    const bounties = bountiesOf(player.role)
    const bounty = bounties.bosses[position - 1]
    if (!world.calendar.findOpen(TimedEvent.bounties)) player.tip('活动已结束')
    else if (bounty && findHunt(player.role, bounty)) player.tip('该悬赏正在进行')
    else if (bounty && !bounty.isKill) {
      if (bounties.free > 0) bounties.free--
      else if (!pay(player, { anyDiamonds: BOUNTY_PRICE })) return tellBounties(player)
      bounties.refresh(position)
    }
    tellBounties(player)
  })
  world.answer(enterBountyRequest, (player, { position, isTeam }) => enter(player, position, isTeam === 1))
}

function enter(player: Playing, position: number, isTeam: boolean) {
  const { hero, role } = player
  const refusal = findHindrance(role, TGXS_COPYID, 0)
  if (refusal) return refuseCopy(player, refusal)
  const bounty = bountiesOf(role).bosses[position - 1]
  if (!bounty || bounty.isKill) return refuseCopy(player, '悬赏已完成')
  const known = findHunt(role, bounty)
  if (known) return lead(known, [hero])
  const heroes = isTeam ? teamsOf(role.world).take(hero, TeamKind.bounty, position) : [hero]
  if (heroes.length === 0) return refuseCopy(player, '队伍已经解散')
  lead(new BountyHunt(role, bounty, heroes), heroes)
}

/** In which he is, or his helpers still are when his line broke. */
function findHunt(role: Role, bounty: XuanshangItemInfo) {
  const place = findLostPlace(role, TGXS_COPYID)
  return place instanceof BountyHunt && place.bounty === bounty ? place : undefined
}

/** When the owner's line breaks, his helpers fight on, and win for him, too. */
class BountyHunt extends BossTrial {
  constructor(
    private readonly owner: Role,
    readonly bounty: XuanshangItemInfo,
    heroes: readonly Hero[],
  ) {
    super(heroes, TGXS_COPYID, findCopy(TGXS_COPYID).missions[0]!, {
      bossId: bounty.bossId,
      factor: EASIEST + STAR_STRENGTH * bounty.star,
      awardsOf: () => findAward(AwardType.bounty, bounty.bossId),
      stageOf: ({ role }) => (role === owner ? OWNER : HELPER),
      won({ role }) {
        if (role === owner) bounty.isKill = true
        else bookOf(role).addEntry(TGXS_COPYID)
        const player = role.world.findPlayer(role.id)
        if (player) tellBounties(player)
      },
    })
  }

  protected override get winners() {
    const { company, owner, rivals } = this
    const isAway =
      findRecord(owner, TGXS_COPYID)?.place === this && !company.some(({ role }) => role === owner)
    return isAway ? [...company, ...rivals.filter(({ role }) => role === owner)] : company
  }
}

function tellBounties(player: Playing) {
  const { bosses, free } = bountiesOf(player.role)
  const assists = bookOf(player.role).countLeft(TGXS_COPYID)
  const state = filled(BountyState, { freeRefreshes: free, assists, bosses })
  player.send(ProtocolCodes.XUANSHANG_INFO, out => state.writeTo(out))
}
