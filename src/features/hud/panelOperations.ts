import { facade, gameData } from '../../core/roots'
import { PanelSlots, type ViewName, type ViewPlace } from '../../ui/layers/PanelSlots'
import { Belongings } from '../../ui/widgets/Belongings'
import type { PanelClasses } from '../Feature'
import type { ScenePanelController } from './ScenePanelController'

/**
 * Operations that only open a panel, as `open` does. What the caller hands over goes to the panel, behind the
 * switchboard.
 */
const shows = {
  showChatPanel: 'ChatPanel',
  showCityKingPanel: 'CitykingPanel',
  showDoushenPanel: 'DouShenPanel',
  showFamilyTreasuresPanel: 'FamilyTreasuresPanel',
  showFriendResponsePanel: 'FriendResponsePanel',
  showGmPanel: 'GmPanel',
  showGuideRiderPanel: 'GuideRiderView',
  showJiazuWarGuwuPanel: 'JiazuWarGuwuPanel',
  showKuozhanGiftPanel: 'KuozhanGiftPanel',
  showLieMoDuiHuanPanel: 'LieMoDuiHuanPanel',
  showLuckyTreasureAwardPanel: 'LuckyTreasureAwardView',
  showLuckyTreasurePanel: 'LuckyTreasurePanel',
  showMailPanel: 'MailPanel',
  showNewlyCopyComplatePanel: 'CopyNewlyComplatePanel',
  showOnlineAwardPanel: 'OnlineAwardPanel',
  showOverCountDownView: 'OverCountDownView',
  showPrePayPanel: 'PrePayPanel',
  showReturnGiftPanel: 'ReturnGiftPanel',
  showSetPanel: 'SettingPanel',
  showTGHJBoxPanel: 'TGHJBoxPanel',
  showTaskCompleteView: 'TaskCompleteView',
  showWaiXingChongJiePanel: 'WaiXingChongJiePanel',
  showWorldMapPanel: 'WorldMapPanel',
  showWuShenBossRankPanel: 'WuShenBossRankPanel',
  showXianWeiTipView: 'RoleXianWeiTipView',
  showXianWeiUpLevelPanel: 'XianWeiUpLevelPanel',
  showYaoqingPanel: 'YaoqingPanel',
} as const

/** The others close by themselves. */
const hides = {
  hideChatPanel: 'ChatPanel',
  hideGmPanel: 'GmPanel',
  hideGuideRiderPanel: 'GuideRiderView',
  hideLieMoDuiHuanPanel: 'LieMoDuiHuanPanel',
  hideLieMoMatchPanel: 'LieMoMatchPanel',
  hideLuckyTreasureAwardPanel: 'LuckyTreasureAwardView',
  hideLuckyTreasurePanel: 'LuckyTreasurePanel',
  hideNpcTalkView: 'NewlyCopyTalkView',
  hideOverCountDownView: 'OverCountDownView',
  hideRelivePanel: 'RelivePanel',
  hideSetPanel: 'SettingPanel',
  hideShenBossRankPanel: 'WuShenBossRankPanel',
  hideTGHJBoxPanel: 'TGHJBoxPanel',
  hideTGHJMatchPanel: 'TGHJMatchPanel',
  hideTaskCompleteView: 'TaskCompleteView',
  hideTeamPanel: 'TeamPanel',
  hideWelcomePanel: 'WelcomePanel',
  hideXianWeiTipView: 'RoleXianWeiTipView',
  hideXianWeiUpLevelPanel: 'XianWeiUpLevelPanel',
  hideXunBaoMatchPanel: 'XunBaoMatchPanel',
  hideYaoqingPanel: 'YaoqingPanel',
  hideZhuoYaoMatchPanel: 'ZhuoyaoMatchPanel',
} as const

/** Matches begin in a copy: who may not enter learns why, and sees no panel. */
const matches = {
  showLieMoMatchPanel: ['LieMoMatchPanel', 'LIEMO_COPYID'],
  showTGHJMatchPanel: ['TGHJMatchPanel', 'TGHJ_COPYID'],
  showWarOfKingsMatchPanel: ['WarOfKingsMatchPanel', 'WANGZHE_COPYID'],
  showWuShenMatchPanel: ['WuShenMatchPanel', 'WUSHEN_COPYID'],
  showXunBaoMatchPanel: ['XunBaoMatchPanel', 'XUNBAO_COPYID'],
  showZhuoYaoMatchPanel: ['ZhuoyaoMatchPanel', 'ZUOYAO_COPYID'],
} as const

/** These open by themselves, whatever the player is at. What is about himself he reads also behind the copy. */
const uninvited: Partial<Record<ViewName, { outlivesCopy: boolean }>> = {
  CopyNewlyComplatePanel: { outlivesCopy: false },
  TaskCompleteView: { outlivesCopy: true },
  XianWeiUpLevelPanel: { outlivesCopy: true },
}

/** Where those stand that are not in the middle of the stack. */
const places: Partial<Record<ViewName, () => ViewPlace>> = {
  ChatPanel: () => ({ x: gameData.winWidth - 480, y: 0 }),
  GuideRiderView: onTop,
  TaskCompleteView: onTop,
  XianWeiUpLevelPanel: onTop,
  LuckyTreasureAwardView: () => {
    const { x, y, layer } = onTop()
    return { x: x - 268, y: y - 268, layer }
  },
}

function onTop() {
  const { winWidth, winHeight } = gameData
  return { x: winWidth / 2, y: winHeight / 2, layer: facade.layerManager.topLayer }
}

/** What a panel is made with behind the switchboard, of which it need not know. */
type Handed<Name extends keyof PanelClasses> =
  ConstructorParameters<PanelClasses[Name]> extends [first?: infer First, ...rest: infer Rest]
    ? ScenePanelController extends First
      ? Rest
      : never
    : never

type Shows = { [Operation in keyof typeof shows]: (...handed: Handed<(typeof shows)[Operation]>) => void }
type Others = Record<keyof typeof hides | keyof typeof matches, () => void>

/** Has an operation for every row of the tables. */
class TableOperations {
  protected readonly slots = new PanelSlots()
  private readonly waits = new Belongings(this)

  constructor() {
    const operations: Record<string, (...handed: unknown[]) => void> = {}
    for (const [operation, name] of Object.entries(shows)) {
      operations[operation] = (...handed) => this.open(name, ...(handed as never))
    }
    for (const [operation, name] of Object.entries(hides)) {
      operations[operation] = () => this.slots.close(name)
    }
    for (const [operation, [name, copy]] of Object.entries(matches)) {
      operations[operation] = () => {
        const copyId = gameData.allTemplates.copyTemplateList[copy]
        if (facade.copyTester.checkCopy(copyId, 0)) this.open(name)
      }
    }
    Object.assign(this, operations)
  }

  /** Any panel of any feature, by the name of its class. One that is open stays as it is. */
  open<Name extends ViewName>(name: Name, ...handed: Handed<Name>) {
    const args = [this, ...handed] as never
    const place = places[name]?.()
    const open = () => (place ? this.slots.showAt(place, name, ...args) : this.slots.show(name, ...args))
    const wait = uninvited[name]
    if (wait) this.whenFree(open, wait)
    else open()
  }

  /**
   * Who was slain lives again first, and how a copy ended is read first. What belongs to the copy ends with it. Nothing
   * stands over the question about a lost line. What opens may wait for more.
   */
  protected whenFree(open: () => unknown, options: { isBusy?: () => boolean; outlivesCopy?: boolean } = {}) {
    if (!facade.messageManager.isConnect()) return
    const { isBusy, outlivesCopy } = options
    const isHeld = () =>
      isBusy?.() || (this.slots.get('RelivePanel') ?? this.slots.get('SettlementPanel')) !== null
    if (!isHeld()) {
      open()
      return
    }
    const { currentId } = gameData.copyInfo
    const wait = this.waits.eachFrame(() => {
      if (isHeld()) return
      this.waits.drop(wait)
      if (outlivesCopy || gameData.copyInfo.currentId === currentId) this.whenFree(open, options)
    })
  }
}

export const PanelOperations = TableOperations as new () => TableOperations & Shows & Others
