import { beforeEach, describe, expect, test, vi } from 'vitest'
import { bytes } from '../../../tests/support/bytes'
import { recordChat } from '../../../tests/support/recordChat'
import { recordEvents } from '../../../tests/support/recordEvents'
import { makeRoots } from '../../../tests/support/roots'
import { facade, gameData } from '../../core/roots'
import { FigurePlayerInfo } from './FigurePlayerInfo'
import { SelfPlayerInfo } from './SelfPlayerInfo'

const taskList = {
  checkAutoAccept: vi.fn(),
  clearData: vi.fn(),
  addTask: vi.fn(),
  getTask: vi.fn(),
  removeTaskByGroupId: vi.fn(),
  addCompleteTask: vi.fn(),
  getCompleteTask: vi.fn(),
  removeCompleteTaskByGroupId: vi.fn(),
  getNotSumbitByNpcId: vi.fn(),
  getCanAcceptByNpcId: vi.fn(),
}
let chat: string[]
let player: SelfPlayerInfo

beforeEach(() => {
  makeRoots()
  vi.clearAllMocks()
  vi.spyOn(facade.sdk, 'levelUp').mockImplementation(() => {})
  player = new SelfPlayerInfo()
  player.userId = 7
  gameData.selfPlayerInfo = player
  Object.assign(gameData.taskList, taskList)
  chat = recordChat()
})

test('a level-up dispatches an event and is reported to the platform, but not the first level after a login', () => {
  const heard = recordEvents(player, 'playerInfo_levelUpdate')
  player.setLevel(30)
  expect([heard.length, taskList.checkAutoAccept.mock.calls.length]).toEqual([0, 1])
  expect(facade.sdk.levelUp).not.toHaveBeenCalled()
  player.setLevel(31)
  player.setLevel(31)
  expect([heard.length, taskList.checkAutoAccept.mock.calls.length]).toEqual([1, 2])
  expect(facade.sdk.levelUp).toHaveBeenCalledTimes(1)
  player.clearData()
  player.setLevel(12)
  expect(heard).toHaveLength(1)
})

describe('the immortal rank', () => {
  test.each([
    ['does not open the panel for a new rank when it is first sent', 0, 3, false],
    ['opens the panel for a new rank when it rises', 3, 4, true],
    ['does not open the panel for a new rank when it falls', 4, 3, false],
  ])('%s', (_title, from, to, opensPanel) => {
    player.xianwei = from
    const everywhere = recordEvents(facade.dispatcher, 'open_xianWeiUpLevelPanel')
    const onPlayer = recordEvents(player, 'playerInfo_xianweiUpdate')
    player.setXianwei(to)
    expect(everywhere).toEqual(opensPanel ? [['open_xianWeiUpLevelPanel', to]] : [])
    expect(onPlayer).toHaveLength(1)
  })

  test('a higher rank of another player does not open the panel for a new rank', () => {
    const other = new FigurePlayerInfo()
    other.userId = 8
    const everywhere = recordEvents(facade.dispatcher, 'open_xianWeiUpLevelPanel')
    other.setXianwei(3)
    other.setXianwei(4)
    expect(everywhere).toEqual([])
  })
})

test.each([
  [999, []],
  [1000, ['获得[0x9B0DB4]1000经验[-]']],
  [-5000, []],
])(
  'a change of experience by %i is written to the chat only if it is a gain of 1000 or more',
  (gain, lines) => {
    player.exp = 6000
    const heard = recordEvents(player, 'playerInfo_expUpdate')
    player.setExp(6000 + gain)
    expect([chat, heard.length]).toEqual([lines, 1])
  },
)

describe('the club', () => {
  const club = { sendChangeBossState: vi.fn(), clearData: vi.fn() }
  const joined = `0000000000000005 "青云" 02`
  const left = `0000000000000000 "" 00`

  beforeEach(() => {
    Object.assign(gameData.clubInfo, club)
    player.initClub(bytes(joined))
    vi.clearAllMocks()
  })

  test('a new job in the same club does not start a check for new tasks', () => {
    const heard = recordEvents(player, 'playerInfo_club')
    player.initClub(bytes(`0000000000000005 "青云" 01`))
    expect([player.clubName, player.clubJob, heard.length]).toEqual(['青云', 1, 1])
    expect(taskList.checkAutoAccept).not.toHaveBeenCalled()
  })

  test("the club's data are cleared when the player leaves it", () => {
    player.initClub(bytes(left))
    expect(club.clearData).toHaveBeenCalledTimes(1)
    expect(club.sendChangeBossState).toHaveBeenCalledTimes(1)
    expect(taskList.checkAutoAccept).toHaveBeenCalledTimes(1)
  })
})

test("a logout keeps the player's name, club and figure, and the next login makes a new figure", () => {
  Object.assign(player, {
    nick: '云',
    career: 2,
    clubId: 5,
    combat: 900,
    exp: 50,
    xianwei: 3,
    propertys: [1],
  })
  player.setScenePath([1, 2], { x: 3, y: 4 })
  const { characterInfo } = player
  player.clearData()
  expect(player).toMatchObject({ nick: '云', career: 2, clubId: 5, combat: 900, characterInfo })
  expect(player).toMatchObject({ exp: 0, xianwei: 0, propertys: [], scenePath: null, scenePathTarget: null })
  player.resetCharacterInfo()
  expect(player.characterInfo).not.toBe(characterInfo)
})
