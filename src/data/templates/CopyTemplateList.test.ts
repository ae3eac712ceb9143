import { beforeEach, expect, test } from 'vitest'
import { makeRoots } from '../../../tests/support/roots'
import { SelfPlayerInfo } from '../../features/player/SelfPlayerInfo'
import { CopyTemplateList } from './CopyTemplateList'

const copies = new CopyTemplateList()

beforeEach(() => {
  makeRoots()
})

test.each([
  [0, 1, 0],
  [1, 1, 1],
  [10, 1, 10],
  [11, 2, 1],
  [30, 3, 10],
  [31, 4, 1],
  [75, 6, 15],
  [76, 7, 1],
  [135, 9, 20],
  [136, 0, 0],
])('level %i of the demon tower is layer %i, wave %i', (total, layer, wave) => {
  expect(copies.getYaoTaLevel(total)).toEqual([layer, wave])
})

const rules = [
  'canAFK',
  'canPvp',
  'walkCompleteSelectPlayer',
  'canRider',
  'isShowPet',
  'isShowPetCharacter',
  'isShowFabao',
  'isShowShenJian',
  'isShowZhenLing',
  'isShowZuJi',
  'isShowTitle',
  'isShowRelivePanel',
] as const

const fight = ['canPvp', 'walkCompleteSelectPlayer']

test.each([
  ['the melee', copies.LUANDOU2_COPYID, [...fight, 'isShowPet', 'isShowRelivePanel']],
  ['the camp melee', copies.DALUANDOU_COPYID, [...fight, 'canRider', 'isShowPet', 'isShowRelivePanel']],
  ['the club war', copies.JIAZUWAR_COPYID, [...fight, 'isShowPet', 'isShowTitle', 'isShowRelivePanel']],
  ['the war of gods', copies.WUSHEN_COPYID, [...fight, 'isShowPet', 'isShowRelivePanel']],
  ['the war of kings', copies.WANGZHE_COPYID, [...fight, 'isShowPet', 'isShowTitle']],
  ['the merchant run', copies.TGPS_COPYID, [...fight, 'isShowPetCharacter', 'isShowRelivePanel']],
  ['the imp hunt', copies.ZUOYAO_COPYID, ['canAFK', 'canRider', 'isShowPetCharacter', 'isShowRelivePanel']],
  ['the treasure hunt', copies.XUNBAO_COPYID, ['canAFK', 'canRider', 'isShowPet', 'isShowRelivePanel']],
  [
    'the illusion palace',
    copies.TGHJ_COPYID,
    ['canAFK', 'isShowPet', 'isShowPetCharacter', 'isShowTitle', 'isShowRelivePanel'],
  ],
  [
    'the demon hunt',
    copies.LIEMO_COPYID,
    ['canAFK', 'isShowPet', 'isShowPetCharacter', 'isShowTitle', 'isShowRelivePanel'],
  ],
  ['a map that is no copy', 0, rules.filter(rule => !fight.includes(rule))],
])('%s has its own rules', (_name, copyId, allowed) => {
  expect(rules.filter(rule => copies[rule](copyId))).toEqual(rules.filter(rule => allowed.includes(rule)))
})

test('some copies have their own question for a player who wants to leave', () => {
  const { facade } = makeRoots()
  facade.descriptTable.getDescript = id => String(id)
  const { LUANDOU2_COPYID, TGHJ_COPYID, LIEMO_COPYID } = copies
  expect([LUANDOU2_COPYID, TGHJ_COPYID, LIEMO_COPYID, 0].map(id => copies.getExitDes(id))).toEqual([
    'copy_exit_31401',
    'copy_exit_92011',
    'copy_exit_1002',
    'copy_exit_1002',
  ])
})

test('automatic fighting does not start by itself in the copies for new players', () => {
  expect([copies.canAFK(20103), copies.isAutoAFK(20103), copies.isAutoAFK(copies.YAOTA_COPYID)]).toEqual([
    true,
    false,
    true,
  ])
})

test('the combat power recommended for the sky tower rises with the immortal rank', () => {
  const { gameData } = makeRoots()
  const player = new SelfPlayerInfo()
  gameData.selfPlayerInfo = player
  const advice = [0, 5, 6, 8, 9].map(rank => {
    player.xianwei = rank
    return copies.getTongtianFight(3)
  })
  expect(advice).toEqual([53000, 2180000, 5180000, 12240000, undefined])
})

test('each camp of the camp melee and each disguise of the imp hunt has its own buff', () => {
  const { DALUANDOU_COPYID, ZUOYAO_COPYID, YAOTA_COPYID } = copies
  const buffs = [
    ...[-1, 0, 1, 2].map(state => copies.getBuffIdByWarState(DALUANDOU_COPYID, state)),
    ...[0, 2, 3].map(state => copies.getBuffIdByWarState(ZUOYAO_COPYID, state)),
    copies.getBuffIdByWarState(YAOTA_COPYID, 0),
  ]
  expect(buffs).toEqual([71, 72, 70, 0, 66, 68, 0, 0])
})
