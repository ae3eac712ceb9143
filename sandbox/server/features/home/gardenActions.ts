import { HomeJinjieTemplateInfo } from '../../../../src/data/templates/HomeJinjieTemplateList'
import {
  GardenAction,
  HomeRewardSource,
  MIN_GARDEN_LEVEL_TO_HUNT,
  StealTip,
} from '../../../../src/features/home/homeMessages'
import { HomeRewardRecord, LianDanRewardItemInfo } from '../../../../src/features/home/homeRecords'
import { filled } from '../../../../src/net/wire'
import { seeds } from '../../../content/crops'
import { items } from '../../../content/ids'
import { give, pay } from '../../goods'
import type { Gift } from '../../Inventory'
import type { ActivePlayer } from '../../Player'
import type { Role } from '../../Role'
import { rowsOf } from '../../rows'
import { type Garden, gardenOf, limits, petLimits } from './Garden'
import { areNeighbours } from './updates'

/** Home experience for each plot of a harvest, for a hunt, and for help in another garden. */
const EXPERIENCE = { plot: 10, hunt: 20, visit: 2 }
const HuntType = { free: 1, paid: 2 }

interface Outcome {
  isDone: boolean
  /** Why the action failed, as the player reads it. Left out if `pay` or `give` has already told him. */
  refusal?: string
  /** The other role whose garden has changed. */
  host?: Role
  reward?: HomeRewardRecord
  /** One of `StealTip`. */
  tip?: number
}

/** The argument is described at `GardenAction`. */
type Action = (garden: Garden, player: ActivePlayer, argument: number) => Outcome

const DONE: Outcome = { isDone: true }
/** The player could not pay, or has no room in his bag. */
const FAILED: Outcome = { isDone: false }
const refuse = (refusal: string): Outcome => ({ isDone: false, refusal })

export function makeReward(awardType: number, gifts: readonly Gift[], addExp = 0) {
  const liandanRewardList = gifts.map(([templateId, count]) =>
    filled(LianDanRewardItemInfo, { templateId, count }),
  )
  return filled(HomeRewardRecord, { awardType, addExp, liandanRewardList })
}

// ---- in the player's own garden

const plant: Action = (garden, player, seedId) => {
  const seed = seeds.find(({ id }) => id === seedId)
  if (!seed || garden.seedId > 0) return refuse('土地上已有作物')
  if (garden.today.plantings >= limits.MAX_FLANT) return refuse('今日播种次数已用完')
  if (!pay(player, { anyDiamonds: seed.price * garden.plotCount })) return FAILED
  garden.sow(seedId)
  garden.today.plantings++
  player.role.world.actionDone.emit(player, 'seed', seedId, 1)
  return DONE
}

const waterCrop: Action = garden => {
  if (garden.secondsSinceDry <= 0) return refuse('作物现在不缺水')
  garden.water()
  return DONE
}

const ripen: Action = (garden, player) => {
  const { secondsToRipe, seedType } = garden
  if (!seedType || secondsToRipe === 0) return refuse('作物不需要加速')
  const price = Math.ceil(secondsToRipe / seedType.accPrice) * garden.plotCount
  if (!pay(player, { anyDiamonds: price })) return FAILED
  garden.seedTime -= secondsToRipe
  return DONE
}

const harvest: Action = (garden, player) => {
  if (garden.secondsSinceRipe < 0) return refuse('作物还没有成熟')
  const { yields, plotCount, store } = garden
  if (!give(player, yields)) return FAILED
  const [[mainCropId, count]] = yields
  store.set(mainCropId, (store.get(mainCropId) ?? 0) + count)
  const experience = garden.grow(plotCount * EXPERIENCE.plot)
  garden.clearField()
  return { isDone: true, reward: makeReward(HomeRewardSource.harvest, yields, experience) }
}

/** Improves the soil with crops from the store. If `buysMissing` is 1, diamonds pay for what is missing. */
const improveSoil: Action = (garden, player, buysMissing) => {
  const { soil, store, level } = garden
  const soils = rowsOf(HomeJinjieTemplateInfo)
  const next = soils.find(({ quality }) => quality === soil + 1)
  if (!next || level < next.needHomeLevel) return refuse('仙园等级不够!')
  const materials = soils.find(({ quality }) => quality === soil)!.metarialList
  const priceOfMissing = materials.reduce((sum, [id, needed, diamondsPerPiece]) => {
    const missing = Math.max(0, needed - (store.get(id) ?? 0))
    return sum + missing * diamondsPerPiece
  }, 0)
  if (priceOfMissing > 0 && buysMissing !== 1) return refuse('材料不足')
  if (!pay(player, { anyDiamonds: priceOfMissing })) return FAILED
  for (const [id, needed] of materials) store.set(id, Math.max(0, (store.get(id) ?? 0) - needed))
  garden.soil++
  return DONE
}

// ---- the player's own pet

const strokeEgg: Action = garden => {
  if (garden.isPetHatched || !garden.canStroke) return refuse('邀请好友帮你抚摸宝宝吧！')
  garden.strokes++
  garden.strokedAt = garden.role.world.clock.seconds
  return DONE
}

const feedPet: Action = (garden, player, count) => {
  const food = Math.min(count, player.role.inventory.count(items.petFood))
  if (!garden.isPetHatched || food < 1) return refuse('没有口粮了哦')
  const meals = Math.min(food, garden.petHunger)
  if (meals < 1) return refuse('灵宠已经满级，不用再喂了')
  if (!pay(player, { things: [[items.petFood, meals]] })) return FAILED
  garden.feedPet(meals)
  return DONE
}

const startHunt: Action = (garden, player, type) => {
  const { pet, hunt, level, today } = garden
  if (!pet || hunt || level < MIN_GARDEN_LEVEL_TO_HUNT) return refuse('灵宠现在不能狩猎')
  if (today.hunts >= limits.MAX_HUNT) return refuse('狩猎次数已用完')
  const isPaid = type === HuntType.paid
  const [, seconds, price = 0] = isPaid ? pet.ybHuntInfo : pet.freeHuntInfo
  const preys = isPaid ? pet.ybAwardList : pet.freeAwardList
  if (!pay(player, { anyDiamonds: price })) return FAILED
  const { clock, random } = player.role.world
  garden.hunt = {
    type: isPaid ? HuntType.paid : HuntType.free,
    endsAt: clock.seconds + seconds,
    prey: preys[Math.floor(random() * preys.length)],
  }
  today.hunts++
  return DONE
}

/** The player pays diamonds to end his pet's hunt at once. */
const finishHunt: Action = ({ hunt, pet, role }, player) => {
  const secondsLeft = (hunt?.endsAt ?? 0) - role.world.clock.seconds
  if (!hunt || !pet || secondsLeft <= 0) return refuse('灵宠已经归来')
  const [secondsPerStep, pricePerStep] = pet.timePrice
  if (!pay(player, { anyDiamonds: Math.ceil(secondsLeft / secondsPerStep) * pricePerStep })) return FAILED
  hunt.endsAt -= secondsLeft
  return DONE
}

const collectHunt: Action = (garden, player) => {
  const { hunt, role } = garden
  if (!hunt || hunt.endsAt > role.world.clock.seconds) return refuse('灵宠还没有归来')
  if (!give(player, [hunt.prey])) return FAILED
  garden.hunt = null
  const experience = garden.grow(EXPERIENCE.hunt)
  return { isDone: true, reward: makeReward(HomeRewardSource.hunt, [hunt.prey], experience) }
}

// ---- in other gardens

/** Turns `act` into an action for the garden of a friend or club member, which earns home experience. */
function visit(act: (garden: Garden, host: Garden, player: ActivePlayer) => Outcome): Action {
  return (garden, player, userId) => {
    const host = player.role.world.roles.get(userId)
    if (!host || !areNeighbours(player.role, host)) return refuse('只能拜访好友和家族成员的仙园')
    const outcome = act(garden, gardenOf(host), player)
    if (!outcome.isDone) return outcome
    garden.grow(EXPERIENCE.visit)
    return { ...outcome, host }
  }
}

const waterFriend = visit(({ today }, host) => {
  if (today.waterings >= limits.MAX_WATER) return refuse('今日帮助好友浇水次数用完')
  if (host.secondsSinceDry <= 0) return refuse('作物现在不缺水')
  host.water()
  today.waterings++
  return DONE
})

const strokeFriendEgg = visit(({ today }, host) => {
  if (host.isPetHatched || today.stroked.size >= petLimits.MAX_HELP_CARESS || today.stroked.has(host.role)) {
    return refuse('今天不能再抚摸它了')
  }
  host.strokes++
  today.stroked.add(host.role)
  return DONE
})

/** Feeding a friend's pet costs no food. */
const feedFriend = visit(({ today }, host) => {
  const isFed = today.fed.has(host.role) || host.today.petMeals >= limits.MAX_OTHER_HELP_FEED
  if (!host.isPetHatched || isFed || today.fed.size >= petLimits.MAX_HELP_FEED)
    return refuse('今天不能再喂它了')
  host.feedPet(1)
  host.today.petMeals++
  today.fed.add(host.role)
  return DONE
})

const robFriend = visit((garden, host, player) => {
  const { today } = garden
  if (today.thefts >= limits.MAX_STEAL) return refuse('今日偷菜次数用完')
  if (host.secondsSinceRipe < 0) return refuse('作物还没有成熟')
  if (garden.hasRecentlyRobbed(host.role)) return refuse('过会儿再来吧')
  if (host.theftsFromCrop >= limits.MAX_CAN_STEAL) return { isDone: false, tip: StealTip.poor }
  if (!give(player, [host.loot])) return FAILED
  host.loseLoot()
  garden.noteTheftFrom(host.role)
  today.thefts++
  return { isDone: true, tip: StealTip.stolen }
})

export const gardenActions: Readonly<Record<number, Action>> = {
  [GardenAction.plant]: plant,
  [GardenAction.water]: waterCrop,
  [GardenAction.ripen]: ripen,
  [GardenAction.harvest]: harvest,
  [GardenAction.waterFriend]: waterFriend,
  [GardenAction.advance]: improveSoil,
  [GardenAction.stealFromFriend]: robFriend,
  [GardenAction.strokeEgg]: strokeEgg,
  [GardenAction.strokeFriendEgg]: strokeFriendEgg,
  [GardenAction.feedPet]: feedPet,
  [GardenAction.feedFriendPet]: feedFriend,
  [GardenAction.startHunt]: startHunt,
  [GardenAction.collectHunt]: collectHunt,
  [GardenAction.finishHunt]: finishHunt,
}
