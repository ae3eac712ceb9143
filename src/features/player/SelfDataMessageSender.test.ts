import { beforeEach, describe, expect, test, vi } from 'vitest'
import { FakeServer, request } from '../../../tests/support/FakeServer'
import { fillTable } from '../../../tests/support/fillTable'
import { recordChat } from '../../../tests/support/recordChat'
import { recordEvents } from '../../../tests/support/recordEvents'
import { recordTips } from '../../../tests/support/recordTips'
import { facade, gameData } from '../../core/roots'
import { CategoryType } from '../../data/CategoryType'
import { ProtocolCodes as codes } from '../../data/ProtocolCodes'
import { EquipTemplateInfo } from '../../data/templates/EquipTemplateInfo'
import { ItemTemplateInfo } from '../../data/templates/ItemTemplateInfo'
import { SkillTemplateInfo } from '../../data/templates/SkillTemplateList'
import { TaskTemplateInfo } from '../../data/templates/TaskTemplateList'
import { engine } from '../../engine/engine'
import { filled } from '../../net/wire'
import type { FriendInfo } from '../social/FriendInfo'
import type { FriendList } from '../social/FriendList'
import type { TaskCompleteInfo } from '../tasks/TaskCompleteInfo'
import type { TaskInfo } from '../tasks/TaskInfo'
import type { TaskList } from '../tasks/TaskList'
import { SelfPlayerInfo } from './SelfPlayerInfo'

const POTION = 0x64
const RING = 0x65
const SADDLE = 0x66

let server: FakeServer
let player: SelfPlayerInfo
let quickTips: string[]

beforeEach(() => {
  server = FakeServer.connect()
  vi.spyOn(console, 'log').mockImplementation(() => {})
  player = new SelfPlayerInfo()
  gameData.selfPlayerInfo = player
  quickTips = recordTips()
  const item = (templateId: number, categoryId: number, name: string) => ({
    templateId,
    categoryId,
    name,
    quality: 3,
  })
  fillTable(gameData.allTemplates.itemTemplateList, [
    filled(ItemTemplateInfo, item(POTION, CategoryType.BOX, '仙酿')),
    filled(EquipTemplateInfo, item(RING, CategoryType.RING, '玉戒')),
    filled(ItemTemplateInfo, { ...item(SADDLE, 211, '云鞍'), quality: 1 }),
  ])
})

test('each request is sent with its code and its fields', () => {
  const sender = facade.selfDataMessageSender
  sender.requestSelfData()
  sender.sendMoveEquip(2, 5)
  sender.sendUseItem(5, 1, 300)
  sender.sendSellItem(2 ** 32 + 5, 1, 3)
  sender.sendTaskClientCount(7, 2)
  sender.sendMailAttach([8, 9])
  sender.sendAddFriend(301, '云')
  sender.sendAcceptFriend(6, true)
  sender.sendBatchAddFriend(1, [6])
  sender.sendTitleChange(1, 9)
  sender.sendGetTuiJianList()
  expect(server.takeRequests()).toEqual([
    request(codes.SELF_DATA_REQUEST, '7fffffff'),
    request(codes.ITEM_MOVEEQUIP, '02 0000000000000005'),
    request(codes.ITEM_USE, '0000000000000005 01 0000012c'),
    request(codes.ITEM_SELL, '0000000100000005 01 00000003'),
    request(codes.TASK_CLIENT, '00000007 02'),
    request(codes.MAIL_ATTACH, '0002 0000000000000008 0000000000000009'),
    request(codes.FRIEND_UPDATE, '012d 00 "云"'),
    request(codes.FRIEND_ACCEPT, '0000000000000006 01'),
    request(codes.BATCH_FRIEND_ACCPET, '01 0001 0000000000000006'),
    request(codes.TITLE_CHOOSE, '01 00000009'),
    request(codes.RECOMMEND_FRIEND_LIST),
  ])
})

describe('item messages', () => {
  const id = (value: number) => value.toString(16).padStart(16, '0')

  /** An item record: template, bag, not bound, count, no strengthening, no quality, no expiry, no random properties. */
  const potions = (count: string, bag = '01') => `00000064 ${bag} 00 ${count} 0000 0000 00000000 00`

  test('add, change and remove items, and only gains show a flying icon', () => {
    const fly = vi.spyOn(facade.commonTick, 'addGetItemEffect').mockImplementation(() => {})
    const { itemInfoList } = gameData
    server.send(codes.ITEM_PLACE_UPDATE, `00000001 ${id(1)} 01 00 ${potions('0003')}`)
    server.send(codes.ITEM_PLACE_UPDATE, `00000002 ${id(2)} 01 35 ${potions('0001')} ${id(1)} 00`)
    expect([...itemInfoList.list.keys()]).toEqual([2])
    expect(fly.mock.calls).toEqual([[POTION, 53]])
  })

  test('dispatch one event after 200 changes, and do not report a new list when only a count has changed', () => {
    const heard = recordEvents(gameData.itemInfoList, 'common_itemListUpdate', 'common_itemCountUpdate')
    for (let i = 1; i <= 200; i++)
      server.send(codes.ITEM_PLACE_UPDATE, `00000001 ${id(i)} 01 00 ${potions('0003')}`)
    for (let i = 0; i < 10; i++) engine.step()
    expect(heard).toEqual([['common_itemListUpdate'], ['common_itemCountUpdate']])
    server.send(codes.ITEM_PLACE_UPDATE, `00000001 ${id(7)} 01 00 ${potions('0009')}`)
    for (let i = 0; i < 10; i++) engine.step()
    expect(heard.slice(2)).toEqual([['common_itemCountUpdate']])
    expect(gameData.itemInfoList.getCountByTempId(POTION)).toBe(199 * 3 + 9)
  })

  test('move an item to another bag when its bag type has changed', () => {
    server.send(codes.ITEM_PLACE_UPDATE, `00000001 ${id(1)} 01 00 ${potions('0003')}`)
    server.send(codes.ITEM_PLACE_UPDATE, `00000001 ${id(1)} 01 00 ${potions('0003', '03')}`)
    expect(gameData.itemInfoList.bagTypeList.map(items => items.length)).toEqual([0, 0, 0, 1, 0])
  })

  test.each([
    ['an ordinary item', '00000064 00000001 00 00', '获得[0x9B0DB4]仙酿 x1[-]'],
    ['a strengthened ring', '00000065 00000001 04 05', '获得[0xEA6E00]玉戒 +5[-]'],
    ['two plain rings', '00000065 00000002 03 00', '获得[0x9B0DB4]玉戒 x2[-]'],
    ['two saddles of seven stars', '00000066 00000002 07 02', '获得[0x9B0DB4]二阶2星云鞍 x2[-]'],
    ['an unknown item (none)', '00000067 00000002 07 02', undefined],
  ])('write the right chat line for a gain of %s', (_name, payload, line) => {
    const lines = recordChat()
    server.send(codes.ITEM_GET_MSG, payload)
    expect(lines[0]).toBe(line)
  })
})

test('skill messages add a skill, raise its level and remove it', () => {
  fillTable(gameData.allTemplates.skillTemplateList, [
    filled(SkillTemplateInfo, { templateId: 3101, isAFKUse: true }),
  ])
  const heard = recordEvents(
    gameData.skillItemList,
    'playerInfo_addSkill',
    'playerInfo_skillUpdate',
    'playerInfo_removeSkill',
  )
  const learned = (level: string) => `00000c1d 01 0000000000000000 ${level}`
  server.send(codes.SKILL_INIT, `00000001 ${learned('0001')}`)
  server.send(codes.SKILL_INIT, `00000001 ${learned('0002')}`)
  const skill = gameData.skillItemList.getSkill(3101)
  expect([skill?.level, skill?.template?.isAFKUse]).toEqual([2, true])
  server.send(codes.SKILL_INIT, '00000001 00000c1d 00')
  expect(heard.map(([name]) => name)).toEqual([
    'playerInfo_addSkill',
    'playerInfo_skillUpdate',
    'playerInfo_removeSkill',
  ])
  expect(gameData.skillItemList.getSkillLevel(3101)).toBe(0)
})

describe('the local player', () => {
  test("gets his experience, properties and titles from the server's messages", () => {
    server.send(codes.EXP_UPDATE, '0000000100000000')
    const properties = Array.from({ length: 10 }, (_, i) => `0000000${i}`).join('')
    server.send(
      codes.UPDATE_USER_INFO,
      `0000000000000064 0000000000000032 00000007 00000008 ${properties} 000003e8 0002`,
    )
    expect(player).toMatchObject({
      exp: 2 ** 32,
      maxHP: 100,
      currentHp: 50,
      attack: 7,
      defense: 8,
      combat: 1000,
    })
    expect([player.propertys, player.xianwei]).toEqual([[0, 1, 2, 3, 4, 5, 6, 7, 8, 9], 2])

    server.send(codes.TITLE_LIST_UPDATE, '00000002 00000005 00 0000000a 00000006 01 00000000')
    expect([gameData.titleList.getTitle(5)?.endTime, gameData.titleList.currentTitleId]).toEqual([10, 6])
    server.send(codes.TITLE_CHOOSE, '00000005')
    expect(gameData.titleList.currentTitleId).toBe(5)
  })

  test('messages about the local player are ignored before the login', () => {
    gameData.selfPlayerInfo = undefined
    const fail = vi.spyOn(facade, 'doPrintError')
    server.send(codes.UPDATE_USER_INFO)
    server.send(codes.EXP_UPDATE)
    server.send(codes.MONEY_UPDATE)
    expect(fail).not.toHaveBeenCalled()
  })

  test('sees the result of a renaming as a tip', () => {
    server.send(codes.PLAYER_RENAMW, '00 "改名成功"')
    expect(quickTips).toEqual(['改名成功'])
  })
})

describe('tasks', () => {
  const done: TaskCompleteInfo[] = []
  const current = new Map<number, TaskInfo>()
  const removedGroups: number[] = []
  const taskList = {
    addTask: task => current.set(task.taskId, task),
    getTask: taskId => current.get(taskId),
    removeTaskByGroupId: groupId => removedGroups.push(groupId),
    addCompleteTask: task => done.push(task),
    getCompleteTask: taskId => done.find(task => task.taskId === taskId),
    removeCompleteTaskByGroupId() {},
    getNotSumbitByNpcId: () => [[], []],
    getCanAcceptByNpcId: () => [],
    checkAutoAccept: vi.fn(),
  } satisfies Partial<TaskList>
  const accepted = (taskId: string, kind: string, counts: string) =>
    `000000ff ${taskId} 00 ${kind} "${counts}"`
  const submitted = (taskId: string, kind: string) => `000000ff ${taskId} 01 ${kind} 0000000a`

  beforeEach(() => {
    done.length = 0
    current.clear()
    removedGroups.length = 0
    vi.mocked(taskList.checkAutoAccept).mockClear()
    Object.assign(gameData.taskList, taskList)
    player.level = 20
    fillTable(gameData.allTemplates.taskTemplateList, [
      filled(TaskTemplateInfo, { id: 1, groupId: 70, type: 1 }),
      filled(TaskTemplateInfo, { id: 2, groupId: 80, type: 3, isAuto: true }),
    ])
  })

  test('the first message after a login adds all tasks and dispatches a single event for them', () => {
    const heard = recordEvents(facade.dispatcher, 'common_taskSubmit')
    server.send(
      codes.TASK_UPDATE,
      `00000002 ${accepted('00000001', '00', '3,0')} ${submitted('00000002', '00')}`,
    )
    expect(current.get(1)).toMatchObject({ needCounts: [3, 0], state: 10003, isNewAccept: false })
    expect(done).toMatchObject([{ taskId: 2, finishDate: 10, isNewSubmit: false }])
    expect(removedGroups).toEqual([70, 80])
    expect(heard).toEqual([['common_taskSubmit']])
    expect(taskList.checkAutoAccept).toHaveBeenCalledTimes(1)

    const counts = recordEvents(current.get(1)!, 'common_taskCountUpdate')
    server.send(codes.TASK_UPDATE, `00000001 ${accepted('00000001', '00', '2,0')}`)
    expect([counts.length, heard.length]).toEqual([1, 1])

    facade.clearAll()
    server.send(codes.TASK_UPDATE, '00000000')
    expect(heard.length, 'after the next login').toBe(2)
  })

  test('handing in a task dispatches its id and runs the actions in its table row', () => {
    const { taskTemplateList } = gameData.allTemplates
    const trigger = vi.spyOn(taskTemplateList, 'handleSubmitTrigger')
    facade.selfDataMessageSender.isFirstUpdateTask = false
    const heard = recordEvents(facade.dispatcher, 'common_taskSubmit')
    server.send(codes.TASK_UPDATE, `00000001 ${submitted('00000002', '02')}`)
    expect([heard, trigger.mock.calls]).toEqual([[['common_taskSubmit', 2]], [[2]]])
    expect(taskList.checkAutoAccept).toHaveBeenCalledTimes(1)
  })

  test('a finished task that is marked as automatic is handed in without the player', () => {
    const heard = recordEvents(facade.dispatcher, 'common_taskAccept')
    server.send(codes.TASK_UPDATE, `00000001 ${accepted('00000002', '01', '0')}`)
    expect(heard).toHaveLength(1)
    expect(server.takeRequests()).toEqual([request(codes.TASK_SUBMIT, '00000002')])
  })

  test('a reset message removes all tasks of one group', () => {
    server.send(codes.TASK_RESET, '00000001 00000046 00000001')
    expect(removedGroups).toEqual([70])
  })
})

describe('friends', () => {
  let friends: FriendInfo[]
  let calls: unknown[][]
  const cloud = '"云" 0014 02 012d 03 01 00000064'

  beforeEach(() => {
    friends = []
    calls = []
    const note = (name: string) => (value?: unknown) => calls.push([name, value])
    Object.assign(gameData.friendList, {
      addFriend: friend => friends.push(friend),
      getFriend: id => friends.find(friend => friend.getId() === id),
      removeFriend: id =>
        friends.splice(
          friends.findIndex(friend => friend.getId() === id),
          1,
        ),
      addFriendDispatch: note('added'),
      removeFriendDispatch: note('removed'),
      sortAndDispatch: note('sorted'),
      setTuiJianCount: note('count'),
      setTuiJianList: note('recommended'),
      addResponseInfo: note('asked'),
      clearData() {},
    } satisfies Partial<FriendList>)
  })

  test('are added, updated and removed by the messages about the friend list', () => {
    server.send(codes.FRIEND_LIST_UPDATE, `0001 0000000000000005 01 ${cloud}`)
    expect(friends).toMatchObject([
      { online: 1, combat: 100, info: { userId: 5, nick: '云', level: 20, vipLevel: 3 } },
    ])
    server.send(codes.FRIEND_ONLINE_UPDATE, '0000000000000005 00')
    server.send(codes.FRIEND_ONLINE_UPDATE, '0000000000000006 00')
    expect(friends[0]!.online).toBe(0)
    server.send(codes.FRIEND_LIST_UPDATE, '0001 0000000000000005 00')
    server.send(codes.FRIEND_LIST_UPDATE, '0002 0000000000000008 00 0000000000000009 00')
    expect(friends).toEqual([])
    expect(calls.map(call => call.join(' '))).toEqual([
      'added 5',
      'sorted ',
      'removed 5',
      'sorted ',
      'sorted ',
    ])
  })

  test('friend requests and recommendations are passed on to the friend list', () => {
    server.send(codes.FRIEND_RECOMMEND_COUNT, '03')
    server.send(codes.FRIEND_RESPONSE, '012d 0000000000000005 "云" 03 00000064 02')
    server.send(codes.RECOMMEND_FRIEND_LIST, '01 0000000000000005 "云" 0014 0003 00000064 012d 02')
    expect(calls).toEqual([
      ['count', 3],
      ['asked', [5, '云', 3, 100, 301, 2, false]],
      ['recommended', [[5, '云', 20, 3, 100, 301, 2]]],
    ])
  })

  test('a tip confirms that the player has sent a friend request', () => {
    for (const kind of ['00', '02', '05']) server.send(codes.ADD_FRIEND_TIPS, kind)
    expect(quickTips).toEqual(['成功发送好友邀请'])
  })
})
