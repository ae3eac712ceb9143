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

/** One way to bring something on the screen. */
export interface Opening {
  name: string
  open(): unknown
  /** What stands there now. */
  find(): QVNode | null
}

type Name = keyof PanelClasses
type Way = (board: ScenePanelController) => unknown

/** Made once, with the world. */
const permanent = [
  'MainMenu',
  'HeadViewController',
  'SceneTaskPanel',
  'CifuController',
  'WarMessageSender',
  'GuideClickContainer',
  'NpcPanel',
] as const satisfies Name[]

/** They stand in the large window, whose tabs are opened themselves. */
const pages = [
  'AdvancePanel',
  'WaiGuanSoulPanel',
  'GodWeaponPanel',
  'WarPlacePanel',
] as const satisfies Name[]

/** Those in place of the task track are made with a copy. */
type Followed = Extract<Name, `${string}Follow${string}`>

/** Made with more than the switchboard. */
type Special = {
  [Each in Name]: Extract<
    [] | [ScenePanelController],
    ConstructorParameters<PanelClasses[Each]>
  > extends never
    ? Each
    : never
}[Name]

/** What ends the guide: a finger shows a newcomer the track after his first gift. */
const NO_STEP = 0
const AWARDS = [[items.strengthStone, 5]] as const

/** How the game opens what needs more than the switchboard. */
const ways: Partial<Record<Name, Way>> &
  Record<Exclude<Special, Followed | (typeof permanent)[number] | (typeof pages)[number]>, Way> = {
  CopyNewlyComplatePanel: board => board.showNewlyCopyComplatePanel(1),
  GuideRiderView: board => board.showGuideRiderPanel(),
  LianZhanView: board => board.setLianZhan(12),
  LuckyTreasureAwardView: board => board.showLuckyTreasureAwardPanel(AWARDS),
  LuckyTreasurePanel: board => board.showLuckyTreasurePanel(1),
  NewlyCopyTalkView: board => board.showNpcTalkView(1),
  OverCountDownView: board => board.showOverCountDownView(5, '', null, null),
  SettlementPanel: board => board.showCopyComplatePanel([CAVE_COPY, [true, 3, 100, 10, AWARDS]]),
  TGHJBoxPanel: board => board.showTGHJBoxPanel(1),
  TaskCompleteView: board => board.showTaskCompleteView([1, AWARDS]),
  TeamPanel: board => board.showTeamPanel([TeamKind.guard, true, 0]),
  WeaponXiLianPanel: board =>
    board.showXiLianPanel(gameData.itemInfoList.getBodyEquipByType(CategoryType.WEAPON)!),
  WuShenBossRankPanel: board => board.showWuShenBossRankPanel(1, 1),
  XianWeiUpLevelPanel: board => board.showXianWeiUpLevelPanel(2),
  YaoqingPanel: board => board.showYaoqingPanel(1),
}

const found = import.meta.glob<{ feature: Feature }>('../../src/features/*/feature.ts', { eager: true })

/** Everything that the features hand over, for who stands on a map; with a name only what that one does. */
export function listOpenings(name = globalThis.process?.env.FEATURE): Opening[] {
  const features = Object.entries(found)
    .filter(([path]) => !name || path.includes(`/${name}/`))
    .map(([, { feature }]) => feature)
  if (features.length === 0) throw new Error(`There is no feature "${name}"`)
  const panels = features.flatMap(({ panels = {} }) => Object.keys(panels) as Name[])
  const modules = features.flatMap(({ modules = {} }) => Object.keys(modules).map(Number))
  const tabs = Object.entries(PanelTabType).filter(([, tab]) => typeof tab === 'number') as [string, number][]
  const isAsked = (tab: number) => !name || modules.includes(PanelTabType.getModule(tab) ?? 0)
  const hidden: readonly Name[] = [...permanent, ...pages]
  return [
    ...panels.filter(name => !hidden.includes(name)).map(openPanel),
    ...tabs.filter(([, tab]) => PanelTabType.isThere(tab) && isAsked(tab)).map(openTab),
    ...modules.map(openModule),
    ...(modules.includes(ModuleIds.home) ? homeViews.map(openHomeView) : []),
  ]
}

/** Whatever it has led to, the player stands before the world again. */
export function closeAll({ find }: Opening) {
  find()?.dispose()
  facade.guideShow(NO_STEP)
  facade.layerManager.closeAllPanels()
  facade.layerManager.uiPanelContainer?.close()
}

function openPanel(name: Name): Opening {
  const getBoard = () => {
    const scene = facade.moduleManager.getModule(ModuleIds.sceneModule) as SceneModule
    return scene.scenePanelController
  }
  const getSlots = (): PanelSlots => Reflect.get(getBoard(), 'slots')
  const show = (board: ScenePanelController) => {
    if (!name.includes('Follow')) return board.open(name as 'MailPanel')
    const place = { x: 4, y: 300, layer: facade.layerManager.mainMenuLayer }
    return getSlots().showAt(place, name as Followed, board, findPlace(name))
  }
  return {
    name,
    open: () => (ways[name] ?? show)(getBoard()),
    find: () => getSlots().get(name as 'MailPanel'),
  }
}

/** The copy in which it is shown, or the map where there is none. */
function findPlace(name: Name) {
  const { copyInfo, allTemplates, currentMapId } = gameData
  const ids = Object.values(allTemplates.copyTemplateList).flat().filter(Number.isInteger) as number[]
  const present = copyInfo.currentId
  const copyId = ids.find(id => {
    copyInfo.currentId = id
    return findFollowPanel()?.[0] === name
  })
  copyInfo.currentId = present
  return copyId ?? currentMapId
}

function openTab([name, tab]: readonly [name: string, tab: number]): Opening {
  const group = PanelTabType.allTabs.find(tabs => tabs.includes(tab)) ?? [tab]
  const open = () => facade.layerManager.uiPanelContainer!.initTabs(group, tab)
  return { name: `tab ${name}`, open, find: findPage }
}

function openModule(id: number): Opening {
  const [name] = Object.entries(ModuleIds).find(([, each]) => each === id)!
  return { name: `module ${name}`, open: () => facade.moduleManager.openModule(id), find: findPage }
}

/** What lies over the garden. */
const homeViews = [
  'SeedView',
  'LianDanView',
  'JinjieView',
  'DescView',
  'LianDanRewardView',
  'HuntView',
] as const

function openHomeView(name: (typeof homeViews)[number]): Opening {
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

/** In the large window, or over the map. */
const findPage = () =>
  facade.layerManager.uiPanelContainer!.getCurrentPanel() ??
  (facade.moduleManager.getModule(ModuleIds.home) as HomeModule | null)?.homePanel ??
  null
