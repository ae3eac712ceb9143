import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { filled } from '../../../src/net/wire'
import { CityKingRecord } from '../../../src/scene/messages/sceneRecords'
import { items, maps, titleId } from '../../content/ids'
import { bondIconsOf } from '../bonds'
import { give } from '../goods'
import type { Gift } from '../Inventory'
import type { ActivePlayer } from '../Player'
import { perOwner } from '../perOwner'
import type { Role } from '../Role'
import type { World } from '../World'
import { withoutMount } from '../withoutMount'

/** The gift for bowing before the king. */
const WORSHIP_GIFT: readonly Gift[] = [[items.copper, 10_000]]

/** How often a role has bowed today. */
const worshipOf = perOwner((_role: Role) => ({ count: 0 }))

/** The title on the statue, whatever title the king himself wears. */
const STATUE_TITLE = titleId('kingOfWar')

/** A statue of the strongest player stands in the city. Once a day each player can bow before it. */
export default function addCityKing(world: World) {
  addStatue(world)
  world.loginData.addDaily('CITYKING_MOBAI', sendWorshipCount)
  world.dayBegan.listen(() => {
    for (const role of world.roles.values()) worshipOf(role).count = 0
  })
  world.answerCode(ProtocolCodes.CITYKING_MOBAI, player => {
    const worship = worshipOf(player.role)
    if (worship.count === 0 && give(player, WORSHIP_GIFT)) worship.count++
    sendWorshipCount(player)
  })
}

function addStatue(world: World) {
  let shownKing: Role | undefined
  const sendKing = (players: readonly ActivePlayer[]) => {
    shownKing = findCityKing(world)
    for (const player of players) {
      if (player.hero.zone?.map.mapId !== maps.city.id) continue
      player.send(ProtocolCodes.CITYKING_INFO, out => describeCityKing(world).writeTo(out))
    }
  }
  const replaceKing = () => {
    if (findCityKing(world) !== shownKing) sendKing(world.activePlayers())
  }
  world.playerArrived.listen(player => sendKing([player]))
  world.strengthChanged.listen(replaceKing)
  world.nameOrLevelChanged.listen(role => {
    if (role === shownKing) sendKing(world.activePlayers())
  })
  // A deleted role is still in the world while its features clean up.
  world.roleDeleted.listen(() => world.clock.after(0, replaceKing))
}

/** The role with the highest combat power, online or not. */
export function findCityKing({ roles }: World) {
  return [...roles.values()].reduce((king, role) => (role.self.combat > king.self.combat ? role : king))
}

export function describeCityKing(world: World) {
  const king = findCityKing(world)
  const { serverId, nick, career, vipLevel, level, xianwei, combat, styles, clubName } = king.self
  const { marryType, oathType } = bondIconsOf(king)
  return filled(CityKingRecord, {
    userId: king.id,
    titleId: STATUE_TITLE,
    serverId,
    nick,
    career,
    vipLevel,
    level,
    xianwei,
    combat,
    styles: withoutMount(styles),
    clubName,
    marryType,
    oathType,
  })
}

function sendWorshipCount(player: ActivePlayer) {
  player.send(ProtocolCodes.CITYKING_MOBAI, out => out.writeByte(worshipOf(player.role).count))
}
