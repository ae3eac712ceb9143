import { facade, gameData } from '../../core/roots'
import { PanelSlots, type ViewName, type ViewPlace } from '../../ui/layers/PanelSlots'
import { Belongings } from '../../ui/widgets/Belongings'
import type { PanelClasses } from '../Feature'
import type { ScenePanelController } from './ScenePanelController'

/**
 * Methods that only open a panel. The panel's constructor gets the controller, followed by the arguments of the method.
 */
const panelByShowOperation = {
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

/** Methods that close a panel. Panels that are missing here close by themselves. */
const panelByHideOperation = {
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

/** Methods that open the panel of a match. A player who may not enter the match's copy is told why instead. */
const matchPanelByShowOperation = {
  showLieMoMatchPanel: ['LieMoMatchPanel', 'LIEMO_COPYID'],
  showTGHJMatchPanel: ['TGHJMatchPanel', 'TGHJ_COPYID'],
  showWarOfKingsMatchPanel: ['WarOfKingsMatchPanel', 'WANGZHE_COPYID'],
  showWuShenMatchPanel: ['WuShenMatchPanel', 'WUSHEN_COPYID'],
  showXunBaoMatchPanel: ['XunBaoMatchPanel', 'XUNBAO_COPYID'],
  showZhuoYaoMatchPanel: ['ZhuoyaoMatchPanel', 'ZUOYAO_COPYID'],
} as const

/**
 * Panels that the player has not asked for. They wait until nothing more important is open. With `outlivesCopy` a panel
 * also opens if the player has left the copy in the meantime.
 */
const unrequestedPanels: Partial<Record<ViewName, { outlivesCopy: boolean }>> = {
  CopyNewlyComplatePanel: { outlivesCopy: false },
  TaskCompleteView: { outlivesCopy: true },
  XianWeiUpLevelPanel: { outlivesCopy: true },
}

/** Panels that are not centred in the stack of panels. */
const panelPositions: Partial<Record<ViewName, () => ViewPlace>> = {
  ChatPanel: () => ({ x: gameData.winWidth - 480, y: 0 }),
  GuideRiderView: getTopLayerCenter,
  TaskCompleteView: getTopLayerCenter,
  XianWeiUpLevelPanel: getTopLayerCenter,
  LuckyTreasureAwardView: () => {
    const { x, y, layer } = getTopLayerCenter()
    return { x: x - 268, y: y - 268, layer }
  },
}

function getTopLayerCenter() {
  const { winWidth, winHeight } = gameData
  return { x: winWidth / 2, y: winHeight / 2, layer: facade.layerManager.topLayer }
}

/** The arguments of a panel's constructor without the first one, which is the controller. */
type PanelArgs<Name extends keyof PanelClasses> =
  ConstructorParameters<PanelClasses[Name]> extends [first?: infer First, ...rest: infer Rest]
    ? ScenePanelController extends First
      ? Rest
      : never
    : never

type ShowOperations = {
  [Operation in keyof typeof panelByShowOperation]: (
    ...args: PanelArgs<(typeof panelByShowOperation)[Operation]>
  ) => void
}
type OperationsWithoutArgs = Record<
  keyof typeof panelByHideOperation | keyof typeof matchPanelByShowOperation,
  () => void
>

interface WaitOptions {
  /** Another reason to wait, besides the revive panel and the result of a copy. */
  isBlocked?: () => boolean
  /** Whether the panel also opens if the player has left the copy in the meantime. */
  outlivesCopy?: boolean
}

/** Has a method for each row of the tables above. */
class TableOperations {
  protected readonly slots = new PanelSlots()
  private readonly waitingPanels = new Belongings(this)

  constructor() {
    const operations: Record<string, (...args: unknown[]) => void> = {}
    for (const [operation, name] of Object.entries(panelByShowOperation)) {
      operations[operation] = (...args) => this.open(name, ...(args as never))
    }
    for (const [operation, name] of Object.entries(panelByHideOperation)) {
      operations[operation] = () => this.slots.close(name)
    }
    for (const [operation, [name, copy]] of Object.entries(matchPanelByShowOperation)) {
      operations[operation] = () => {
        const copyId = gameData.allTemplates.copyTemplateList[copy]
        if (facade.copyTester.checkCopy(copyId, 0)) this.open(name)
      }
    }
    Object.assign(this, operations)
  }

  /** Opens any panel of any feature by its class name. A panel that is open already stays as it is. */
  open<Name extends ViewName>(name: Name, ...panelArgs: PanelArgs<Name>) {
    const args = [this, ...panelArgs] as never
    const position = panelPositions[name]?.()
    const open = () =>
      position ? this.slots.showAt(position, name, ...args) : this.slots.show(name, ...args)
    const waitOptions = unrequestedPanels[name]
    if (waitOptions) this.openWhenUnblocked(open, waitOptions)
    else open()
  }

  /**
   * Opens a panel as soon as the revive panel and the result of a copy are closed. Without a connection the panel does
   * not open at all, because the player is asked whether to reconnect.
   */
  protected openWhenUnblocked(open: () => unknown, options: WaitOptions = {}) {
    if (!facade.messageManager.isConnect()) return
    if (this.mustWait(options)) this.openLater(open, options)
    else open()
  }

  /** Drops the panel if the player leaves the copy in which it was due, unless it `outlivesCopy`. */
  private openLater(open: () => unknown, options: WaitOptions) {
    const copyId = gameData.copyInfo.currentId
    const wait = this.waitingPanels.eachFrame(() => {
      if (this.mustWait(options)) return
      this.waitingPanels.drop(wait)
      const isSameCopy = gameData.copyInfo.currentId === copyId
      if (isSameCopy || options.outlivesCopy) this.openWhenUnblocked(open, options)
    })
  }

  private mustWait({ isBlocked }: WaitOptions) {
    if (isBlocked?.()) return true
    return this.slots.get('RelivePanel') !== null || this.slots.get('SettlementPanel') !== null
  }
}

export const PanelOperations = TableOperations as new () => TableOperations &
  ShowOperations &
  OperationsWithoutArgs
