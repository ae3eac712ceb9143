import { gameData } from '../../../core/roots'
import { FightMode } from '../../../data/FightMode'
import { overlap, type Rect } from '../../../engine/geometry'
import { Belongings, type Disposable } from '../../../ui/widgets/Belongings'
import type { MainMenu } from './MainMenu'
import { SLIDE_FRAMES } from './MenuIcons'

/** The x of the chat line, the chat icon and the settings icon. They make room for the open lower row. */
const getFoldedPositions = () => ({
  chatView: gameData.winWidth / 2 - 204,
  chat: gameData.winWidth / 2 - 250,
  set: 45,
})
const getUnfoldedPositions = () => ({ chatView: 90, chat: 45, set: -45 })
/** In a narrower window the open lower row covers the chat line. */
const MIN_WIDTH_FOR_CHAT = 1205

/**
 * Decides which parts of the menu are visible. In the city there are all icons and no skill buttons, and the lower row
 * can be folded away. In the field the player switches between the skill buttons and rows 3 and 4. In a copy there are
 * skill buttons and no rows. Changes while the menu is hidden take effect with the next `show`.
 */
export class MenuLayout {
  private fightMode: number = FightMode.city
  private isFold = true
  /** The skill buttons are shown in place of rows 3 and 4. */
  private isFightUI = false
  private isShow = true
  private hasRoomForChat = true
  /** The areas of the screen that panels cover. */
  private covers: readonly Rect[] = []
  private slide: Disposable | null = null
  private readonly belongings = new Belongings(this)

  constructor(private readonly menu: MainMenu) {
    this.foldAtOnce(true)
    this.placeChatAndSettings(true)
  }

  // ---- the lower row

  foldMenu(isFold = !this.isFold) {
    if (isFold === this.isFold) return
    this.setFold(isFold)
    this.placeChatAndSettings(isFold)
    this.slide = this.belongings.eachFrame(this.foldTick)
  }

  private foldTick() {
    const { icons } = this.menu
    icons.slideFrames += Math.sign(this.slideTarget - icons.slideFrames)
    if (icons.slideFrames === this.slideTarget) this.slide = this.belongings.drop(this.slide)
    icons.rows[4].update()
  }

  /** Folds or unfolds the lower row without an animation. */
  private foldAtOnce(isFold: boolean) {
    this.setFold(isFold)
    this.menu.icons.slideFrames = this.slideTarget
    this.menu.icons.rows[4].update()
  }

  private setFold(isFold: boolean) {
    this.isFold = isFold
    this.menu.icons.get('fold')?.setFold(isFold)
  }

  private get slideTarget() {
    return this.isFold ? 0 : SLIDE_FRAMES
  }

  // ---- skill buttons or icons

  setFightMode(fightMode: number) {
    if (fightMode === this.fightMode) return
    this.fightMode = fightMode
    if (fightMode === FightMode.city) this.foldAtOnce(true)
    this.isFightUI = fightMode !== FightMode.city
    this.placeChatAndSettings(true)
    this.update()
  }

  changeFightUI(isFightUI = !this.isFightUI) {
    if (isFightUI === this.isFightUI) return
    this.isFightUI = isFightUI
    if (!isFightUI) this.foldAtOnce(false)
    this.placeChatAndSettings(isFightUI)
    this.update()
  }

  /** Called when the player touches his own head, or by the tutorial. */
  headClick(value?: boolean) {
    if (this.fightMode === FightMode.city) this.foldMenu(value)
    else if (this.fightMode === FightMode.field) this.changeFightUI(value)
  }

  touchMap() {
    if (this.fightMode === FightMode.city) this.foldMenu(true)
    else if (this.fightMode === FightMode.field) this.changeFightUI(true)
  }

  // ---- the whole menu

  /** Outside the city the menu comes back with the skill buttons. */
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

  /** Shows and hides every part of the menu according to the current state. */
  update() {
    const { isShow, isFightUI, areRowsShown } = this
    const { icons, skillPad, joystick } = this.menu
    for (const row of [1, 2, 5, 6] as const) icons.rows[row].show(areRowsShown)
    for (const row of [3, 4] as const) icons.rows[row].show(areRowsShown && !isFightUI)
    const areSkillsShown = isShow && isFightUI
    if (areSkillsShown) skillPad.show()
    else skillPad.hide()
    for (const name of ['afk', 'exit'] as const) {
      if (areSkillsShown) icons.get(name)?.showIcon()
      else icons.get(name)?.hideIcon()
    }
    joystick.visible = isShow
    this.updateChatView()
    this.updatePreview()
  }

  hideCovered(covers: readonly Rect[]) {
    this.covers = covers
    this.menu.icons.hideCovered(covers)
    this.updatePreview()
  }

  dispose() {
    this.belongings.dispose()
  }

  private get areRowsShown() {
    return this.isShow && this.fightMode !== FightMode.copy
  }

  private updatePreview() {
    const { preview } = this.menu
    if (!preview) return
    const isCovered = this.covers.some(cover => overlap(preview.getBox(), cover))
    preview.visible = this.areRowsShown && !isCovered
  }

  private updateChatView() {
    this.menu.chatView.visible = this.isShow && this.hasRoomForChat
  }

  private placeChatAndSettings(isFolded: boolean) {
    const places = isFolded ? getFoldedPositions() : getUnfoldedPositions()
    this.menu.chatView.x = places.chatView
    this.hasRoomForChat = isFolded || gameData.winWidth >= MIN_WIDTH_FOR_CHAT
    this.updateChatView()
    this.menu.icons.get('chat')?.moveX(places.chat)
    this.menu.icons.get('set')?.moveX(places.set)
  }
}
