import { beforeEach, describe, expect, test, vi } from 'vitest'
import { items } from '../../../sandbox/content/ids'
import { bytes } from '../../../tests/support/bytes'
import { fillAllTables } from '../../../tests/support/fillAllTables'
import { loadInterface } from '../../../tests/support/loadInterface'
import { needContent } from '../../../tests/support/needContent'
import { recordTips } from '../../../tests/support/recordTips'
import { makeRoots } from '../../../tests/support/roots'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { engine } from '../../engine/engine'
import type { Node } from '../../engine/Node'
import type { SceneModule } from '../../scene/SceneModule'
import { NumberPanel, NumberUse } from '../../ui/common/NumberPanel'
import { QVNode } from '../../ui/widgets/QVNode'
import { QVPanel } from '../../ui/widgets/QVPanel'
import type { PanelClasses } from '../Feature'
import { ScenePanelController } from './ScenePanelController'

const WAR_OF_KINGS = 30901
const WAR_OF_GODS = 91012
const HERBS = 50101
const NO_COPY = 0

let controller: ScenePanelController
/** Calls of the methods of faked panels, each with its arguments. */
let calls: unknown[][]

/** Makes a fake panel class, which records the arguments of its constructor and the calls of the named methods. */
function fake(name: keyof PanelClasses, Base: typeof QVNode, ...operations: string[]) {
  const Fake = class extends Base {
    readonly made: unknown[]

    constructor(...args: unknown[]) {
      super()
      this.made = args
      this.name = name
    }
  }
  for (const operation of operations) {
    Object.assign(Fake.prototype, { [operation]: (...args: unknown[]) => calls.push([operation, ...args]) })
  }
  return { [name]: Fake }
}

beforeEach(() => {
  makeRoots()
  fillAllTables()
  calls = []
  const panels = [
    fake('SceneTaskPanel', QVNode),
    fake('MainMenu', QVNode, 'show', 'hide', 'updateSkillPad'),
    fake('CifuController', QVNode, 'clear'),
    fake('WarMessageSender', QVNode, 'add'),
    fake('LianZhanView', QVNode, 'setData'),
    fake('PersonBossFollowPanel', QVNode),
    fake('WuShenFollowPanel', QVNode),
    fake('WorldBossFollowPanel', QVNode),
    fake('XianWeiUpLevelPanel', QVNode),
    fake('ChatPanel', QVPanel),
    fake('RelivePanel', QVPanel),
    fake('MailPanel', QVPanel),
    fake('PayPanel', QVPanel),
    fake('WelcomePanel', QVPanel),
    fake('WuShenMatchPanel', QVPanel),
    fake('NewlyCopyTalkView', QVPanel, 'setInfo'),
    fake('TeamPanel', QVPanel, 'updateInfo'),
    fake('SettlementPanel', QVPanel, 'initData', 'initDouShen', 'initWarOfKings', 'initWuShen', 'initSweep'),
    fake('DailyFirstRechargePanel', QVPanel, 'selectTabIndex'),
  ]
  facade.panels.add(Object.assign({}, ...panels))
  vi.spyOn(facade.messageManager, 'isConnect').mockReturnValue(true)
  controller = new ScenePanelController({ sceneInfo: {} } as SceneModule)
  controller.init()
  calls = []
})

const tell: typeof facade.dispatcher.tell = (type, ...data) => facade.dispatcher.tell(type, ...data)
const namesOn = (layer: Node) => layer.children.map(child => child.name).filter(Boolean)
const getPanels = () => namesOn(facade.layerManager.panelLayer)
const findPanel = (name: string) => facade.layerManager.panelLayer.getChildByName(name) as QVPanel

describe('panels', () => {
  test('a panel gets the controller, and a second one is made only after it was closed', () => {
    controller.showMailPanel()
    controller.showMailPanel()
    const first = findPanel('MailPanel')
    expect([getPanels(), first]).toMatchObject([['MailPanel'], { made: [controller] }])
    first.dispose()
    controller.showMailPanel()
    expect(getPanels()).toEqual(['MailPanel'])
    expect(findPanel('MailPanel')).not.toBe(first)
  })

  test('one event opens the chat panel with the event’s data, another one closes it', () => {
    tell(EventNames.common_showChatPanel, 3)
    tell(EventNames.common_showChatPanel, 4)
    expect(findPanel('ChatPanel')).toMatchObject({ made: [controller, 3], x: gameData.winWidth - 480, y: 0 })
    tell(EventNames.common_hideChatPanel)
    expect(getPanels()).toEqual([])
  })

  test('a panel that no feature provides is not opened', () => {
    controller.showGmPanel()
    tell(EventNames.panel_open_waiXingChongJie)
    tell(EventNames.warPlacePanel, 2)
    expect(getPanels()).toEqual([])
  })

  test('panels outside the stack of panels are closed at logout', () => {
    const { topLayer, mainMenuLayer } = facade.layerManager
    tell(EventNames.open_xianWeiUpLevelPanel, 4)
    tell(EventNames.open_xianWeiUpLevelPanel, 5)
    expect(topLayer.getChildByName('XianWeiUpLevelPanel')).toMatchObject({ made: [controller, 4] })
    gameData.copyInfo.currentId = 80006
    tell(EventNames.common_showFollowPanel)
    tell(EventNames.common_showLianzhanView, 2)
    controller.clearData()
    expect([namesOn(topLayer), namesOn(mainMenuLayer)]).toEqual([[], []])
    expect(calls).toContainEqual(['clear'])
  })
})

describe('number panel', () => {
  test('two requests open the number panel only once', async () => {
    needContent()
    await loadInterface()
    const template = gameData.allTemplates.itemTemplateList.getItem(items.copper)!
    for (const count of [5, 6]) {
      tell(EventNames.common_showNumberPanel, [
        NumberUse.use,
        template,
        1,
        3,
        count,
        count,
        controller,
        () => {},
      ])
    }
    const panels = facade.layerManager.panelLayer.children.filter(child => child instanceof QVPanel)
    expect(panels.map(panel => panel.constructor)).toEqual([NumberPanel])
  })
})

describe('task tracker and follow panels', () => {
  test.each<[copyId: number, mapId: number, panel: string, top: number, made?: number]>([
    [NO_COPY, 4001, 'WorldBossFollowPanel', 383, 4001],
    [-1, 4036, 'WorldBossFollowPanel', 383, 4036],
    [NO_COPY, 4037, 'SceneTaskPanel', 213],
    [80001, 1, 'PersonBossFollowPanel', 218, 80001],
    [16510, 1, 'PersonBossFollowPanel', 218, 16510],
    [WAR_OF_GODS, 9105, 'WuShenFollowPanel', 383, WAR_OF_GODS],
    [WAR_OF_GODS, 9106, 'SceneTaskPanel', 213],
    [99999, 4001, 'SceneTaskPanel', 213],
  ])('copy %i on map %i shows the %s', (copyId, mapId, panel, top, made) => {
    const { mainMenuLayer } = facade.layerManager
    gameData.copyInfo.currentId = 80002
    tell(EventNames.common_showFollowPanel)
    gameData.copyInfo.currentId = copyId
    gameData.currentMapId = mapId
    tell(EventNames.common_showFollowPanel)
    expect(namesOn(mainMenuLayer)).toEqual([panel])
    const shown = mainMenuLayer.getChildByName(panel)
    expect(shown).toMatchObject({ x: 4, y: gameData.winHeight - top, made: made ? [controller, made] : [] })
    expect(calls).toEqual([['updateSkillPad'], ['updateSkillPad']])
  })
})

test('a kill streak is shown from the second kill on, until the player enters another map', () => {
  for (const count of [1, 2, 5]) tell(EventNames.common_showLianzhanView, count)
  expect(calls).toEqual([
    ['setData', 2],
    ['setData', 5],
  ])
  controller.clear()
  expect(namesOn(facade.layerManager.mainMenuLayer)).toEqual(['SceneTaskPanel'])
})

describe('dialogues and congratulations', () => {
  const offer = () => {
    tell(EventNames.guide_npcTalkView, '50100')
    tell(EventNames.open_xianWeiUpLevelPanel, 4)
    engine.step()
    return [...getPanels(), ...namesOn(facade.layerManager.topLayer)]
  }

  test('a dialogue and a congratulation wait until a dead player has revived', () => {
    controller.showRelivePanel()
    expect(offer()).toEqual(['RelivePanel'])
    controller.hideRelivePanel()
    engine.step()
    expect([...getPanels(), ...namesOn(facade.layerManager.topLayer)]).toEqual([
      'NewlyCopyTalkView',
      'XianWeiUpLevelPanel',
    ])
  })

  test('nothing opens offline, and only a congratulation opens after the copy was left', () => {
    const { isConnect } = facade.messageManager
    vi.mocked(isConnect).mockReturnValue(false)
    expect(offer()).toEqual([])
    const offerToSlain = (isOnLine: boolean) => {
      vi.mocked(isConnect).mockReturnValue(true)
      gameData.copyInfo.currentId = NO_COPY
      controller.showRelivePanel()
      offer()
      vi.mocked(isConnect).mockReturnValue(isOnLine)
      gameData.copyInfo.currentId = HERBS
      controller.clearData()
      engine.step()
      return [...getPanels(), ...namesOn(facade.layerManager.topLayer)]
    }
    expect(offerToSlain(false)).toEqual([])
    expect(offerToSlain(true)).toEqual(['XianWeiUpLevelPanel'])
  })
})

describe('menu', () => {
  const isHidden = () => calls.findLast(([call]) => call === 'show' || call === 'hide')?.[0] === 'hide'
  const isTaskHidden = () => !controller.sceneTaskPanel!.visible

  test('the menu is hidden until both the dialogue and the welcome panel are closed', () => {
    tell(EventNames.guide_npcTalkView, '50100')
    tell(EventNames.guide_npcTalkView, '50200')
    expect(calls.filter(([call]) => call === 'setInfo')).toEqual([
      ['setInfo', '50100'],
      ['setInfo', '50200'],
    ])
    expect([isHidden(), isTaskHidden()]).toEqual([true, false])
    tell(EventNames.welcome_awardPanel)
    controller.hideNpcTalkView()
    expect([isHidden(), isTaskHidden()]).toEqual([true, true])
    facade.layerManager.closeAllPanels()
    expect([isHidden(), isTaskHidden()]).toEqual([false, false])
  })

  test('the menu stays visible when a dialogue has no text', () => {
    const talk = facade.panels.make('NewlyCopyTalkView', controller)!
    vi.spyOn(Object.getPrototypeOf(talk), 'setInfo').mockImplementation(function (this: QVPanel) {
      this.dispose()
    })
    tell(EventNames.guide_npcTalkView, 'nothing')
    expect([isHidden(), getPanels()]).toEqual([false, []])
  })
})

describe('results of copies', () => {
  test.each<[call: string, copyId: number]>([
    ['initData', HERBS],
    ['initWarOfKings', WAR_OF_KINGS],
    ['initWuShen', WAR_OF_GODS],
  ])('method %s of the result panel gets the result of copy %i', (call, copyId) => {
    const result = bytes('01')
    tell(EventNames.copy_showComplatePanel, [copyId, result])
    expect(calls).toContainEqual(call === 'initData' ? [call, copyId, result] : [call, result])
  })

  test('the result of a copy is dropped while another result is open', () => {
    const duel = [true, 5, 100, 20, []] as const
    tell(EventNames.copy_showComplatePanel, [0, duel])
    tell(EventNames.copy_showComplatePanel, [HERBS, bytes('01')])
    controller.showSweepPanel({} as never)
    expect(calls.filter(([call]) => String(call).startsWith('init'))).toEqual([['initDouShen', duel]])
  })
})

describe('panels with a condition', () => {
  test('a dead player is asked where to revive, except in the war of kings', () => {
    gameData.copyInfo.currentId = WAR_OF_KINGS
    controller.showRelivePanel()
    expect(getPanels()).toEqual([])
    gameData.copyInfo.currentId = NO_COPY
    controller.showRelivePanel()
    expect(getPanels()).toEqual(['RelivePanel'])
    controller.hideRelivePanel()
    controller.hideRelivePanel()
    expect(getPanels()).toEqual([])
  })

  test('the pay panel does not open on a server without payments', () => {
    const tips = recordTips()
    const server = { isPay: false }
    gameData.accountInfo.getCurrent = () => server as ReturnType<typeof gameData.accountInfo.getCurrent>
    tell(EventNames.panel_open_payPanel)
    expect([tips, getPanels()]).toEqual([['充值未开放，敬请期待！'], []])
    server.isPay = true
    tell(EventNames.panel_open_payPanel)
    expect(getPanels()).toEqual(['PayPanel'])
  })

  test('the panel of a match opens only if the player may enter its copy', () => {
    const check = vi.spyOn(facade.copyTester, 'checkCopy').mockReturnValue(false)
    tell(EventNames.war_showWushenMatchPanel)
    expect([check.mock.calls, getPanels()]).toEqual([[[WAR_OF_GODS, 0]], []])
    check.mockReturnValue(true)
    tell(EventNames.war_showWushenMatchPanel)
    expect(getPanels()).toEqual(['WuShenMatchPanel'])
  })

  test('a second request does not change the arguments of an open panel', () => {
    for (const tab of [2, 1]) tell(EventNames.panel_open_dailyFirst, tab)
    for (const boss of [3, 1]) tell(EventNames.common_showTeamPanel, [2, true, boss])
    expect(findPanel('TeamPanel')).toMatchObject({ made: [controller, 2, true, 3] })
    expect(calls.filter(([call]) => call !== 'show')).toEqual([['selectTabIndex', 1], ['updateInfo']])
  })
})
