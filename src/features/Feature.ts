import type { ModuleMaker } from '../core/ModuleManager'
import type { PayTemplateInfo } from '../data/templates/PayTemplateList'
import type { Node } from '../engine/Node'
import type { ByteArray } from '../net/ByteArray'
import type { QVNode } from '../ui/widgets/QVNode'
import type { QVPanel } from '../ui/widgets/QVPanel'
import type { CopySweepInfo } from './copy/CopySweepInfo'
import type { DuelResult } from './copy/events'
import type { TeamKind } from './copy/teamMessages'
import type { WarMessageSender } from './events/WarMessageSender'
import type { ScenePanelController } from './hud/ScenePanelController'
import type { ItemInfo } from './player/ItemInfo'

/** What a feature hands over in its `feature.ts`. It is found there, and listed nowhere else. */
export interface Feature {
  /** By the ids that open them (`ModuleIds`). */
  modules?: Readonly<Record<number, ModuleMaker>>
  /** Classes by their own names, which others make through `facade.panels`. */
  panels?: Partial<PanelClasses>
}

/** A widget that somebody else places and ends. */
type View = QVNode
type Class<Args extends unknown[], Made = QVPanel> = new (...args: Args) => Made

/** Most panels over the map are made with the switchboard that opens them. */
type Opened<Rest extends unknown[] = [], Made = QVPanel> = Class<
  [controller: ScenePanelController, ...Rest],
  Made
>
type Followed = Opened<[placeId: number], View>
/** A page of another feature's window gets the controller of that window's module. */
type Page<Rest extends unknown[] = []> = Class<[controller: unknown, ...Rest], View>

type CountedItems = readonly (readonly [id: number, count: number])[]

/** A page that shows the looked-at player when its last argument is 1. */
type LookPage = Page<[index?: number, mode?: number]>

/**
 * Every class that one feature makes and another one builds: what it is made with, and what others call on it. Who
 * builds a class may find that it needs more or less; then its line changes with it.
 */
export interface PanelClasses {
  // ---- always over the map

  MainMenu: Opened<[], { show(): void; hide(): void; updateSkillPad(): void }>
  HeadViewController: Opened<[], { selfHeadView: { setShowPop(value: boolean): void } }>
  SceneTaskPanel: Class<[], View>
  CifuController: Opened<[], { clear(): void }>
  WarMessageSender: Class<[], WarMessageSender>
  LianZhanView: Class<[], View & { setData(count: number): void }>

  // ---- opened over the map

  ChatPanel: Opened<[channel?: number]>
  GmPanel: Opened
  SettingPanel: Opened
  MailPanel: Opened
  OnlineAwardPanel: Opened
  SettlementPanel: Class<[controller?: ScenePanelController], SettlementPanel>
  CopyNewlyComplatePanel: Opened<[index: number]>
  PayPanel: Opened
  FriendResponsePanel: Opened
  WorldMapPanel: Opened
  TeamPanel: Opened<[kind: TeamKind, isLeader: boolean, boss: number], QVPanel & { updateInfo(): void }>
  JiazuWarGuwuPanel: Opened
  RelivePanel: Opened
  DouShenPanel: Opened
  WelfareZhuanShuGiftBuyView: Opened<[gift?: PayTemplateInfo]>
  WeaponXiLianPanel: Class<[item: ItemInfo]>
  TGHJBoxPanel: Opened<[boxType: number]>
  ReturnGiftPanel: Opened
  PrePayPanel: Opened
  FamilyTreasuresPanel: Opened
  KuozhanGiftPanel: Opened
  OverCountDownView: Opened<
    [seconds: number, title: string, callback: (() => unknown) | null, executor: unknown]
  >
  LuckyTreasurePanel: Opened<[round: number]>
  RoleXianWeiTipView: Opened
  CitykingPanel: Opened
  WaiXingChongJiePanel: Opened
  WuShenBossRankPanel: Opened<[layer: number, awardId: number]>
  WarPlacePanel: Opened<[tabIndex: number], View>
  YaoqingPanel: Opened<[kind: TeamKind]>
  LieMoDuiHuanPanel: Opened
  WuShenMatchPanel: Opened
  WarOfKingsMatchPanel: Opened
  XunBaoMatchPanel: Opened
  ZhuoyaoMatchPanel: Opened
  TGHJMatchPanel: Opened
  LieMoMatchPanel: Opened
  NewlyCopyTalkView: Opened<[], QVPanel & { setInfo(descriptionId: string | number): void }>
  WelcomePanel: Opened
  DailyFirstRechargePanel: Opened<[], QVPanel & { selectTabIndex(index: number): void }>

  // ---- above everything else

  GuideRiderView: Opened<[], View>
  TaskCompleteView: Opened<[done: readonly [type: number, awards: CountedItems]], View>
  LuckyTreasureAwardView: Opened<[items: CountedItems], View>
  XianWeiUpLevelPanel: Opened<[rank: number], View>
  NpcPanel: Class<[], Node & { setNpcId(npcId: number): void; hide(): void }>
  GuideClickContainer: Class<[], { showTip(guideId: number): void }>

  // ---- in place of the task track, one for each copy and event; it gets the copy's id, or the map's

  WorldBossFollowPanel: Followed
  PersonBossFollowPanel: Followed
  CopyBaseFollowPanel: Followed
  CopyXiuXianFollowPanel: Followed
  CopyWaiGuanFollowPanel: Followed
  CopyYaoTaFollowPanel: Followed
  CopyTongTianFollowPanel: Followed
  CopyShouHuFollowPanel: Followed
  CopyNewlyFollowPanel: Followed
  FollowClubBossPanel: Followed
  ClubBossCopyFollowPanel: Followed
  XunBaoCopyFollowPanel: Followed
  DaLuanDouFollowPanel: Followed
  DaLuanDou2FollowPanel: Followed
  WuShenBossFollowPanel: Followed
  WuShenFollowPanel: Followed
  JiazuWarFollowPanel: Followed
  QmzfFollowPanel: Followed
  TGHJFollowPanel: Followed
  ZhuoyaoFollowPanel: Followed
  WarOfKingsFollowPanel: Followed
  LieMoFollowPanel: Followed
  PaoShangFollowPanel: Followed

  // ---- pages in another feature's window

  AdvancePanel: LookPage
  WaiGuanSoulPanel: LookPage
  GodWeaponPanel: Page
  LoginGiftPanel: Page
}

/** The result window, filled by one of these. */
interface SettlementPanel extends QVPanel {
  initData(copyId: number, result: ByteArray): void
  initDouShen(result: DuelResult): void
  initWarOfKings(result: ByteArray): void
  initWuShen(result: ByteArray): void
  initSweep(result: CopySweepInfo): void
}
