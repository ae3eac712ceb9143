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

/** A panel, tab, module or garden view that tests can open. */
export interface PanelEntry {
  name: string
  /** The folder of the feature that has its classes, such as "src/features/social". */
  folder: string
  /** Whether it is a tab of the large window. */
  isTab: boolean
  open(): unknown
  /** The view that is open now, or null. */
  findView(): QVNode | null
}

/** Names a panel and its source folder in the report of a fault. */
export const describePanel = ({ name, folder }: PanelEntry) => `${name} in ${folder}`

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

/** Panels that are tabs of the large window. `listTabs` opens them by their tabs. */
const tabPanels = [
  'AdvancePanel',
  'WaiGuanSoulPanel',
  'GodWeaponPanel',
  'WarPlacePanel',
] as const satisfies PanelName[]

/** Tips are opened by `facade.tipsManager`, not as panels. */
const tips = ['PlayerMenuTip'] as const satisfies PanelName[]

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

/**
 * The step that hides the tutorial. Otherwise the tutorial points a newcomer at the task tracker after his first gift.
 */
const NO_TUTORIAL = 0
const SAMPLE_AWARDS = [[items.strengthStone, 5]] as const
/** The folder of the battlefield's feature. Folders of other tabs are found by their module, but this tab has none. */
const BATTLEFIELD_FOLDER = 'src/features/events'

/** How to open the panels that need more than the controller. */
const specialPanels: Partial<Record<PanelName, ShowPanel>> &
  Record<
    Exclude<
      SpecialName,
      FollowPanelName | (typeof permanentViews)[number] | (typeof tabPanels)[number] | (typeof tips)[number]
    >,
    ShowPanel
  > = {
  CopyNewlyComplatePanel: controller => controller.showNewlyCopyComplatePanel(1),
  GuideRiderView: controller => controller.showGuideRiderPanel(),
  LianZhanView: controller => controller.setLianZhan(12),
  LuckyTreasureAwardView: controller => controller.showLuckyTreasureAwardPanel(SAMPLE_AWARDS),
  LuckyTreasurePanel: controller => controller.showLuckyTreasurePanel(1),
  NewlyCopyTalkView: controller => controller.showNpcTalkView(1),
  OverCountDownView: controller => controller.showOverCountDownView(5, '', null, null),
  SettlementPanel: controller =>
    controller.showCopyComplatePanel([CAVE_COPY, [true, 3, 100, 10, SAMPLE_AWARDS]]),
  TGHJBoxPanel: controller => controller.showTGHJBoxPanel(1),
  TaskCompleteView: controller => controller.showTaskCompleteView([1, SAMPLE_AWARDS]),
  TeamPanel: controller => controller.showTeamPanel([TeamKind.guard, true, 0]),
  WeaponXiLianPanel: controller =>
    controller.showXiLianPanel(gameData.itemInfoList.getBodyEquipByType(CategoryType.WEAPON)!),
  WuShenBossRankPanel: controller => controller.showWuShenBossRankPanel(1, 1),
  XianWeiUpLevelPanel: controller => controller.showXianWeiUpLevelPanel(2),
  YaoqingPanel: controller => controller.showYaoqingPanel(1),
}

const features = Object.entries(
  import.meta.glob<{ feature: Feature }>('../../src/features/*/feature.ts', { eager: true }),
).map(([path, { feature }]) => ({
  folder: path.replace('../../', '').replace('/feature.ts', ''),
  panels: Object.keys(feature.panels ?? {}) as PanelName[],
  modules: Object.keys(feature.modules ?? {}).map(Number),
}))

/**
 * Lists everything that a player on a map can open, or only what one feature has. The feature is given by the name of
 * its folder.
 */
export function listPanels(featureName = globalThis.process?.env.FEATURE): PanelEntry[] {
  const isChosen = ({ folder }: { folder: string }) => !featureName || folder.endsWith(`/${featureName}`)
  const chosenFeatures = features.filter(isChosen)
  if (chosenFeatures.length === 0) throw new Error(`There is no feature "${featureName}"`)
  const excludedNames: readonly PanelName[] = [...permanentViews, ...tabPanels, ...tips]
  const opensAlone = (name: PanelName) => !excludedNames.includes(name)
  return [
    ...chosenFeatures.flatMap(({ folder, panels }) =>
      panels.filter(opensAlone).map(name => makePanelEntry(name, folder)),
    ),
    ...listTabs().filter(isChosen),
    ...chosenFeatures.flatMap(({ folder, modules }) => modules.map(id => makeModuleEntry(id, folder))),
    ...chosenFeatures.flatMap(({ folder, modules }) =>
      modules.includes(ModuleIds.home) ? gardenViews.map(name => makeGardenViewEntry(name, folder)) : [],
    ),
  ]
}

/** Lists all tabs of the large window that have a panel. */
function listTabs() {
  const tabs = Object.entries(PanelTabType).filter(([, tab]) => typeof tab === 'number') as [string, number][]
  return tabs.flatMap(([name, tab]) => {
    if (!PanelTabType.hasPanel(tab)) return []
    const module = PanelTabType.getModule(tab) ?? 0
    const owner = features.find(({ modules }) => modules.includes(module))
    return makeTabEntry(name, tab, owner?.folder ?? BATTLEFIELD_FOLDER)
  })
}

/** Closes this panel and every other one, also those to which it has led. */
export function closeAll({ findView }: PanelEntry) {
  findView()?.dispose()
  facade.guideShow(NO_TUTORIAL)
  facade.layerManager.closeAllPanels()
  facade.layerManager.uiPanelContainer?.close()
}

function makePanelEntry(name: PanelName, folder: string): PanelEntry {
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
    folder,
    isTab: false,
    open: () => (specialPanels[name] ?? show)(getController()),
    findView: () => getSlots().get(name as 'MailPanel'),
  }
}

/** The copy that has this follow panel, or the current map if there is none. */
function findCopyOrMap(name: PanelName) {
  const { copyInfo, allTemplates, currentMapId } = gameData
  const openCopyId = copyInfo.currentId
  // `copyTemplateList` has the ids of all copies as its members. Similar copies share a member, which is an array.
  const copyIds = Object.values(allTemplates.copyTemplateList).flat().filter(Number.isInteger) as number[]
  const showsPanel = (id: number) => {
    // The client finds the follow panel only for the copy that the player is in.
    copyInfo.currentId = id
    return findFollowPanel()?.name === name
  }
  const copyId = copyIds.find(showsPanel)
  copyInfo.currentId = openCopyId
  return copyId ?? currentMapId
}

function makeTabEntry(name: string, tab: number, folder: string): PanelEntry {
  const group = PanelTabType.allTabs.find(tabs => tabs.includes(tab)) ?? [tab]
  const open = () => facade.layerManager.uiPanelContainer!.initTabs(group, tab)
  return { name: `tab ${name}`, folder, isTab: true, open, findView: findOpenTab }
}

function makeModuleEntry(id: number, folder: string): PanelEntry {
  const [name] = Object.entries(ModuleIds).find(([, each]) => each === id)!
  const open = () => facade.moduleManager.openModule(id)
  return { name: `module ${name}`, folder, isTab: false, open, findView: findOpenTab }
}

/** Panels that open over the garden. */
const gardenViews = [
  'SeedView',
  'LianDanView',
  'JinjieView',
  'DescView',
  'LianDanRewardView',
  'HuntView',
] as const

function makeGardenViewEntry(name: (typeof gardenViews)[number], folder: string): PanelEntry {
  /** The garden itself is closed, so that only the view is tested. */
  const getHome = () => {
    const openHome = facade.moduleManager.getModule(ModuleIds.home)
    const home = (openHome ?? facade.moduleManager.openModule(ModuleIds.home)) as HomeModule
    home.homePanel?.dispose()
    return home
  }
  return {
    name: `home ${name}`,
    folder,
    isTab: false,
    open: () => getHome().homeController[`showHome${name}`](),
    findView: () => getHome()[`home${name}`],
  }
}

/** The open tab of the large window, or else the garden, which lies over the map. */
const findOpenTab = () =>
  facade.layerManager.uiPanelContainer!.getCurrentPanel() ??
  (facade.moduleManager.getModule(ModuleIds.home) as HomeModule | null)?.homePanel ??
  null
