import { beforeAll, expect, test } from 'vitest'
import { facade, gameData } from '../../../src/core/roots'
import type { AllTemplates } from '../../../src/data/AllTemplates'
import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { TriggerEventType } from '../../../src/data/TriggerEventType'
import { TriggerInfo } from '../../../src/data/TriggerInfo'
import { AdvanceTypeTemplate } from '../../../src/data/templates/AdvanceTemplateList'
import { FigureTemplateInfo } from '../../../src/data/templates/FigureTemplateList'
import { RankAwardType } from '../../../src/data/templates/RankAwardTemplateList'
import { ShopTemplateInfo } from '../../../src/data/templates/ShopTemplateList'
import { TaskAwardInfo } from '../../../src/data/templates/TaskTemplateList'
import { fillTable } from '../../../tests/support/fillTable'
import { makeRoots } from '../../../tests/support/roots'
import { brokenFiles } from '../../found'
import { rowsOf } from '../../server/rows'
import { items, maps, titleId, titlePictures } from '../ids'
import type { Tables } from '../rows'
import { descriptions } from '../texts/descriptions'
import { mergeTables, tables } from './tables'
import { PERSON_SIZE } from './world/figures'

let templates: AllTemplates

const idOf = (row: object) => ('id' in row ? row.id : 'templateId' in row ? row.templateId : undefined)

beforeAll(() => {
  templates = makeRoots().gameData.allTemplates
  for (const [member, rows] of Object.entries(tables))
    fillTable(templates[member as keyof AllTemplates], rows)
})

/** The fields of rows that contain lists of items with their counts. */
const ITEM_LISTS = [
  'awardList',
  'typeAwardList',
  'exAwardList',
  'showAwardList',
  'award',
  'awards',
  'firstAwards',
  'needItems',
  'items',
  'materialIds',
  'productIds',
  'materialList',
  'productList',
  'showItemList',
  'itemList',
  'metarialList',
  'freeAwardList',
  'ybAwardList',
  'common_award',
]
/** Rows whose lists of items have another format: gems list only item ids, seeds have texts. */
const OTHER_LISTS = ['SeedTemplateQualityInfo', 'BaoShiTemplateInfo']

interface Found {
  items: Set<number>
  triggers: TriggerInfo[]
  /** The ids of figures, or of effects that are shown instead of a figure. */
  figureIds: number[]
  texts: string[]
}

function collect(value: unknown, found: Found, key = '') {
  if (value instanceof TriggerInfo) found.triggers.push(value)
  else if (typeof value === 'string') found.texts.push(value)
  else if (value instanceof TaskAwardInfo) found.items.add(value.templateId)
  else if (Array.isArray(value) || value instanceof Map) {
    const entries: unknown[] = [...value.values()]
    const isItem = ITEM_LISTS.includes(key) && typeof entries[0] === 'number'
    if (isItem) found.items.add(Number(entries[0]))
    else for (const entry of entries) collect(entry, found, key)
  } else if (typeof value === 'object' && value !== null && !OTHER_LISTS.includes(value.constructor.name)) {
    if ('figureId' in value) found.figureIds.push(Number(value.figureId))
    if (value instanceof ShopTemplateInfo) found.items.add(value.templateId)
    for (const [name, field] of Object.entries(value)) if (name !== 'target') collect(field, found, name)
  }
}

const found: Found = { items: new Set(), triggers: [], figureIds: [], texts: [] }
collect(Object.values(tables), found)

test('all table files can be loaded, and no table contains the same id twice', () => {
  expect(brokenFiles).toEqual([])
  const ids = Object.entries(tables).flatMap(([name, rows]) =>
    // Rings and tokens may have the same ids.
    name === 'marryOathTemplateList' ? [] : rows.map(row => `${name} ${idOf(row)}`),
  )
  const twice = ids.filter((id, i) => !id.endsWith('undefined') && ids.indexOf(id) !== i)
  expect(twice).toEqual([])
})

test('a table that the client does not know throws an error with its name', () => {
  expect(() => mergeTables([{ itemTemplateList: [], newTemplateList: [] } as Tables])).toThrow(
    'newTemplateList',
  )
})

test('no text in a table contains "undefined" or "NaN"', () => {
  expect(found.texts.length).toBeGreaterThan(50)
  expect(found.texts.filter(text => /undefined|NaN/.test(text))).toEqual([])
})

test('every item in a reward, a price or a shop exists', () => {
  expect(found.items.size).toBeGreaterThan(50)
  expect([...found.items].filter(id => !templates.itemTemplateList.getItem(id))).toEqual([])
})

test('every item, map and title that has a name in the code has a row', () => {
  const { itemTemplateList, mapTemplateList, titleTemplateList } = templates
  const titles = Object.keys(titlePictures) as (keyof typeof titlePictures)[]
  const rowsByName = [
    ...Object.entries(items).map(([name, id]) => [name, itemTemplateList.getItem(id)]),
    ...Object.entries(maps).map(([name, { id }]) => [name, mapTemplateList.getMap(id)]),
    ...titles.map(title => [title, titleTemplateList.getTitle(titleId(title))]),
  ]
  expect(rowsByName.flatMap(([name, row]) => (row ? [] : [name]))).toEqual([])
})

test('items, companion stages and outfits have different names, and each kind of item has its own icon', () => {
  const things = [...templates.itemTemplateList.list.values()]
  const stages = tables.advanceTemplateList
    .filter(row => row instanceof AdvanceTypeTemplate)
    .flatMap(type => type.stages)
  // Without the outfits of the second career, which may have the same names as those of the first.
  const skins = [...templates.fashionTemplateList.list.values()].filter(({ carrer }) => carrer !== 2)
  expect(Math.min(things.length, stages.length, skins.length)).toBeGreaterThan(10)
  const names = [...things, ...stages, ...skins].map(({ name }) => name)
  expect(names.filter((name, i) => names.indexOf(name) !== i)).toEqual([])

  // The name without its first two characters, which only tell the tier: 青竹剑, 玄玉剑.
  const kindOf = ({ name }: { name: string }) => name.slice(2)
  const shown = new Map(things.map(thing => [thing.iconPath, kindOf(thing)]))
  const alike = things.filter(thing => shown.get(thing.iconPath) !== kindOf(thing))
  expect(alike.map(({ name }) => name)).toEqual([])
})

test('every trigger refers to an NPC, monster, map, copy or task that exists', () => {
  const targets: Record<number, (id: number) => unknown> = {
    [TriggerEventType.walkToNpc]: id => templates.npcTemplateList.getNpc(id),
    [TriggerEventType.walkToMonster]: id => templates.monsterTemplateList.getMonster(id),
    [TriggerEventType.walkToCollect]: id => templates.collectTemplateList.getCollect(id),
    [TriggerEventType.walkToPoint]: id => templates.mapTemplateList.getMap(id),
    [TriggerEventType.enterCopy]: id => templates.copyTemplateList.getCopy(id),
    [TriggerEventType.taskAccept]: id => templates.taskTemplateList.getTask(id),
    [TriggerEventType.newlyGuideClick]: id => templates.newlyGuideTemplateList.getTemplate(id),
  }
  expect(found.triggers.length).toBeGreaterThan(50)
  const lost = found.triggers.filter(({ action, params }) => targets[action] && !targets[action](params[0]))
  expect(lost).toEqual([])
})

test('every figure and every effect to which a row refers exists', () => {
  const { figureTemplateList: figures, effectTemplateList: effects } = templates
  expect(found.figureIds.length).toBeGreaterThan(50)
  const isFigureOrEffect = (id: number) => id === 0 || figures.getFigure(id) || effects.getEffect(id)
  expect(found.figureIds.filter(id => !isFigureOrEffect(id))).toEqual([])

  const { collectTemplateList, homePetTemplateList, seedTemplateList, skillTemplateList } = templates
  const isParticle = (id: number) => id >= 9000 && id <= 10000
  const effectIds = [
    ...[...collectTemplateList.list.values()].map(({ picPath }) => Number(picPath)),
    ...[...seedTemplateList.seedListById.values()].flatMap(({ style }) => style.map(([, id]) => id)),
    ...[...homePetTemplateList.petList.values()].map(({ effectId }) => effectId),
    ...[...skillTemplateList.skillList.values()].flatMap(skill => [skill.attackEffect, skill.behitEffect]),
  ]
  expect(effectIds.filter(id => id > 0 && !isParticle(id) && !effects.getEffect(id))).toEqual([])
})

const pictureOf = (particles: number) =>
  templates.effectTemplateList.getEffect(gameData.particleInfoList.list.get(particles)!.effectId)!

test.each([
  ['frost ring', 9044],
  ['thunder stream', 9032],
])('the particles of the %s play once and do not stay in the air', (_, id) => {
  expect(pictureOf(id).isEndless()).toBe(false)
})

test.each([9013, 9042, 9031])(
  'the particles of the pillar effect %i rise from the ground at the target',
  id => {
    // The client shows the effect at the height of the target's chest, with the picture stretched to twice its height.
    const chestAboveFeet = 50
    const groundBelowMiddle = 2 * 72
    expect(Math.abs(chestAboveFeet + pictureOf(id).yoffset - groundBelowMiddle)).toBeLessThan(20)
  },
)

test('enlarged figures have their name above the head and their feet on the ground', () => {
  const figures = rowsOf(FigureTemplateInfo)
  const wrong = figures.filter(({ _path, _scale, _pheight, _offsetY }) => {
    const plain = figures.find(other => other._path === _path && other._scale === 1)!
    const isGrown = (size: number, from: number) => Math.abs(size - from * _scale) < 1
    return !isGrown(_pheight, plain._pheight) || !isGrown(_offsetY, plain._offsetY)
  })
  expect(wrong.map(({ id }) => id)).toEqual([])
})

test('every boss is taller than players and larger than ordinary monsters with its picture', () => {
  const monsters = [...templates.monsterTemplateList.list.values()].map(({ name, isBoss, figureId }) => ({
    name,
    isBoss,
    ...templates.figureTemplateList.getFigure(figureId)!,
  }))
  const ordinaryMonsters = monsters.filter(({ isBoss }) => !isBoss)
  const isSmall = (boss: (typeof monsters)[number]) =>
    boss._pheight <= PERSON_SIZE.height ||
    ordinaryMonsters.some(({ _path, _pheight }) => _path === boss._path && _pheight >= boss._pheight)
  expect(monsters.filter(monster => monster.isBoss && isSmall(monster)).map(({ name }) => name)).toEqual([])
})

test('personal bosses are no ordinary monsters', () => {
  const { copyTemplateList, monsterTemplateList } = templates
  const bossIds = copyTemplateList.WORLDBOSSPERSON_IDLIST.map(
    id => copyTemplateList.getCopy(id)!.missions[0]!.bossId,
  )
  expect(bossIds.filter(id => !monsterTemplateList.getMonster(id)!.isBoss)).toEqual([])
})

test('every outfit and god weapon that a character wears has a figure', () => {
  const { figureTemplateList: figures, fashionTemplateList: fashions } = templates
  const {
    style_fashion_cloth: CLOTH,
    style_fashion_horse: MOUNT,
    style_fashion_wing: WING,
  } = CommonStaticType
  const worn = [...gameData.furnaceInfo.GOD_WEAPON_TYPE, CLOTH, MOUNT, WING].flatMap(
    type => fashions.getList(type)!,
  )
  expect(worn.filter(({ figureId }) => !figures.getFigure(figureId)).map(({ name }) => name)).toEqual([])
})

test('every copy asks players to confirm that they leave, and no such question is unused', () => {
  facade.descriptTable.getDescript = String
  const { copyTemplateList: copies } = templates
  const asked = new Set([...copies.copyList.keys()].map(id => copies.getExitDes(id)))
  const written = [...descriptions.keys()].filter(key => key.startsWith('copy_exit_'))
  // The client uses a text for a single copy only if the rules in `CopyTemplateList` set `ownExitText`.
  expect([...asked].sort()).toEqual(written.sort())
})

test('players who leave a battle against other players are told what they lose', () => {
  const { copyTemplateList: copies } = templates
  const battles = [...copies.copyList.keys()].filter(id => copies.canPvp(id))
  expect(battles.length).toBeGreaterThan(4)
  const warns = (id: number) => /无法获得奖励|战败/.test(descriptions.get(`copy_exit_${id}`)!)
  expect(battles.filter(id => !warns(id))).toEqual([])
})

test('players who leave a copy are told that they lose the attempt', () => {
  facade.descriptTable.getDescript = id => descriptions.get(String(id))!
  const { copyTemplateList: copies } = templates
  const [personalBoss] = copies.WORLDBOSSPERSON_IDLIST
  expect(copies.getExitDes(personalBoss!)).toContain('次数不会返还')
})

test('the material copy drops everything that the stars of the companions cost', () => {
  const { copyTemplateList: copies } = templates
  const drops = new Set(
    copies.getCopy(copies.CAILIAO_COPYID)!.missions.flatMap(({ awards }) => awards[0]!.map(([id]) => id)),
  )
  const costs = rowsOf(AdvanceTypeTemplate)
    .flatMap(({ stages }) => stages)
    .flatMap(({ stars }) => stars)
    .flatMap(({ needItems }) => needItems.map(([id]) => id!))
  expect(costs.length).toBeGreaterThan(100)
  expect(costs.filter(id => !drops.has(id))).toEqual([])
})

test('every companion looks different by its fourth stage', () => {
  const unchanged = rowsOf(AdvanceTypeTemplate).flatMap(({ stages }) =>
    stages.filter(({ figureId }, i) => figureId === stages[i + 3]?.figureId),
  )
  expect(unchanged.map(({ name }) => name)).toEqual([])
})

test.each([
  ['mount', CommonStaticType.style_Horse, CommonStaticType.style_fashion_horse],
  ['pet', CommonStaticType.style_Pet, CommonStaticType.style_fashion_pet],
  ['wings', CommonStaticType.style_Wind, CommonStaticType.style_fashion_wing],
])('no outfit for the %s looks like what newcomers already have', (_, companion, outfitType) => {
  const [firstStage] = rowsOf(AdvanceTypeTemplate).find(({ type }) => type === companion)!.stages
  const outfits = templates.fashionTemplateList.getList(outfitType)!
  expect(outfits.length).toBeGreaterThan(1)
  expect(outfits.filter(({ figureId }) => figureId === firstStage!.figureId)).toEqual([])
})

test('a copy that the tip of an item names drops the item', () => {
  const copies = [...templates.copyTemplateList.copyList.values()]
  const isDropped = (itemId: number, copyName: string) =>
    copies.some(
      ({ name, missions }) =>
        name === copyName && missions.some(({ awards }) => awards[0]?.some(([id]) => id === itemId)),
    )
  const claims = [...templates.itemTemplateList.list.keys()].flatMap(id =>
    [...(descriptions.get(`item${id}`) ?? '').matchAll(/“(.+?)”副本/g)].map(
      ([, copyName]) => [id, copyName!] as const,
    ),
  )
  expect(claims.length).toBeGreaterThan(10)
  expect(claims.filter(([id, copyName]) => !isDropped(id, copyName))).toEqual([])
})

test('the damage for a reward box is a multiple of 10,000, so the client can show it', () => {
  const types = [RankAwardType.clubTrial, RankAwardType.treasureHunt]
  const boxes = types.flatMap(type => templates.rankAwardTemplateList.getTypeList(type)!)
  const damages = boxes.map(({ exCondition }) => exCondition[0]!)
  expect(damages.filter(damage => damage === 0 || damage % 10_000 > 0)).toEqual([])
})

test('each main task requires the previous one, and starts at the NPC where that one ended', () => {
  const story = [...templates.taskTemplateList.list.values()].filter(({ type }) => type === 1)
  for (const [i, task] of story.entries()) {
    expect(task.preTaskIds).toEqual(i > 0 ? [story[i - 1].id] : [])
    if (i > 0)
      expect(task.acceptNpc, `${task.title} follows where the last one ended`).toBe(story[i - 1].finishNpc)
    expect(task.minLv).toBeGreaterThanOrEqual(story[i - 1]?.minLv ?? 1)
  }
})

test('the last fifty player levels take over two weeks, even with all copies every day', () => {
  const { copyTemplateList: copies, expTemplateList } = templates
  const { YAOTA_COPYID, TONGTIAN_COPYID, TONGTIAN_RESETCOST } = copies
  const climbs: Record<number, number> = {
    [YAOTA_COPYID]: 1,
    [TONGTIAN_COPYID]: 1 + TONGTIAN_RESETCOST.filter(price => price === 0).length,
  }
  const isExperience = ([id]: number[]) => id === items.experience
  const gains = [...copies.copyList.values()].map(({ id, dayTimes, missions }) => {
    // The rewards for the sixth of the ten immortal ranks
    const each = missions.map(({ awards }) => (awards[5] ?? awards[0])?.find(isExperience)?.[1] ?? 0)
    const all = each.reduce((sum, gain) => sum + gain, 0)
    return climbs[id] ? climbs[id] * all : dayTimes * Math.max(...each)
  })
  const day = gains.reduce((sum, gain) => sum + gain, 0)
  const totalAt = (level: number) => expTemplateList.getInfo(level)!.totalExp
  expect(day).toBeGreaterThan(0)
  expect((totalAt(100) - totalAt(50)) / day).toBeGreaterThan(14)
})
