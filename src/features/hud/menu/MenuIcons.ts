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

const GAP = 80
const WIDE_GAP = 90
export const SLIDE_TIME = 24
/** Left of it the own head takes the touches; the upper row goes on in another line. */
const HEAD_EDGE = 350

/** The icons that are always there, by their rows, each with its picture. */
const fixed = {
  3: [
    ['warPlace', 'mainmenu_btn11'],
    ['copy', 'mainmenu_btn12'],
    ['lilian', 'mainmenu_btn13'],
    ['boss', 'mainmenu_btn14'],
  ],
  4: [
    ['role', 'mainmenu_btn1_1'],
    ['waiGuan', 'mainmenu_btn2'],
    ['weapon', 'mainmenu_btn3'],
    ['tuJian', 'mainmenu_btn8'],
    ['home', 'mainmenu_btn4'],
    ['friend', 'mainmenu_btn6'],
    ['rank', 'mainmenu_btn7'],
  ],
  1: [
    ['shop', 'mainmenu_btn21'],
    ['welfare', 'mainmenu_btn22'],
  ],
} as const satisfies Record<number, readonly (readonly [CommandName, string])[]>

/** What is grey until the player has that level. */
const locks = {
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

/** Every icon that has a name. Those of events and offers are known by their activities instead. */
export type IconName = CommandName | 'map' | 'fold' | 'afk'
interface SpecialKinds {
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
type IconKinds = SpecialKinds & Record<Exclude<IconName, keyof SpecialKinds>, MenuIcon>

/** The icons of the menu, in their six rows and beside them. */
export class MenuIcons {
  /** For how many frames of `SLIDE_TIME` the fourth row has slid in. */
  slidIn = 0
  readonly rows: Readonly<Record<1 | 2 | 3 | 4 | 5 | 6, MenuRow>>
  private readonly named = new Map<IconName, MenuBaseIcon>()
  /** Those in no row. */
  private readonly loose = new Set<MenuBaseIcon>()

  constructor(
    controller: ScenePanelController,
    private readonly callback: (name: CommandName) => unknown,
  ) {
    const { winWidth: w, winHeight: h } = gameData
    this.rows = {
      1: new MenuRow(placeUpper, true),
      2: new MenuRow(i => ({ x: w - 50 - i * GAP, y: h - 120 })),
      3: new MenuRow(i => ({ x: w - 45, y: 60 + i * WIDE_GAP })),
      4: new MenuRow((i, count) => placeLower(i, count, this.slidIn / SLIDE_TIME)),
      5: new MenuRow(i => ({ x: 60 + i * GAP, y: h - 134 })),
      6: new MenuRow((i, count) => ({ x: w / 2 + 40 - count * 40 + i * GAP, y: 155 })),
    }
    this.addLoose('set', new MenuIcon('sceneIcon/ui_settingIcon.png'), { x: 45, y: 49 })
    this.addLoose('chat', new MenuChatIcon(), { x: w / 2 - 250, y: 49 })
    this.addLoose('afk', new MenuAfkIcon(), { x: w - 325, y: 62 })
    this.add('vip', new MenuVipIcon(), 5)
    this.add('charge', new MenuIcon('sceneIcon/ui_chargeIcon.png'), 5)
    this.add('map', new MenuMapIcon(controller), 1)
    this.add('fold', new MenuFoldIcon(), 3)
    for (const row of [4, 3, 1] as const) {
      fixed[row].forEach(([name, picture], i) => {
        this.add(name, new MenuIcon(`sceneIcon/${picture}.png`), row, row === 1 ? i + 1 : 0)
      })
    }
  }

  get<Name extends IconName>(name: Name) {
    return this.named.get(name) as IconKinds[Name] | undefined
  }

  names() {
    return [...this.named.keys()]
  }

  /** The index decides where it stands in the first row. */
  add<Name extends IconName>(name: Name, icon: IconKinds[Name], row: keyof MenuIcons['rows'], index = 0) {
    this.know(name, icon)
    icon.index = index
    this.rows[row].add(icon)
    return icon
  }

  addLoose<Name extends IconName>(name: Name, icon: IconKinds[Name], { x, y }: Readonly<Point>) {
    this.know(name, icon)
    this.loose.add(icon)
    icon.move(x, y)
    return icon
  }

  remove(name: IconName) {
    const icon = this.named.get(name)
    if (!icon) return
    this.named.delete(name)
    this.loose.delete(icon)
    for (const row of Object.values(this.rows)) row.remove(icon)
    icon.dispose()
  }

  updateLocks(level: number) {
    for (const [name, openLevel] of Object.entries(locks)) {
      this.get(name as keyof typeof locks)?.setIsOpen(level >= openLevel, openLevel)
    }
  }

  /** What lies on the menu. */
  hideBelow(covers: readonly Rect[]) {
    for (const row of Object.values(this.rows)) row.hideBelow(covers)
    for (const icon of this.loose) icon.hideBelow(covers)
  }

  /** The one under a finger. */
  find(point: Readonly<Point>) {
    for (const row of Object.values(this.rows)) {
      const icon = row.list.find(icon => icon.isMouseOver(point))
      if (icon) return icon
    }
    return [...this.loose].find(icon => icon.isMouseOver(point))
  }

  dispose() {
    for (const row of Object.values(this.rows)) row.dispose()
    for (const icon of this.loose) icon.dispose()
    this.loose.clear()
    this.named.clear()
  }

  private know(name: IconName, icon: MenuBaseIcon) {
    this.named.set(name, icon)
    if (name !== 'map' && name !== 'fold' && name !== 'afk') icon.setCallback(() => this.callback(name))
  }
}

/** From the upper right corner leftwards, and then in a line below the second row. */
function placeUpper(index: number): Point {
  const { winWidth: w, winHeight: h } = gameData
  const x = w - 50 - index * GAP
  if (x >= HEAD_EDGE) return { x, y: h - 40 }
  const inFirstLine = Math.floor((w - 50 - HEAD_EDGE) / GAP) + 1
  return { x: w - 130 - (index - inFirstLine) * GAP, y: h - 200 }
}

/** From the arrow leftwards; folded away, beyond the window's edge, however many they are. */
function placeLower(index: number, count: number, slide: number): Point {
  const { winWidth: w } = gameData
  const [open, folded] = [w - 127, w + 48 + (count - 1) * WIDE_GAP]
  return { x: folded + (open - folded) * slide - index * WIDE_GAP, y: 60 }
}
