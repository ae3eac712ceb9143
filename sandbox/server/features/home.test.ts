import { beforeEach, expect, test } from 'vitest'
import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { ProtocolCodes as codes } from '../../../src/data/ProtocolCodes'
import {
  alchemyRequest,
  GardenAction,
  gardenRequest,
  HomeRewardSource,
  homeReply,
  homeRewardReply,
  homeTipReply,
  neighbourGoneReply,
  neighboursReply,
  REWARD_CELL_COUNT,
} from '../../../src/features/home/homeMessages'
import { items } from '../../content/ids'
import { Clock } from '../Clock'
import { clubOf } from '../clubs'
import { befriend, friendsOf, unfriend } from '../friends'
import { Guest } from '../Guest'
import { gainExperience } from '../growth'
import { addMoney, countMoney } from '../money'
import { experienceOf } from '../rows'
import { addVeterans } from '../veterans'
import { World } from '../World'
import { enrol, foundClub, leaveClub } from './clubs/membership'
import { type Garden, gardenOf, limits } from './home/Garden'

const { bagType_common, bagType_material } = CommonStaticType

const SEED = 101
const FINE_SEED = 102
const RIPE = 180
const NOON = 1_899_950_400

let clock: Clock
let world: World
let lin: Guest
let yun: Guest
let garden: Garden

const enter = (nick: string, level = 60) => new Guest(world, world.addRole(nick, 301, nick, 1, level))
const pass = (seconds: number) => clock.advance(seconds * 1000)
const countDiamonds = ({ role }: Guest) => countMoney(role, 'anyDiamonds')

/** Returns the garden as the client is told it after the action. */
const act = (guest: Guest, action: keyof typeof GardenAction, argument = 0) => {
  guest.heard.length = 0
  guest.post(gardenRequest, { operation: GardenAction[action], argument })
  return guest.hear(homeReply).at(-1)!
}

beforeEach(() => {
  clock = new Clock(NOON * 1000)
  world = new World(clock)
  ;[lin, yun] = [enter('林'), enter('云')]
  for (const { role } of [lin, yun]) addMoney(role, 'diamonds', 1000)
  garden = gardenOf(lin.role)
  befriend(lin.role, yun.role)
})

test('a player gets a garden at level 60, and only friends can visit it', () => {
  const child = enter('童', 59)
  befriend(lin.role, child.role)
  child.ask(codes.SELF_DATA_REQUEST)
  lin.heard.length = 0
  expect([child.hear(homeReply), child.hear(neighboursReply)]).toEqual([[], []])
  gainExperience(child.player, experienceOf(60) - child.role.self.exp)
  expect(child.heard.map(({ code }) => code).filter(code => code >= 20801 && code < 20810)).toEqual([
    codes.HOME_INFO,
    codes.HOME_PERSON_INFO,
  ])
  expect(lin.hear(neighboursReply).flatMap(({ homes }) => homes.map(({ nick }) => nick))).toEqual(['童'])
  unfriend(lin.role, child.role)
  expect(lin.hear(neighbourGoneReply)).toEqual([{ userId: child.role.id }])
  expect(act(child, 'waterFriend', lin.role.id).helpCount).toBe(0)
})

test('a player who leaves his club can only visit the gardens of his friends', () => {
  const stranger = enter('客')
  const club = foundClub(lin.role, '仙园会')
  for (const { role } of [yun, stranger]) enrol(role, club)
  expect(act(stranger, 'strokeFriendEgg', lin.role.id).caressed).toEqual([lin.role.id])
  lin.heard.length = 0
  for (const { role } of [yun, stranger]) leaveClub(role)
  expect(lin.hear(neighbourGoneReply)).toEqual([{ userId: stranger.role.id }])
  expect(act(yun, 'strokeFriendEgg', lin.role.id).caressed).toEqual([lin.role.id])
})

test('a crop can be watered by a friend, robbed by ten neighbours, and harvested once', () => {
  const sown = act(lin, 'plant', SEED)
  expect(sown).toMatchObject({ seedId: SEED, seedTime: NOON, waterTime: NOON, plantCount: 1, landAmount: 4 })
  expect(act(lin, 'harvest')).toMatchObject({ seedId: SEED })
  expect(act(yun, 'waterFriend', lin.role.id).helpCount).toBe(0)

  pass(61)
  lin.heard.length = 0
  expect(act(yun, 'waterFriend', lin.role.id)).toMatchObject({ helpCount: 1, homeExp: 2 })
  expect(lin.hear(homeReply)[0]).toMatchObject({ seedTime: NOON - 15, waterTime: NOON + 61 })

  pass(RIPE - 61 - 15)
  const thieves = Array.from({ length: 11 }, (_, i) => enter(`贼${i}`))
  const tips = thieves.map(thief => {
    befriend(lin.role, thief.role)
    act(thief, 'stealFromFriend', lin.role.id)
    expect(thief.heard.at(-1)!.code).toBe(codes.HOME_TIP_FLAG)
    return thief.hear(homeTipReply)[0].kind
  })
  expect(tips).toEqual([...Array(10).fill(2), 1])
  expect(thieves.map(({ role }) => role.inventory.count(items.pillEssence))).toEqual([
    ...Array(10).fill(1),
    0,
  ])

  const harvested = act(lin, 'harvest')
  expect(harvested).toMatchObject({ seedId: 0, homeExp: 40, items: [[items.pillEssence, 10]] })
  expect(lin.hear(homeRewardReply)[0]).toMatchObject({
    awardType: 1,
    addExp: 40,
    liandanRewardList: [
      { templateId: items.pillEssence, count: 10 },
      { templateId: items.petFood, count: 4 },
    ],
  })
  act(lin, 'harvest')
  expect([lin.hear(homeRewardReply), lin.role.inventory.count(items.pillEssence)]).toEqual([[], 10])
})

test('ripening a crop costs diamonds for the time that is left, and nothing when it is ripe', () => {
  act(lin, 'plant', FINE_SEED)
  expect(countDiamonds(lin)).toBe(1000 - 3 * 4)
  pass(RIPE - 31)
  act(lin, 'ripen')
  expect(countDiamonds(lin)).toBe(988 - 2 * 4)
  expect(garden.secondsSinceRipe).toBe(0)
  act(lin, 'ripen')
  expect(countDiamonds(lin)).toBe(980)
})

test('with a full bag, harvest, hunt and alchemy neither give nor take anything', () => {
  const { inventory } = lin.role
  act(lin, 'plant', SEED)
  garden.strokes = 20
  garden.experience = 200
  act(lin, 'startHunt', 1)
  garden.hunt!.prey = [items.stoneShards, 1]
  pass(RIPE)
  inventory.add([[items.gemShards, 25]])
  while (inventory.hasRoom(bagType_common)) inventory.add([[items.healingPotion, 999]])
  while (inventory.hasRoom(bagType_material)) inventory.add([[items.strengthStone, 999]])
  expect(act(lin, 'harvest')).toMatchObject({ seedId: SEED, homeExp: 200 })
  expect(act(lin, 'collectHunt')).toMatchObject({ huntType: 1 })
  lin.post(alchemyRequest, { templateId: items.gemShards, times: 2 })
  expect(lin.hear(homeRewardReply)).toEqual([null])
  expect(inventory.count(items.gemShards)).toBe(25)
})

test('a batch of alchemy needs ten pieces of its material', () => {
  lin.role.inventory.add([[items.gemShards, 10]])
  lin.post(alchemyRequest, { templateId: items.gemShards, times: 1 })
  expect(lin.hear(homeRewardReply)).toMatchObject([{ awardType: HomeRewardSource.alchemy }])
  expect(lin.role.inventory.count(items.gemShards)).toBe(0)
})

test('the client can show all results of ninety batches of alchemy', () => {
  lin.role.inventory.add([[items.pillEssence, 900]])
  lin.post(alchemyRequest, { templateId: items.pillEssence, times: 90 })
  const shown = lin.hear(homeRewardReply)[0]!.liandanRewardList.slice(0, REWARD_CELL_COUNT)
  expect(shown.reduce((sum, { count }) => sum + count, 0)).toBe(90)
})

test('an egg hatches with its twentieth stroke, and then the pet eats, grows and hunts', () => {
  garden.strokes = 18
  garden.experience = 200
  expect(act(yun, 'strokeFriendEgg', lin.role.id).caressed).toEqual([lin.role.id])
  expect(act(yun, 'strokeFriendEgg', lin.role.id).helpCaressNum).toBe(1)
  expect(act(lin, 'startHunt', 1).huntType).toBe(0)
  expect(act(lin, 'strokeEgg')).toMatchObject({ caressNum: 20, caressTime: NOON, homePet: 1 })
  lin.role.inventory.add([[items.petFood, 12]])
  expect(act(lin, 'feedPet', 99)).toMatchObject({ feedNum: 12, homePet: 2 })
  expect(act(yun, 'feedFriendPet', lin.role.id).fed).toEqual([lin.role.id])
  expect([garden.petExperience, lin.role.inventory.count(items.petFood)]).toEqual([13, 0])
  // The pet eats only what it needs to be fully grown.
  lin.role.inventory.add([[items.petFood, 900]])
  for (let i = 0; i < 2; i++) expect(act(lin, 'feedPet', 999)).toMatchObject({ feedNum: 810, homePet: 10 })
  expect(lin.role.inventory.count(items.petFood)).toBe(900 - 797)

  expect(act(lin, 'startHunt', 2)).toMatchObject({ huntType: 2, huntTime: NOON + 120, huntCount: 1 })
  pass(59)
  act(lin, 'finishHunt')
  expect(countDiamonds(lin)).toBe(1000 - 20 - 3)
  expect(act(lin, 'collectHunt').huntType).toBe(0)
  expect(lin.hear(homeRewardReply)[0]!.liandanRewardList).toHaveLength(1)
  act(lin, 'collectHunt')
  expect(lin.hear(homeRewardReply)).toEqual([])
})

test('the player can stroke his egg anew at the server’s opening hour, other limits end at midnight', () => {
  world.openTime = NOON - 3 * 86400
  garden.strokes = 5
  act(lin, 'strokeEgg')
  act(lin, 'plant', SEED)
  act(yun, 'strokeFriendEgg', lin.role.id)
  yun.heard.length = 0
  world.calendar.skipTo(NOON + 13 * 3600)
  expect(yun.hear(homeReply).at(-1)).toMatchObject({ helpCaressNum: 0, caressed: [] })
  expect(lin.hear(homeReply).at(-1)).toMatchObject({ plantCount: 0, caressNum: 7 })
  expect(act(lin, 'strokeEgg').caressNum).toBe(7)
  world.calendar.skipTo(NOON + 86400)
  expect(act(lin, 'strokeEgg').caressNum).toBe(8)
})

test('after their last levels a garden and its pet gain no more experience', () => {
  Object.assign(garden, { experience: 22_490, strokes: 20, petExperience: 810 })
  act(lin, 'plant', SEED)
  pass(RIPE)
  expect(act(lin, 'harvest')).toMatchObject({ homeLevel: 15, homeExp: 22_500 })
  expect(lin.hear(homeRewardReply)).toMatchObject([{ addExp: 10 }])
  act(yun, 'feedFriendPet', lin.role.id)
  expect(lin.hear(homeReply).at(-1)).toMatchObject({ homePet: 10, feedNum: 810, ohterHelpFeedCount: 1 })
})

test('improving the soil costs materials from the store, and diamonds for missing ones', () => {
  garden.experience = 900
  garden.store.set(items.pillEssence, 25).set(items.stoneShards, 5)
  expect(act(lin, 'advance', 0).landQuality).toBe(1)
  expect(act(lin, 'advance', 1)).toMatchObject({
    landQuality: 2,
    items: [
      [items.pillEssence, 5],
      [items.stoneShards, 0],
      [items.gemShards, 0],
    ],
  })
  expect(countDiamonds(lin)).toBe(1000 - 2 * (15 + 20))
})

test('bots water, rob and feed in a friend’s garden when there is something to do', () => {
  const { role } = world.bots.find(each => each.role.self.level >= 60)!
  befriend(lin.role, role)
  garden.strokes = 20
  act(lin, 'plant', SEED)
  pass(119)
  expect([garden.waterTime, garden.petExperience]).toEqual([NOON, 1])
  pass(12)
  expect(garden.waterTime).toBeGreaterThan(NOON + 120)
  pass(RIPE + 60)
  expect(garden.theftsFromCrop).toBe(1)
})

test('with six befriended bots, an egg hatches on the fourth day by its owner’s stroke', () => {
  const friends = world.bots.filter(({ role }) => role.self.level >= 60).slice(0, 6)
  for (const { role } of friends) befriend(lin.role, role)
  const strokes = [1, 2, 3, 4].map(() => {
    const before = act(lin, 'strokeEgg').caressNum
    pass(100)
    const after = garden.strokes
    world.calendar.skipTo(world.clock.seconds + 86400)
    return [before, after]
  })
  expect(strokes).toEqual([
    [1, 7],
    [8, 14],
    [15, 19],
    [20, 20],
  ])
})

test('bots steal a ripe crop only once its owner has been online for a minute', () => {
  const { role } = world.bots.find(each => each.role.self.level >= 60)!
  befriend(lin.role, role)
  act(lin, 'plant', SEED)
  lin.leave()
  pass(RIPE + 3600)
  new Guest(world, lin.role)
  pass(59)
  expect(garden.theftsFromCrop).toBe(0)
  pass(12)
  expect(garden.theftsFromCrop).toBe(1)
})

test('the test role 云中鹤 finds something to do in each friend’s garden at every login', () => {
  const { veteran } = addVeterans(world)
  const friends = [...friendsOf(veteran)].map(gardenOf)
  for (let visit = 0; visit < 2; visit++) {
    const guest = new Guest(world, veteran)
    expect(
      friends.map(({ secondsSinceDry: drySince, secondsSinceRipe: ripeSince, theftsFromCrop: thefts }) => [
        drySince > 0,
        ripeSince >= 0,
        thefts,
      ]),
    ).toEqual([
      [true, false, 0],
      [false, true, 0],
      [false, true, 9],
    ])
    expect(new Set(friends.map(({ isPetHatched }) => isPetHatched)).size).toBe(2)
    guest.leave()
    pass(1000)
  }
  expect(gardenOf(veteran)).toMatchObject({ level: 4, strokes: 19 })
})

test('a player finds something to do in the gardens of his club at login', () => {
  const mate = world.bots.find(({ role }) => role.self.level >= 60 && clubOf(role))!.role
  enrol(lin.role, clubOf(mate)!)
  // The crop has been ripe for long, and no more can be stolen.
  pass(5000)
  gardenOf(mate).theftsFromCrop = limits.MAX_CAN_STEAL
  new Guest(world, lin.role)
  expect(act(lin, 'waterFriend', mate.id).helpCount).toBe(1)
  expect(gardenOf(mate).theftsFromCrop).toBe(0)
})

test('requests that make no sense for a garden change nothing', () => {
  const before = JSON.stringify(garden.describe())
  for (const action of Object.keys(GardenAction) as (keyof typeof GardenAction)[]) {
    for (const argument of [-1, 0, 77, lin.role.id]) {
      if (action !== 'strokeEgg') expect(JSON.stringify(act(lin, action, argument)), action).toBe(before)
    }
  }
  for (const times of [-3, 0, 3000]) lin.post(alchemyRequest, { templateId: items.gemShards, times })
  expect([lin.hear(homeRewardReply), countDiamonds(lin)]).toEqual([[null, null, null], 1000])
})
