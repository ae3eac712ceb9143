import { CAVE_COPY, items } from '../../sandbox/content/ids'
import { facade, gameData } from '../../src/core/roots'
import { CategoryType } from '../../src/data/CategoryType'
import { ModuleIds } from '../../src/data/ModuleIds'
import { PanelTabType } from '../../src/data/PanelTabType'
import { TeamKind } from '../../src/features/copy/teamMessages'
import type { Feature, PanelClasses } from '../../src/features/Feature'
import type { HomeModule } from '../../src/features/home/HomeModule'
import { findFollowPanel } from '../../src/features/hud/followPanels'
import type { ScenePanelController } from '../../src/features/hud/ScenePanelController'
import type { SceneModule } from '../../src/scene/SceneModule'
import type { PanelSlots } from '../../src/ui/layers/PanelSlots'
import type { QVNode } from '../../src/ui/widgets/QVNode'

/** One panel, tab, module or garden view that a test can open. */
export interface PanelEntry {
  name: string
  open(): unknown
  /** The view that is open now. */
  find(): QVNode | null
}

type PanelName = keyof PanelClasses
type ShowPanel = (controller: ScenePanelController) => unknown

/** Made once, when the player enters the world, and never closed. */
const permanentViews = [
  'MainMenu',
  'HeadViewController',
  'SceneTaskPanel',
  'CifuController',
  'WarMessageSender',
  'GuideClickContainer',
  'NpcPanel',
  'PlayerInfoTester',
] as const satisfies PanelName[]

/** Tabs of the large window. Those are opened as tabs. */
const tabPanels = [
  'AdvancePanel',
  'WaiGuanSoulPanel',
  'GodWeaponPanel',
  'WarPlacePanel',
] as const satisfies PanelName[]

/** Follow panels take the place of the task tracker in copies. */
type FollowPanelName = Extract<PanelName, `${string}Follow${string}`>

/** Panels whose constructors need more than the controller. */
type SpecialName = {
  [Each in PanelName]: Extract<
    [] | [ScenePanelController],
    ConstructorParameters<PanelClasses[Each]>
  > extends never
    ? Each
    : never
}[PanelName]

/** The tutorial step that hides the tutorial. It points a newcomer at the task tracker after his first gift. */
const NO_TUTORIAL = 0
const AWARDS = [[items.strengthStone, 5]] as const

/** How to open the panels that need more than the controller. */
const specialPanels: Partial<Record<PanelName, ShowPanel>> &
  Record<
    Exclude<SpecialName, FollowPanelName | (typeof permanentViews)[number] | (typeof tabPanels)[number]>,
    ShowPanel
  > = {
  CopyNewlyComplatePanel: controller => controller.showNewlyCopyComplatePanel(1),
  GuideRiderView: controller => controller.showGuideRiderPanel(),
  LianZhanView: controller => controller.setLianZhan(12),
  LuckyTreasureAwardView: controller => controller.showLuckyTreasureAwardPanel(AWARDS),
  LuckyTreasurePanel: controller => controller.showLuckyTreasurePanel(1),
  NewlyCopyTalkView: controller => controller.showNpcTalkView(1),
  OverCountDownView: controller => controller.showOverCountDownView(5, '', null, null),
  SettlementPanel: controller => controller.showCopyComplatePanel([CAVE_COPY, [true, 3, 100, 10, AWARDS]]),
  TGHJBoxPanel: controller => controller.showTGHJBoxPanel(1),
  TaskCompleteView: controller => controller.showTaskCompleteView([1, AWARDS]),
  TeamPanel: controller => controller.showTeamPanel([TeamKind.guard, true, 0]),
  WeaponXiLianPanel: controller =>
    controller.showXiLianPanel(gameData.itemInfoList.getBodyEquipByType(CategoryType.WEAPON)!),
  WuShenBossRankPanel: controller => controller.showWuShenBossRankPanel(1, 1),
  XianWeiUpLevelPanel: controller => controller.showXianWeiUpLevelPanel(2),
  YaoqingPanel: controller => controller.showYaoqingPanel(1),
}

const featureModules = import.meta.glob<{ feature: Feature }>('../../src/features/*/feature.ts', {
  eager: true,
})

/**
 * Lists everything that a player on a map can open, or only what one feature has. The feature is given by its folder's
 * name.
 */
export function listPanels(name = globalThis.process?.env.FEATURE): PanelEntry[] {
  const features = Object.entries(featureModules)
    .filter(([path]) => !name || path.includes(`/${name}/`))
    .map(([, { feature }]) => feature)
  if (features.length === 0) throw new Error(`There is no feature "${name}"`)
  const panels = features.flatMap(({ panels = {} }) => Object.keys(panels) as PanelName[])
  const modules = features.flatMap(({ modules = {} }) => Object.keys(modules).map(Number))
  const tabs = Object.entries(PanelTabType).filter(([, tab]) => typeof tab === 'number') as [string, number][]
  const isWanted = (tab: number) => !name || modules.includes(PanelTabType.getModule(tab) ?? 0)
  const hidden: readonly PanelName[] = [...permanentViews, ...tabPanels]
  return [
    ...panels.filter(name => !hidden.includes(name)).map(openPanel),
    ...tabs.filter(([, tab]) => PanelTabType.hasPanel(tab) && isWanted(tab)).map(openTab),
    ...modules.map(openModule),
    ...(modules.includes(ModuleIds.home) ? homeViews.map(openHomeView) : []),
  ]
}

/** Closes this panel and every other one, also those to which it has led. */
export function closeAll({ find }: PanelEntry) {
  find()?.dispose()
  facade.guideShow(NO_TUTORIAL)
  facade.layerManager.closeAllPanels()
  facade.layerManager.uiPanelContainer?.close()
}

function openPanel(name: PanelName): PanelEntry {
  const getController = () => {
    const scene = facade.moduleManager.getModule(ModuleIds.sceneModule) as SceneModule
    return scene.scenePanelController
  }
  const getSlots = (): PanelSlots => Reflect.get(getController(), 'slots')
  const show = (controller: ScenePanelController) => {
    if (!name.includes('Follow')) return controller.open(name as 'MailPanel')
    const place = { x: 4, y: 300, layer: facade.layerManager.mainMenuLayer }
    return getSlots().showAt(place, name as FollowPanelName, controller, findCopyOrMap(name))
  }
  return {
    name,
    open: () => (specialPanels[name] ?? show)(getController()),
    find: () => getSlots().get(name as 'MailPanel'),
  }
}

/** The copy that has this follow panel, or the current map if there is none. */
function findCopyOrMap(name: PanelName) {
  const { copyInfo, allTemplates, currentMapId } = gameData
  const ids = Object.values(allTemplates.copyTemplateList).flat().filter(Number.isInteger) as number[]
  const currentId = copyInfo.currentId
  const copyId = ids.find(id => {
    copyInfo.currentId = id
    return findFollowPanel()?.name === name
  })
  copyInfo.currentId = currentId
  return copyId ?? currentMapId
}

function openTab([name, tab]: readonly [name: string, tab: number]): PanelEntry {
  const group = PanelTabType.allTabs.find(tabs => tabs.includes(tab)) ?? [tab]
  const open = () => facade.layerManager.uiPanelContainer!.initTabs(group, tab)
  return { name: `tab ${name}`, open, find: findOpenTab }
}

function openModule(id: number): PanelEntry {
  const [name] = Object.entries(ModuleIds).find(([, each]) => each === id)!
  return { name: `module ${name}`, open: () => facade.moduleManager.openModule(id), find: findOpenTab }
}

/** Panels that open over the garden. */
const homeViews = [
  'SeedView',
  'LianDanView',
  'JinjieView',
  'DescView',
  'LianDanRewardView',
  'HuntView',
] as const

function openHomeView(name: (typeof homeViews)[number]): PanelEntry {
  const getHome = () => {
    const known = facade.moduleManager.getModule(ModuleIds.home)
    const home = (known ?? facade.moduleManager.openModule(ModuleIds.home)) as HomeModule
    home.homePanel?.dispose()
    return home
  }
  return {
    name: `home ${name}`,
    open: () => getHome().homeController[`showHome${name}`](),
    find: () => getHome()[`home${name}`],
  }
}

/** The open tab of the large window, or else the garden, which lies over the map. */
const findOpenTab = () =>
  facade.layerManager.uiPanelContainer!.getCurrentPanel() ??
  (facade.moduleManager.getModule(ModuleIds.home) as HomeModule | null)?.homePanel ??
  null
