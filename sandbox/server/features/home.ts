import { LevelType } from '../../../src/data/LevelType'
import { HomeJinjieTemplateInfo } from '../../../src/data/templates/HomeJinjieTemplateList'
import {
  alchemyRequest,
  gardenRequest,
  homeRewardReply,
  homeTipReply,
} from '../../../src/features/home/homeMessages'
import { crops, seeds } from '../../content/crops'
import { items } from '../../content/ids'
import { type Club, clubsOf } from '../clubs'
import { friendshipsOf } from '../friends'
import type { ActivePlayer } from '../Player'
import type { Role } from '../Role'
import { rowsOf } from '../rows'
import type { World } from '../World'
import { runAlchemy } from './home/alchemy'
import { gardenOf, hasGarden, limits } from './home/Garden'
import { gardenActions } from './home/gardenActions'
import { prepareBotGardens, prepareNeighbours, startBotVisits } from './home/neighbours'
import {
  sendGardenToNeighbours,
  sendNeighbourGardens,
  sendOwnGarden,
  updateNeighbourhood,
} from './home/updates'

/** A garden for each role from level 60 on, and visits to the gardens of friends. */
export default function addHomes(world: World) {
  world.loginData.addDaily('HOME_INFO', sendOwnGarden)
  world.loginData.addDaily('HOME_PERSON_INFO', sendNeighbourGardens)
  world.answer(gardenRequest, doGardenAction)
  world.answer(alchemyRequest, (player, { templateId, times }) => runAlchemy(player, templateId, times))

  world.botsCreated.listen(() => prepareBotGardens(world))
  world.playerEntered.listen(prepareNeighbours)
  startBotVisits(world)
  world.levelledUp.listen((player, formerLevel) => {
    if (formerLevel >= LevelType.homeLevel || !hasGarden(player.role)) return
    sendOwnGarden(player)
    sendNeighbourGardens(player)
  })
  world.nameOrLevelChanged.listen(role => sendGardenToNeighbours(role))
  world.dayBegan.listen(() => {
    for (const role of world.roles.values()) gardenOf(role).resetDailyCounts()
  })
  friendshipsOf(world).listen(updateNeighbourhood)
  clubsOf(world).memberJoined.listen(updateClubNeighbours)
  clubsOf(world).memberLeft.listen(updateClubNeighbours)
  world.veteransCreated.listen(prepareVeterans)
}

/**
 * The order of the replies matters: first what the player pays and gains, then the garden that he has visited, then his
 * own, and last the result of the action.
 */
function doGardenAction(
  player: ActivePlayer,
  { operation, argument }: { operation: number; argument: number },
) {
  const { role } = player
  const act = gardenActions[operation]
  if (!act || !hasGarden(role)) return
  const { refusal, host, reward, tip } = act(gardenOf(role), player, argument)
  if (refusal) player.tip(refusal)
  if (host) {
    sendGardenToNeighbours(host)
    const hostPlayer = role.world.findPlayer(host.id)
    if (hostPlayer) sendOwnGarden(hostPlayer)
  }
  sendGardenToNeighbours(role)
  sendOwnGarden(player)
  if (reward) player.post(homeRewardReply, reward)
  if (tip) player.post(homeTipReply, { kind: tip })
}

/** Called when a role has joined or left the club. Members can visit each other's gardens. */
function updateClubNeighbours(role: Role, club: Club) {
  for (const { person } of club.members) {
    const member = role.world.roles.get(person.id)
    if (member && member !== role) updateNeighbourhood(role, member)
  }
}

/** The veteran has a ripe crop, an egg that is about to hatch, and half of the materials for better soil. */
function prepareVeterans(veteran: Role, youngerVeteran: Role) {
  const garden = gardenOf(veteran)
  garden.experience = 1000
  garden.strokes = limits.MAX_CARESS_COUNT - 1
  garden.sow(seeds[0].id)
  garden.seedTime -= garden.secondsToRipe
  const [soil] = rowsOf(HomeJinjieTemplateInfo)
  for (const [id, count] of soil.metarialList) garden.store.set(id, count / 2)
  veteran.inventory.add([[items.petFood, 30], ...crops.map(({ yields: [[id]] }) => [id, 29])])
  gardenOf(youngerVeteran).experience = 50
}
