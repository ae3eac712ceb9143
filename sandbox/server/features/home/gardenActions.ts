import { HomeJinjieTemplateInfo } from '../../../../src/data/templates/HomeJinjieTemplateList'
import { GardenAction, HomeReward, HomeTip, HUNT_LEVEL } from '../../../../src/features/home/homeMessages'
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

/** Home experience for each land of a harvest, for a hunt, and for help in another garden. */
const EXPERIENCE = { land: 10, hunt: 20, visit: 2 }

/** The result of an action. `refusal` is the reason for the player, unless he has been told already. */
export interface Outcome {
  refusal?: string
  /** The other role whose garden has changed. */
  host?: Role
  reward?: HomeRewardRecord
  /** One of `HomeTip`. */
  tip?: number
}

type Action = (garden: Garden, player: ActivePlayer, argument: number) => Outcome
type Visit = (garden: Garden, host: Garden, player: ActivePlayer) => Outcome

const DONE: Outcome = {}
/** The player could not pay, and `pay` has told him. */
const NOT_PAID: Outcome = {}
const refuse = (refusal: string): Outcome => ({ refusal })

export function makeReward(awardType: number, gifts: readonly Gift[], addExp = 0) {
  const liandanRewardList = gifts.map(([templateId = 0, count = 0]) =>
    filled(LianDanRewardItemInfo, { templateId, count }),
  )
  return filled(HomeRewardRecord, { awardType, addExp, liandanRewardList })
}

// ---- in the player's own garden

const plant: Action = (garden, player, seedId) => {
  const seed = seeds.find(({ id }) => id === seedId)
  if (!seed || garden.seedId > 0) return refuse('土地上已有作物')
  if (garden.day.plantings >= limits.MAX_FLANT) return refuse('今日播种次数已用完')
  if (!pay(player, { anyDiamonds: seed.price * garden.plotCount })) return NOT_PAID
  garden.sow(seedId)
  garden.day.plantings++
  player.role.world.deedDone.emit(player, 'seed', seedId, 1)
  return DONE
}

const water: Action = garden => {
  if (garden.secondsSinceDry <= 0) return refuse('庄稼现在不缺水')
  garden.water()
  return DONE
}

const ripen: Action = (garden, player) => {
  const { secondsToRipe, kind } = garden
  if (!kind || secondsToRipe === 0) return refuse('庄稼不需要加速')
  const price = Math.ceil(secondsToRipe / kind.accPrice) * garden.plotCount
  if (!pay(player, { anyDiamonds: price })) return NOT_PAID
  garden.seedTime -= secondsToRipe
  return DONE
}

const harvest: Action = (garden, player) => {
  if (garden.secondsSinceRipe < 0) return refuse('庄稼还没有成熟')
  const { yields, plotCount: landCount, store } = garden
  if (!give(player, yields)) return NOT_PAID
  const [[main, count]] = yields
  store.set(main, (store.get(main) ?? 0) + count)
  garden.experience += landCount * EXPERIENCE.land
  garden.clearField()
  return { reward: makeReward(HomeReward.harvest, yields, landCount * EXPERIENCE.land) }
}

/** Improves the soil with crops from the store. If `buys` is 1, diamonds pay for what is missing. */
const improveSoil: Action = (garden, player, buys) => {
  const { soil, store, level } = garden
  const soils = rowsOf(HomeJinjieTemplateInfo)
  const next = soils.find(({ quality }) => quality === soil + 1)
  if (!next || level < next.needHomeLevel) return refuse('仙园等级不够!')
  const materials = soils.find(({ quality }) => quality === soil)!.metarialList
  const price = materials.reduce((sum, [id = 0, count = 0, each = 0]) => {
    return sum + Math.max(0, count - (store.get(id) ?? 0)) * each
  }, 0)
  if (price > 0 && buys !== 1) return refuse('材料不足')
  if (!pay(player, { anyDiamonds: price })) return NOT_PAID
  for (const [id = 0, count = 0] of materials) store.set(id, Math.max(0, (store.get(id) ?? 0) - count))
  garden.soil++
  return DONE
}

// ---- the player's own pet

const stroke: Action = garden => {
  if (garden.isAwake || !garden.canStroke) return refuse('邀请好友帮你抚摸宝宝吧！')
  garden.strokes++
  garden.strokedAt = garden.role.world.clock.seconds
  return DONE
}

const feed: Action = (garden, player, count) => {
  const food = Math.min(count, player.role.inventory.count(items.petFood))
  if (!garden.isAwake || food < 1) return refuse('没有口粮了哦')
  const meals = Math.min(food, garden.petHunger)
  if (meals < 1) return refuse('灵宠已经满级，不用再喂了')
  if (!pay(player, { things: [[items.petFood, meals]] })) return NOT_PAID
  garden.petExperience += meals
  return DONE
}

const startHunt: Action = (garden, player, type) => {
  const { pet, hunt, level, day } = garden
  if (!pet || hunt || level < HUNT_LEVEL) return refuse('灵宠现在不能狩猎')
  if (day.hunts >= limits.MAX_HUNT) return refuse('狩猎次数已用完')
  const [info, preys] = type === 2 ? [pet.ybHuntInfo, pet.ybAwardList] : [pet.freeHuntInfo, pet.freeAwardList]
  const [, seconds = 0, price = 0] = info
  if (!pay(player, { anyDiamonds: price })) return NOT_PAID
  const { clock, random } = player.role.world
  const prey = preys[Math.floor(random() * preys.length)]
  garden.hunt = { type: type === 2 ? 2 : 1, endsAt: clock.seconds + seconds, prey }
  day.hunts++
  return DONE
}

const finishHunt: Action = ({ hunt, pet, role }, player) => {
  const seconds = (hunt?.endsAt ?? 0) - role.world.clock.seconds
  const [step = 0, each = 0] = pet?.timePrice ?? []
  if (!hunt || seconds <= 0 || step === 0) return refuse('灵宠已经归来')
  if (!pay(player, { anyDiamonds: Math.ceil(seconds / step) * each })) return NOT_PAID
  hunt.endsAt -= seconds
  return DONE
}

const collectHunt: Action = (garden, player) => {
  const { hunt, role } = garden
  if (!hunt || hunt.endsAt > role.world.clock.seconds) return refuse('灵宠还没有归来')
  if (!give(player, [hunt.prey])) return NOT_PAID
  garden.hunt = null
  garden.experience += EXPERIENCE.hunt
  return { reward: makeReward(HomeReward.hunt, [hunt.prey], EXPERIENCE.hunt) }
}

// ---- in other gardens

/** An action in the garden of a friend or club member, which earns home experience. */
function visit(act: Visit): Action {
  return (garden, player, userId) => {
    const host = player.role.world.roles.get(userId)
    if (!host || !areNeighbours(player.role, host)) return refuse('只能拜访好友和家族成员的仙园')
    const outcome = act(garden, gardenOf(host), player)
    if (outcome !== DONE) return outcome
    garden.experience += EXPERIENCE.visit
    return { host }
  }
}

const waterFriend = visit(({ day }, host) => {
  if (day.waterings >= limits.MAX_WATER) return refuse('今日帮助好友浇水次数用完')
  if (host.secondsSinceDry <= 0) return refuse('庄稼现在不缺水')
  host.water()
  day.waterings++
  return DONE
})

const strokeFriend = visit(({ day }, host) => {
  if (host.isAwake || day.stroked.size >= petLimits.MAX_HELP_CARESS || day.stroked.has(host.role)) {
    return refuse('今天不能再抚摸它了')
  }
  host.strokes++
  day.stroked.add(host.role)
  return DONE
})

/** A friend's pet has its own food, so the player needs none. */
const feedFriend = visit(({ day }, host) => {
  const isFed = day.fed.has(host.role) || host.day.petMeals >= limits.MAX_OTHER_HELP_FEED
  if (!host.isAwake || isFed || day.fed.size >= petLimits.MAX_HELP_FEED) return refuse('今天不能再喂它了')
  host.petExperience++
  host.day.petMeals++
  day.fed.add(host.role)
  return DONE
})

const robFriend = visit((garden, host, player) => {
  const { day, role } = garden
  const loots = garden.recentThefts()
  if (day.thefts >= limits.MAX_STEAL) return refuse('今日偷菜次数用完')
  if (host.secondsSinceRipe < 0) return refuse('庄稼还没有成熟')
  if (loots.has(host.role)) return refuse('过会儿再来吧')
  if (host.theftsFromCrop >= limits.MAX_CAN_STEAL) return { tip: HomeTip.poor }
  if (!give(player, [host.loot])) return NOT_PAID
  host.rob()
  day.thefts++
  loots.set(host.role, role.world.clock.seconds)
  return DONE
})

export const gardenActions: Readonly<Record<number, Action>> = {
  [GardenAction.plant]: plant,
  [GardenAction.water]: water,
  [GardenAction.ripen]: ripen,
  [GardenAction.harvest]: harvest,
  [GardenAction.waterFriend]: waterFriend,
  [GardenAction.advance]: improveSoil,
  [GardenAction.stealFromFriend]: (garden, player, userId) => {
    const outcome = robFriend(garden, player, userId)
    return outcome.host ? { ...outcome, tip: HomeTip.stolen } : outcome
  },
  [GardenAction.strokeEgg]: stroke,
  [GardenAction.strokeFriendEgg]: strokeFriend,
  [GardenAction.feedPet]: feed,
  [GardenAction.feedFriendPet]: feedFriend,
  [GardenAction.startHunt]: startHunt,
  [GardenAction.collectHunt]: collectHunt,
  [GardenAction.finishHunt]: finishHunt,
}
