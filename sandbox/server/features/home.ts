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
import type { Playing } from '../Player'
import { rowsOf } from '../rows'
import type { World } from '../World'
import { distil } from './home/alchemy'
import { deeds } from './home/deeds'
import { gardenOf, hasGarden } from './home/Garden'
import { furnish, setScenes, visitPlayers } from './home/neighbours'
import { showGarden, tellHome, tellNeighbourhood, tellNeighbours } from './home/tell'

const CRANE_EXPERIENCE = 1000

/** A garden for each role from level 60 on, and the ways between those of friends. */
export default function addHomes(world: World) {
  world.ownData.addDaily('HOME_INFO', tellHome)
  world.ownData.addDaily('HOME_PERSON_INFO', tellNeighbours)
  world.answer(gardenRequest, work)
  world.answer(alchemyRequest, (player, { templateId, times }) => distil(player, templateId, times))

  world.peopled.follow(() => furnish(world))
  world.entered.follow(setScenes)
  visitPlayers(world)
  world.risen.follow((player, formerLevel) => {
    if (formerLevel >= LevelType.homeLevel || !hasGarden(player.role)) return
    tellHome(player)
    tellNeighbours(player)
  })
  world.nameOrLevelChanged.follow(role => showGarden(role))
  world.day.follow(() => {
    for (const role of world.roles.values()) gardenOf(role).endDay()
  })
  friendshipsOf(world).follow(tellNeighbourhood)
  clubsOf(world).joined.follow((role, club) => {
    for (const { person } of club.members) tellMates(world, role.id, person.id)
  })
  clubsOf(world).left.follow((role, club) => {
    for (const { person } of club.members) tellMates(world, role.id, person.id)
  })

  world.spoilt.follow((crane, listener) => {
    const garden = gardenOf(crane)
    garden.experience = CRANE_EXPERIENCE
    garden.strokes = 19
    garden.sow(seeds[0]!.id)
    garden.seedTime -= garden.secondsToRipe
    const [soil] = rowsOf(HomeJinjieTemplateInfo)
    for (const [id = 0, count = 0] of soil!.metarialList) garden.store.set(id, count / 2)
    crane.inventory.add([[items.petFood, 30], ...crops.map(({ yields: [[id]] }) => [id, 29])])
    gardenOf(listener).experience = 50
  })
}

/** First the price, the gains and the other's garden, then his own, last what it has brought. */
function work(player: Playing, { operation, argument }: { operation: number; argument: number }) {
  const { role } = player
  const deed = deeds[operation]
  if (!deed || !hasGarden(role)) return
  const { refusal, host, reward, tip } = deed(gardenOf(role), player, argument)
  if (refusal) player.tip(refusal)
  if (host) {
    showGarden(host)
    const owner = role.world.findPlayer(host.id)
    if (owner) tellHome(owner)
  }
  showGarden(role)
  tellHome(player)
  if (reward) player.post(homeRewardReply, reward)
  if (tip) player.post(homeTipReply, { kind: tip })
}

function tellMates({ roles }: World, one: number, other: number) {
  const [role, mate] = [roles.get(one), roles.get(other)]
  if (role && mate && role !== mate) tellNeighbourhood(role, mate)
}
