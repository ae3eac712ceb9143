import { beforeEach, describe, expect, test, vi } from 'vitest'
import { fillTable } from '../../tests/support/fillTable'
import { makeRoots } from '../../tests/support/roots'
import { gameData } from '../core/roots'
import { AnimaTypeTable as animas } from '../data/AnimaTypeTable'
import { CommonStaticType as styles } from '../data/CommonStaticType'
import { DirType } from '../data/DirType'
import { EventNames } from '../data/EventNames'
import { AdvanceStageInfo } from '../data/templates/AdvanceTemplateList'
import { BuffStateTemplateInfo } from '../data/templates/BuffStateTemplateList'
import { FashionTemplateInfo } from '../data/templates/FashionTemplateList'
import { FigureTemplateInfo } from '../data/templates/FigureTemplateList'
import { ItemTemplateInfo } from '../data/templates/ItemTemplateInfo'
import { filled } from '../net/wire'
import { CharacterInfo, type StyleList } from './CharacterInfo'
import { PlayerCharacterInfo } from './PlayerCharacterInfo'

const figure = (id: number, type: number, path: string, more: Partial<FigureTemplateInfo> = {}) =>
  filled(FigureTemplateInfo, { id, type, _path: path, _scale: 1, _pheight: 100 + id, ...more })

beforeEach(() => {
  makeRoots()
  fillTable(gameData.allTemplates.figureTemplateList, [
    figure(1, styles.style_monster, 'wolf', { frameType: 1 }),
    figure(2, styles.style_monster, 'fox', { frameType: 2 }),
    figure(3, styles.style_npc, 'smith'),
    figure(4, styles.style_Horse, 'crane', { _offsetY: 12 }),
    figure(5, styles.style_Wind, 'silk'),
    figure(6, styles.style_monster, 'tiger', { _offsetY: 7, _scale: 1.5 }),
    figure(7, styles.style_Cloth, 'robe'),
    figure(8, styles.style_Weapon, 'halberd'),
  ])
  const fashions = { 204: 4, 205: 5, 207: 7, 208: 8 }
  fillTable(
    gameData.allTemplates.fashionTemplateList,
    Object.entries(fashions).map(([templateId, figureId]) =>
      filled(FashionTemplateInfo, { templateId: Number(templateId), figureId }),
    ),
  )
  fillTable(gameData.allTemplates.buffStateTemplateList, [
    filled(BuffStateTemplateInfo, { id: 60, effect: 6 }),
  ])
})

const fashionHorse = { [styles.style_fashion_horse]: 204 }
const fashionWing = { [styles.style_fashion_wing]: 205 }
const fashionCloth = { [styles.style_fashion_cloth]: 207 }
const fashionWeapon = { [styles.style_ShenBin]: 208 }
const riding = { [styles.style_isHorse]: true }
const changed = { [styles.style_Buff]: 60 }

function player(styleList: StyleList, career = 1) {
  const info = new PlayerCharacterInfo(styles.style_player, { career })
  info.updateStyle(styleList)
  return info
}

/** The pictures of body, weapon, mount and wings. */
function pictures(info: CharacterInfo, request: number, useBuffChange?: boolean) {
  return info.getLayerPaths(info.getAnima(request), useBuffChange).picPaths
}

describe('the layers of a player', () => {
  const everything = { ...fashionCloth, ...fashionWeapon, ...fashionHorse, ...fashionWing }

  test.each([
    ['who wears nothing', {}, animas.stand, ['110800', null, null, null]],
    ['who wears everything', everything, animas.stand, ['robe', 'halberd', null, 'silk']],
    ['who rides', { ...everything, ...riding }, animas.walk, ['robe', null, 'crane', 'silk']],
    ['who attacks while riding', { ...everything, ...riding }, animas.attack, ['robe', null, null, 'silk']],
    ['who is dead', { ...everything, ...riding }, animas.dead, ['robe', null, null, 'silk']],
    ['who rides without a mount', riding, animas.stand, ['110800', null, null, null]],
    [
      'who is transformed by a buff',
      { ...everything, ...riding, ...changed },
      animas.walk,
      ['tiger', null, null, null],
    ],
  ])('%s show the right pictures', (_name, styleList, request, expected) => {
    expect(pictures(player(styleList), request)).toEqual(expected)
  })

  test('show the worn weapon and the upgraded mount and wings if there are no outfits', () => {
    const { itemTemplateList, advanceTemplateList } = gameData.allTemplates
    fillTable(itemTemplateList, [filled(ItemTemplateInfo, { templateId: 90, _picPath: 5501 })])
    const stages: Record<number, number> = { [styles.style_Horse]: 4, [styles.style_Wind]: 5 }
    vi.spyOn(advanceTemplateList, 'getStageInfo').mockImplementation((type, star) =>
      filled(AdvanceStageInfo, { figureId: star === 12 ? stages[type]! : 0 }),
    )
    const own = { [styles.style_Weapon]: 90, [styles.style_Horse]: 12, [styles.style_Wind]: 12 }
    expect(pictures(player(own), animas.stand)).toEqual(['110800', '5501', null, 'silk'])
    expect(pictures(player({ ...own, ...riding }), animas.stand)).toEqual(['110800', null, 'crane', 'silk'])
  })

  test('include the body of his career, from the folder for players', () => {
    const info = player({}, 2)
    expect(info.getLayerPaths(animas.playerStand1).atlasPaths[0]).toBe('res/imgs/player/120800.png')
  })

  test('contain only the clothes if a transformation is not to be shown', () => {
    expect(pictures(player({ ...everything, ...changed }), animas.stand, false)).toEqual([
      'robe',
      null,
      null,
      null,
    ])
  })
})

test('height, scale and offset are those of the transformation, the mount or the player', () => {
  const look = (info: PlayerCharacterInfo) => {
    info.getLayerPaths(info.getAnima(animas.stand))
    return [info.getFigureHeight(), info.getBuffChangeScale(), info.getYOffset(), info.getSourceType()]
  }
  const info = player({ ...changed, ...riding, ...fashionHorse })
  expect(look(info)).toEqual([106, 1.5, 7, styles.style_monster])
  expect(info.getFramePrefix('tiger', 6)).toBe('8_tiger_6_')
  info.updateStyle({ ...riding, ...fashionHorse })
  expect(look(info)).toEqual([104, 1, 12, styles.style_player])
  info.setIsHorse(false)
  expect(look(info)).toEqual([135, 1, 0, styles.style_player])
})

test.each([
  ['on foot', {}, [animas.playerStand1, animas.playerWalk1, animas.playerAttack, animas.playerDead]],
  [
    'riding',
    { ...riding, ...fashionHorse },
    [animas.playerStand2, animas.playerWalk2, animas.playerAttack, animas.playerDead],
  ],
  [
    'transformed',
    changed,
    [animas.monsterStand, animas.monsterWalk, animas.monsterAttack, animas.monsterDead],
  ],
])('a player who is %s has the animations for it', (_name, styleList, expected) => {
  const info = player(styleList)
  const requests = [animas.stand, animas.walk, animas.attack, animas.dead]
  expect(requests.map(request => info.getAnima(request))).toEqual(expected)
  expect(info.getAnima(animas.behit)).toBe(animas.behit)
})

test.each([
  ['starts to walk', animas.playerStand1, animas.playerWalk1, false],
  ['starts to ride', animas.playerStand2, animas.playerWalk2, false],
  ['mounts', animas.playerStand1, animas.playerWalk2, true],
  ['attacks', animas.playerStand1, animas.playerAttack, true],
  ['appears', null, animas.playerStand1, true],
])('when a player %s, his layers are reloaded only if they can change', (_name, from, to, expected) => {
  expect(player({}).needReload(from, to)).toBe(expected)
})

test('the z-order of the layers depends on the direction', () => {
  const info = player({})
  const orders = (direction: number) => info.getOrders(animas.playerDead, direction)
  expect(orders(DirType.rightTop)).toEqual([2, 0, 1, 3])
  expect([DirType.leftBottom, DirType.top, DirType.rightBottom].map(orders)).toEqual(
    Array(3).fill([1, 2, 0, 3]),
  )
})

test('figures are told to reload only if the style has changed', () => {
  const info = player({ ...fashionCloth, ...riding })
  let reloads = 0
  info.addEventListener(EventNames.playerInfo_styleReload, () => reloads++, {})
  info.updateStyle({ ...fashionCloth, ...riding })
  info.setIsHorse(true)
  expect(reloads).toBe(0)
  info.setIsHorse(false)
  info.updateStyle({ ...fashionWing })
  expect(reloads).toBe(2)
})

describe('figures with one layer', () => {
  const { style_monster, style_npc, style_Horse } = styles

  test.each([
    [style_monster, 1, 'res/imgs/monster/wolf.png', 101, '8_wolf_6_', animas.monsterStand],
    [style_monster, 2, 'res/imgs/monster/fox.png', 102, '8_fox_6_', animas.petStand],
    [style_npc, 3, 'res/imgs/npc/smith.png', 103, '3_smith_', animas.npcStand],
    [style_Horse, 4, 'res/imgs/player/crane.png', 104, '1_crane_6_', animas.stand],
    [style_monster, 0, null, 135, '8_null_6_', animas.monsterStand],
    [style_monster, 99, null, 135, '8_null_6_', animas.monsterStand],
  ])(
    'have the right picture, height and animation: kind %i, id %i',
    (kind, id, atlas, height, prefix, stand) => {
      const info = new CharacterInfo(kind, animas.stand)
      info.updateStyle({ [kind]: id })
      expect(info.getAnima(animas.stand), 'before `getLayerPaths`').toBe(stand)
      const { picPaths, atlasPaths } = info.getLayerPaths(animas.stand)
      expect(atlasPaths).toEqual([atlas])
      expect(info.getFigureHeight()).toBe(height)
      expect(info.getFramePrefix(String(picPaths[0]), 6)).toBe(prefix)
    },
  )

  test('use the animations of a pet while a monster looks like a pet', () => {
    const info = new CharacterInfo(style_monster, animas.stand)
    const stands = [1, 2, 1].map(id => {
      info.updateStyle({ [style_monster]: id })
      const stand = info.getAnima(animas.stand)
      info.getLayerPaths(stand)
      return stand
    })
    expect(stands).toEqual([animas.monsterStand, animas.petStand, animas.monsterStand])
  })
})
