import { beforeEach, expect, test } from 'vitest'
import { FakeServer, request } from '../../../tests/support/FakeServer'
import { fillAllTables } from '../../../tests/support/fillAllTables'
import { fillTable } from '../../../tests/support/fillTable'
import { recordTips } from '../../../tests/support/recordTips'
import { facade, gameData } from '../../core/roots'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import { CopyMissionTemplateInfo, CopyTemplateInfo } from '../../data/templates/CopyTemplateList'
import { TimingActivityTemplateInfo } from '../../data/templates/TimingActivityTemplateList'
import { filled } from '../../net/wire'
import { SelfPlayerInfo } from '../player/SelfPlayerInfo'

const MATERIALS = 50101
const SKY_TOWER = 10004
const MELEE = 30301
const PEOPLES_BOSS = 31301
const STONE = 7
const PILL = 8
const HOUR = 3600
/** A Wednesday's midnight in the server's zone. */
const MIDNIGHT = Date.UTC(2030, 4, 15) / 1000 - 8 * HOUR

let server: FakeServer
let tips: string[]

beforeEach(() => {
  server = FakeServer.connect()
  fillAllTables()
  const { copyTemplateList } = gameData.allTemplates
  const missions = [
    filled(CopyMissionTemplateInfo, { id: 1, needLevel: 20 }),
    filled(CopyMissionTemplateInfo, {
      id: 2,
      needXianwei: 2,
      needItems: [
        [STONE, 1],
        [PILL, 3],
      ],
    }),
  ]
  fillTable(
    copyTemplateList,
    [MATERIALS, SKY_TOWER, MELEE, PEOPLES_BOSS].map(id =>
      filled(CopyTemplateInfo, { id, dayTimes: 2, missions }),
    ),
  )
  const hours = (templateId: number, start: number, end: number) =>
    filled(TimingActivityTemplateInfo, {
      templateId,
      startTime: start * HOUR,
      endTime: end * HOUR,
      day: [3, 7],
    })
  fillTable(gameData.allTemplates.timingActivityTemplateList, [
    hours(7, 20, 21),
    hours(20, 12, 13),
    hours(32, 18, 19),
  ])
  gameData.serverTime.setTimeZone(8)
  setHour(20)
  gameData.selfPlayerInfo = new SelfPlayerInfo()
  Object.assign(gameData.selfPlayerInfo, { level: 20, xianwei: 2 })
  gameData.itemInfoList.getCountByTempId = id => (id === STONE ? 1 : 3)
  tips = recordTips()
})

/** Sets the server's clock to an hour of the Wednesday that begins at `MIDNIGHT`. */
function setHour(hour: number) {
  gameData.serverTime.getSystemTimeSec = () => MIDNIGHT + hour * HOUR
}

test('the player can enter and sweep a copy whose conditions he meets', () => {
  facade.copyTester.enterCopy(MATERIALS, 0)
  facade.copyTester.sweepCopy(MATERIALS, 1)
  expect(server.takeRequests()).toEqual([
    request(ProtocolCodes.COPY_ENTER, '0000c3b5 0001'),
    request(ProtocolCodes.COPY_SWEEP_COMPLATE, '0000c3b5 00000002'),
  ])
})

test.each<[why: string, tip: string, copy: number, mission: number, change: () => unknown]>([
  [
    'the player is in another copy',
    '当前场景不能传送',
    MATERIALS,
    0,
    () => (gameData.copyInfo.currentId = MELEE),
  ],
  ['the copy is unknown', '', 1, 0, () => {}],
  ['the mission is unknown', '', MATERIALS, 2, () => {}],
  ['the level is too low', '20级可进入', MATERIALS, 0, () => (gameData.selfPlayerInfo!.level = 19)],
  [
    'the immortal rank is too low',
    '仙位未达到散仙',
    MATERIALS,
    1,
    () => (gameData.selfPlayerInfo!.xianwei = 1),
  ],
  [
    'a required item is missing',
    '所需物品不足',
    MATERIALS,
    1,
    () => (gameData.itemInfoList.getCountByTempId = () => 2),
  ],
  [
    'no entry is left today',
    '副本次数不足',
    MATERIALS,
    0,
    () => gameData.statInfo.addCopyEnterCount(MATERIALS, 2),
  ],
  ['the event is over', '活动尚未开启', MELEE, 0, () => setHour(21.01)],
  ['the event is on another day', '活动尚未开启', MELEE, 0, () => setHour(44)],
])('entering and sweeping is refused if %s: "%s"', (_why, tip, copyId, mission, change) => {
  change()
  facade.copyTester.enterCopy(copyId, mission)
  facade.copyTester.sweepCopy(copyId, mission)
  expect([server.takeRequests(), tips]).toEqual([[], tip ? [tip, tip] : []])
  facade.copyTester.exitCopy()
  expect(server.takeRequests()).toEqual([request(ProtocolCodes.COPY_EXIT)])
})

test('the sky tower has no limit of entries, and an event is open until its last second', () => {
  gameData.copyInfo.currentId = -1
  for (const id of [SKY_TOWER, MELEE]) gameData.statInfo.addCopyEnterCount(id, 1)
  gameData.statInfo.addCopyEnterCount(SKY_TOWER, 5)
  setHour(21)
  expect([SKY_TOWER, MELEE].map(id => facade.copyTester.checkCopy(id, 0))).toEqual([true, true])
})

test("the event of the people's boss opens twice a day, and the client never refuses to enter it", () => {
  const times = [11, 13, 14, 20].map(hour => {
    setHour(hour)
    expect(facade.copyTester.checkCopy(PEOPLES_BOSS, 0)).toBe(true)
    return facade.copyTester.getActivityInfo(PEOPLES_BOSS)?.templateId
  })
  expect(times).toEqual([20, 20, 32, undefined])
})
