import { gameData } from '../../../core/roots'
import { FightMode } from '../../../data/FightMode'
import { overlap, type Rect } from '../../../engine/geometry'
import { Belongings, type Disposable } from '../../../ui/widgets/Belongings'
import type { MainMenu } from './MainMenu'
import { SLIDE_TIME } from './MenuIcons'

/** What stands below the menu, when its lower row is folded away and when it is open. */
const folded = () => ({ chatView: gameData.winWidth / 2 - 204, chat: gameData.winWidth / 2 - 250, set: 45 })
const unfolded = () => ({ chatView: 90, chat: 45, set: -45 })
/** In a narrower window the open lower row lies on the newest words. */
const ROOM_FOR_WORDS = 1205

/**
 * Decides what of the menu is on the screen. In the city all of it is, with the lower row folded away; in the field the
 * skills stand in place of two rows until the player wants those; in a copy there are only skills. While the menu is
 * hidden all this changes as ever, and is seen with the next `show`.
 */
export class MenuLayout {
  private fightMode: number = FightMode.city
  private isFold = true
  /** The skills stand in place of two rows. */
  private isFightUI = false
  private isShow = true
  private hasWords = true
  /** What lies on the menu. */
  private covers: readonly Rect[] = []
  private slide: Disposable | null = null
  private readonly belongings = new Belongings(this)

  constructor(private readonly menu: MainMenu) {
    this.jump(true)
    this.place(true)
  }

  // ---- the lower row

  foldMenu(isFold = !this.isFold) {
    if (isFold === this.isFold) return
    this.setFold(isFold)
    this.place(isFold)
    this.slide = this.belongings.eachFrame(this.foldTick)
  }

  private foldTick() {
    const { icons } = this.menu
    icons.slidIn += Math.sign(this.slideEnd - icons.slidIn)
    if (icons.slidIn === this.slideEnd) this.slide = this.belongings.drop(this.slide)
    icons.rows[4].update()
  }

  /** Without a slide. */
  private jump(isFold: boolean) {
    this.setFold(isFold)
    this.menu.icons.slidIn = this.slideEnd
    this.menu.icons.rows[4].update()
  }

  private setFold(isFold: boolean) {
    this.isFold = isFold
    this.menu.icons.get('fold')?.setFold(isFold)
  }

  private get slideEnd() {
    return this.isFold ? 0 : SLIDE_TIME
  }

  // ---- skills or menu

  setFightMode(fightMode: number) {
    if (fightMode === this.fightMode) return
    this.fightMode = fightMode
    if (fightMode === FightMode.city) this.jump(true)
    this.isFightUI = fightMode !== FightMode.city
    this.place(true)
    this.update()
  }

  changeFightUI(isFightUI = !this.isFightUI) {
    if (isFightUI === this.isFightUI) return
    this.isFightUI = isFightUI
    if (!isFightUI) this.jump(false)
    this.place(isFightUI)
    this.update()
  }

  /** The player has touched his own head, or the guide has done it for him. */
  headClick(value?: boolean) {
    if (this.fightMode === FightMode.city) this.foldMenu(value)
    else if (this.fightMode === FightMode.field) this.changeFightUI(value)
  }

  /** He has touched the map. */
  touchMap() {
    if (this.fightMode === FightMode.city) this.foldMenu(true)
    else if (this.fightMode === FightMode.field) this.changeFightUI(true)
  }

  // ---- all of it

  /** In the field it comes back with the skills. */
  show() {
    if (this.isShow) return
    this.isShow = true
    if (this.fightMode !== FightMode.city) this.changeFightUI(true)
    this.update()
  }

  hide() {
    this.isShow = false
    this.update()
  }

  /** Puts on the screen what belongs there. */
  update() {
    const { isShow, isFightUI } = this
    const { icons, skillPad, joystick } = this.menu
    const { hasMenu } = this
    for (const row of [1, 2, 5, 6] as const) icons.rows[row].show(hasMenu)
    for (const row of [3, 4] as const) icons.rows[row].show(hasMenu && !isFightUI)
    const isFighting = isShow && isFightUI
    if (isFighting) skillPad.show()
    else skillPad.hide()
    for (const name of ['afk', 'exit'] as const) {
      if (isFighting) icons.get(name)?.showIcon()
      else icons.get(name)?.hideIcon()
    }
    joystick.visible = isShow
    this.showWords()
    this.showPreview()
  }

  hideBelow(covers: readonly Rect[]) {
    this.covers = covers
    this.menu.icons.hideBelow(covers)
    this.showPreview()
  }

  dispose() {
    this.belongings.dispose()
  }

  private get hasMenu() {
    return this.isShow && this.fightMode !== FightMode.copy
  }

  private showPreview() {
    const { preview } = this.menu
    if (preview)
      preview.visible = this.hasMenu && !this.covers.some(cover => overlap(preview.getBox(), cover))
  }

  private showWords() {
    this.menu.chatView.visible = this.isShow && this.hasWords
  }

  private place(isFolded: boolean) {
    const places = isFolded ? folded() : unfolded()
    this.menu.chatView.x = places.chatView
    this.hasWords = isFolded || gameData.winWidth >= ROOM_FOR_WORDS
    this.showWords()
    this.menu.icons.get('chat')?.moveX(places.chat)
    this.menu.icons.get('set')?.moveX(places.set)
  }
}
