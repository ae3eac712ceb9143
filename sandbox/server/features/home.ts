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
import { clubsOf } from '../clubs'
import { friendshipsOf } from '../friends'
import type { ActivePlayer } from '../Player'
import { rowsOf } from '../rows'
import type { World } from '../World'
import { runAlchemy } from './home/alchemy'
import { gardenOf, hasGarden } from './home/Garden'
import { gardenActions } from './home/gardenActions'
import { prepareBotGardens, prepareNeighbours, visitPlayers } from './home/neighbours'
import { sendGardenToNeighbours, sendHome, sendNeighbourGardens, updateNeighbourhood } from './home/updates'

const CRANE_EXPERIENCE = 1000

/** A garden for each role from level 60 on, and visits to the gardens of friends. */
export default function addHomes(world: World) {
  world.loginData.addDaily('HOME_INFO', sendHome)
  world.loginData.addDaily('HOME_PERSON_INFO', sendNeighbourGardens)
  world.answer(gardenRequest, doGardenAction)
  world.answer(alchemyRequest, (player, { templateId, times }) => runAlchemy(player, templateId, times))

  world.botsCreated.listen(() => prepareBotGardens(world))
  world.entered.listen(prepareNeighbours)
  visitPlayers(world)
  world.levelledUp.listen((player, formerLevel) => {
    if (formerLevel >= LevelType.homeLevel || !hasGarden(player.role)) return
    sendHome(player)
    sendNeighbourGardens(player)
  })
  world.nameOrLevelChanged.listen(role => sendGardenToNeighbours(role))
  world.dayBegan.listen(() => {
    for (const role of world.roles.values()) gardenOf(role).endDay()
  })
  friendshipsOf(world).listen(updateNeighbourhood)
  clubsOf(world).joined.listen((role, club) => {
    for (const { person } of club.members) updateNeighbours(world, role.id, person.id)
  })
  clubsOf(world).left.listen((role, club) => {
    for (const { person } of club.members) updateNeighbours(world, role.id, person.id)
  })

  world.veteransCreated.listen((crane, listener) => {
    const garden = gardenOf(crane)
    garden.experience = CRANE_EXPERIENCE
    garden.strokes = 19
    garden.sow(seeds[0].id)
    garden.seedTime -= garden.secondsToRipe
    const [soil] = rowsOf(HomeJinjieTemplateInfo)
    for (const [id = 0, count = 0] of soil.metarialList) garden.store.set(id, count / 2)
    crane.inventory.add([[items.petFood, 30], ...crops.map(({ yields: [[id]] }) => [id, 29])])
    gardenOf(listener).experience = 50
  })
}

/**
 * The order of the replies matters: first the price and the gains, then the other garden, the player's own, and last
 * the result.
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
    const owner = role.world.findPlayer(host.id)
    if (owner) sendHome(owner)
  }
  sendGardenToNeighbours(role)
  sendHome(player)
  if (reward) player.post(homeRewardReply, reward)
  if (tip) player.post(homeTipReply, { kind: tip })
}

function updateNeighbours({ roles }: World, one: number, other: number) {
  const role = roles.get(one)
  const mate = roles.get(other)
  if (role && mate && role !== mate) updateNeighbourhood(role, mate)
}
