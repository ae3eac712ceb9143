import { gameData } from '../../../core/roots'
import { LevelType } from '../../../data/LevelType'
import type { Point, Rect } from '../../../engine/geometry'
import { MenuAfkIcon } from '../icons/MenuAfkIcon'
import type { MenuBaseIcon } from '../icons/MenuBaseIcon'
import { MenuChatIcon } from '../icons/MenuChatIcon'
import { MenuFoldIcon } from '../icons/MenuFoldIcon'
import { MenuIcon } from '../icons/MenuIcon'
import { MenuMapIcon } from '../icons/MenuMapIcon'
import type { MenuNumIcon } from '../icons/MenuNumIcon'
import { MenuVipIcon } from '../icons/MenuVipIcon'
import type { MenuXianweiIcon } from '../icons/MenuXianweiIcon'
import type { ScenePanelController } from '../ScenePanelController'
import type { CommandName } from './commands'
import { MenuRow } from './MenuRow'

/** Distances between the centres of neighbouring icons. */
const ICON_GAP = 80
const WIDE_ICON_GAP = 90
/** Distance of the top and second rows from the right edge of the window. */
const RIGHT_MARGIN = 50
/** Distances of the top row's two lines from the upper edge of the window. */
const TOP_ROW_MARGINS = { firstLine: 40, secondLine: 200 }
/** Frames that the lower row takes to slide in or out. */
export const SLIDE_FRAMES = 24
/** The player's portrait takes the touches left of this x, so the top row continues in a second line. */
const PORTRAIT_RIGHT_EDGE = 350

/**
 * `top` and `second` start in the upper right corner, `side` goes up the right edge, `lower` can be folded away,
 * `portrait` is below the player's portrait, and `events` is centred above the lower edge.
 */
export type RowName = 'top' | 'second' | 'side' | 'lower' | 'portrait' | 'events'

/** Icons that are never removed, by row, each with its picture. */
const permanentIcons = {
  side: [
    ['warPlace', 'mainmenu_btn11'],
    ['copy', 'mainmenu_btn12'],
    ['lilian', 'mainmenu_btn13'],
    ['boss', 'mainmenu_btn14'],
  ],
  lower: [
    ['role', 'mainmenu_btn1_1'],
    ['waiGuan', 'mainmenu_btn2'],
    ['weapon', 'mainmenu_btn3'],
    ['tuJian', 'mainmenu_btn8'],
    ['home', 'mainmenu_btn4'],
    ['friend', 'mainmenu_btn6'],
    ['rank', 'mainmenu_btn7'],
  ],
  top: [
    ['shop', 'mainmenu_btn21'],
    ['welfare', 'mainmenu_btn22'],
  ],
} as const satisfies Partial<Record<RowName, readonly (readonly [CommandName, string])[]>>

/** An icon is locked until the player reaches its level. */
const requiredLevelByIcon = {
  waiGuan: LevelType.waiguanLevel,
  weapon: LevelType.weaponLevel,
  copy: LevelType.copyLevel,
  lilian: LevelType.lilianLevel,
  friend: LevelType.shejiaoLevel,
  warPlace: LevelType.warLevel,
  tuJian: LevelType.tujianLevel,
  boss: LevelType.bossLevel,
  rank: LevelType.rankLevel,
  home: LevelType.homeLevel,
} as const

/** The icons of events and offers have no name. `EventIcons` knows them by their `TimedEvent`. */
export type IconName = CommandName | 'map' | 'fold' | 'afk'
interface SpecialIconClasses {
  map: MenuMapIcon
  fold: MenuFoldIcon
  afk: MenuAfkIcon
  chat: MenuChatIcon
  vip: MenuVipIcon
  xianwei: MenuXianweiIcon
  mail: MenuNumIcon
  privateChat: MenuNumIcon
  friendResponse: MenuNumIcon
}
type IconClassByName = SpecialIconClasses & Record<Exclude<IconName, keyof SpecialIconClasses>, MenuIcon>

/** All icons of the menu: six rows, and a few icons outside the rows. */
export class MenuIcons {
  /** Progress of the lower row: 0 is folded away, `SLIDE_FRAMES` is fully open. */
  slideFrames = 0
  readonly rows: Readonly<Record<RowName, MenuRow>>
  private readonly iconByName = new Map<IconName, MenuBaseIcon>()
  private readonly iconsWithoutRow = new Set<MenuBaseIcon>()

  constructor(
    controller: ScenePanelController,
    private readonly onPress: (name: CommandName) => unknown,
  ) {
    const { winWidth: w, winHeight: h } = gameData
    this.rows = {
      top: new MenuRow(getTopRowPosition, { isSorted: true }),
      second: new MenuRow(i => ({ x: w - RIGHT_MARGIN - i * ICON_GAP, y: h - 120 })),
      side: new MenuRow(i => ({ x: w - 45, y: 60 + i * WIDE_ICON_GAP })),
      lower: new MenuRow((i, count) => getLowerRowPosition(i, count, this.slideFrames / SLIDE_FRAMES)),
      portrait: new MenuRow(i => ({ x: 60 + i * ICON_GAP, y: h - 134 })),
      events: new MenuRow((i, count) => ({ x: w / 2 + (i - (count - 1) / 2) * ICON_GAP, y: 155 })),
    }
    this.addWithoutRow('set', new MenuIcon('sceneIcon/ui_settingIcon.png'), { x: 45, y: 49 })
    this.addWithoutRow('chat', new MenuChatIcon(), { x: w / 2 - 250, y: 49 })
    this.addWithoutRow('afk', new MenuAfkIcon(), { x: w - 325, y: 62 })
    this.add('vip', new MenuVipIcon(), 'portrait')
    this.add('charge', new MenuIcon('sceneIcon/ui_chargeIcon.png'), 'portrait')
    this.add('map', new MenuMapIcon(controller), 'top')
    this.add('fold', new MenuFoldIcon(), 'side')
    this.addPermanentIcons()
  }

  private addPermanentIcons() {
    for (const row of ['lower', 'side', 'top'] as const) {
      permanentIcons[row].forEach(([name, picture], i) => {
        // Index 0 of the top row is the map icon
        this.add(name, new MenuIcon(`sceneIcon/${picture}.png`), row, i + 1)
      })
    }
  }

  get<Name extends IconName>(name: Name) {
    return this.iconByName.get(name) as IconClassByName[Name] | undefined
  }

  names() {
    return [...this.iconByName.keys()]
  }

  /** Adds an icon at the end of a row. Only the top row is sorted, by the `index` of its icons. */
  add<Name extends IconName>(name: Name, icon: IconClassByName[Name], row: RowName, index = 0) {
    this.register(name, icon)
    icon.index = index
    this.rows[row].add(icon)
    return icon
  }

  addWithoutRow<Name extends IconName>(name: Name, icon: IconClassByName[Name], { x, y }: Readonly<Point>) {
    this.register(name, icon)
    this.iconsWithoutRow.add(icon)
    icon.move(x, y)
    return icon
  }

  remove(name: IconName) {
    const icon = this.iconByName.get(name)
    if (!icon) return
    this.iconByName.delete(name)
    this.iconsWithoutRow.delete(icon)
    for (const row of Object.values(this.rows)) row.remove(icon)
    icon.dispose()
  }

  updateLocks(level: number) {
    for (const [name, openLevel] of Object.entries(requiredLevelByIcon)) {
      this.get(name as keyof typeof requiredLevelByIcon)?.setIsOpen(level >= openLevel, openLevel)
    }
  }

  /** Hides the icons that one of the boxes overlaps. */
  hideCoveredIcons(coveredAreas: readonly Rect[]) {
    for (const row of Object.values(this.rows)) row.hideCoveredIcons(coveredAreas)
    for (const icon of this.iconsWithoutRow) icon.hideIfCovered(coveredAreas)
  }

  /** The icon that takes a touch at this point. */
  find(point: Readonly<Point>) {
    for (const row of Object.values(this.rows)) {
      const icon = row.list.find(icon => icon.isMouseOver(point))
      if (icon) return icon
    }
    return [...this.iconsWithoutRow].find(icon => icon.isMouseOver(point))
  }

  dispose() {
    for (const row of Object.values(this.rows)) row.dispose()
    for (const icon of this.iconsWithoutRow) icon.dispose()
    this.iconsWithoutRow.clear()
    this.iconByName.clear()
  }

  private register(name: IconName, icon: MenuBaseIcon) {
    this.iconByName.set(name, icon)
    const hasOwnAction = name === 'map' || name === 'fold' || name === 'afk'
    if (!hasOwnAction) icon.setCallback(() => this.onPress(name))
  }
}

/** The top row goes from the upper right corner to the left, and continues in another line below the second row. */
function getTopRowPosition(index: number): Point {
  const { winWidth, winHeight } = gameData
  const firstX = winWidth - RIGHT_MARGIN
  const x = firstX - index * ICON_GAP
  if (x >= PORTRAIT_RIGHT_EDGE) return { x, y: winHeight - TOP_ROW_MARGINS.firstLine }
  const countInFirstLine = Math.floor((firstX - PORTRAIT_RIGHT_EDGE) / ICON_GAP) + 1
  const indexInSecondLine = index - countInFirstLine
  // The exit button has the first place of the second line.
  return { x: firstX - (indexInSecondLine + 1) * ICON_GAP, y: winHeight - TOP_ROW_MARGINS.secondLine }
}

/** The lower row goes from the fold button to the left. `slide` is 0 for the folded row, 1 for the open row. */
function getLowerRowPosition(index: number, count: number, slide: number): Point {
  const { winWidth } = gameData
  const openX = winWidth - 127
  const foldedX = winWidth + 48 + (count - 1) * WIDE_ICON_GAP
  const firstX = foldedX + (openX - foldedX) * slide
  return { x: firstX - index * WIDE_ICON_GAP, y: 60 }
}
