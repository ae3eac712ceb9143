import { gameData } from '../../../core/roots'
import { FightMode } from '../../../data/FightMode'
import { overlap, type Rect } from '../../../engine/geometry'
import { Belongings, type Disposable } from '../../../ui/widgets/Belongings'
import type { MainMenu } from './MainMenu'
import { SLIDE_FRAMES } from './MenuIcons'

type RowState = 'folded' | 'open'

/** The x of the chat line, the chat icon and the settings icon. They make room for the open lower row. */
const chatAndSettingsPositions = {
  folded: () => ({ chatView: gameData.winWidth / 2 - 204, chat: gameData.winWidth / 2 - 250, set: 45 }),
  open: () => ({ chatView: 90, chat: 45, set: -45 }),
} satisfies Record<RowState, () => object>
/** In a narrower window the open lower row covers the chat line. */
const MIN_WIDTH_FOR_CHAT = 1205

/**
 * Decides which parts of the menu are visible. In the city there are all icons and no skill buttons, and the lower row
 * can be folded away. In the field the player switches between the skill buttons and the icons of the side and lower
 * rows. In a copy there are skill buttons and no rows. Changes while the menu is hidden take effect with the next
 * `show`.
 */
export class MenuLayout {
  private fightMode: number = FightMode.city
  private lowerRow: RowState = 'folded'
  /** The skill buttons are shown in place of the side and lower rows. */
  private showsSkills = false
  private isMenuShown = true
  private hasRoomForChat = true
  /** The areas of the screen that panels cover. */
  private coveredAreas: readonly Rect[] = []
  private slideAnimation: Disposable | null = null
  private readonly belongings = new Belongings(this)

  constructor(private readonly menu: MainMenu) {
    this.setLowerRowAtOnce('folded')
    this.placeChatAndSettings('folded')
  }

  // ---- the lower row

  /** Slides the lower row out of the window or back. Without an argument it toggles. */
  foldMenu(isFold = this.lowerRow === 'open') {
    const state = isFold ? 'folded' : 'open'
    if (state === this.lowerRow) return
    this.setLowerRow(state)
    this.placeChatAndSettings(state)
    this.slideAnimation = this.belongings.eachFrame(this.foldTick)
  }

  private foldTick() {
    const { icons } = this.menu
    icons.slideFrames += Math.sign(this.targetSlideFrames - icons.slideFrames)
    if (icons.slideFrames === this.targetSlideFrames)
      this.slideAnimation = this.belongings.drop(this.slideAnimation)
    icons.rows.lower.update()
  }

  /** Folds or opens the lower row without an animation. */
  private setLowerRowAtOnce(state: RowState) {
    this.setLowerRow(state)
    this.menu.icons.slideFrames = this.targetSlideFrames
    this.menu.icons.rows.lower.update()
  }

  private setLowerRow(state: RowState) {
    this.lowerRow = state
    this.menu.icons.get('fold')?.setFold(state === 'folded')
  }

  private get targetSlideFrames() {
    return this.lowerRow === 'folded' ? 0 : SLIDE_FRAMES
  }

  // ---- skill buttons or icons

  /** Called when the player enters another map. */
  setFightMode(fightMode: number) {
    if (fightMode === this.fightMode) return
    this.fightMode = fightMode
    if (fightMode === FightMode.city) this.setLowerRowAtOnce('folded')
    this.showsSkills = fightMode !== FightMode.city
    this.placeChatAndSettings('folded')
    this.update()
  }

  /** True shows the skill buttons, false the side row and the open lower row. Without an argument it toggles. */
  changeFightUI(isFightUI = !this.showsSkills) {
    if (isFightUI === this.showsSkills) return
    this.showsSkills = isFightUI
    if (!isFightUI) this.setLowerRowAtOnce('open')
    this.placeChatAndSettings(isFightUI ? 'folded' : 'open')
    this.update()
  }

  /** Called when the player touches his own portrait, or by the tutorial. `mainmenu_headClick` describes the value. */
  handlePortraitTouch(value?: boolean) {
    if (this.fightMode === FightMode.city) this.foldMenu(value)
    else if (this.fightMode === FightMode.field) this.changeFightUI(value)
  }

  /** Called when the player touches the map: rows that he had opened disappear. */
  handleMapTouch() {
    if (this.fightMode === FightMode.city) this.foldMenu(true)
    else if (this.fightMode === FightMode.field) this.changeFightUI(true)
  }

  // ---- the whole menu

  /** Outside the city the menu comes back with the skill buttons. */
  show() {
    if (this.isMenuShown) return
    this.isMenuShown = true
    if (this.fightMode !== FightMode.city) this.changeFightUI(true)
    this.update()
  }

  hide() {
    this.isMenuShown = false
    this.update()
  }

  /** Shows and hides every part of the menu according to the current state. */
  update() {
    const { isMenuShown, showsSkills, areRowsShown } = this
    const { top, second, side, lower, portrait, events } = this.menu.icons.rows
    for (const row of [top, second, portrait, events]) row.show(areRowsShown)
    for (const row of [side, lower]) row.show(areRowsShown && !showsSkills)
    if (isMenuShown && showsSkills) this.showSkills()
    else this.hideSkills()
    this.menu.joystick.visible = isMenuShown
    this.updateChatView()
    this.updateFeaturePreview()
  }

  private showSkills() {
    const { icons, skillPad } = this.menu
    skillPad.show()
    icons.get('afk')?.showIcon()
    icons.get('exit')?.showIcon()
  }

  private hideSkills() {
    const { icons, skillPad } = this.menu
    skillPad.hide()
    icons.get('afk')?.hideIcon()
    icons.get('exit')?.hideIcon()
  }

  hideCoveredParts(coveredAreas: readonly Rect[]) {
    this.coveredAreas = coveredAreas
    this.menu.icons.hideCoveredIcons(coveredAreas)
    this.updateFeaturePreview()
  }

  dispose() {
    this.belongings.dispose()
  }

  private get areRowsShown() {
    return this.isMenuShown && this.fightMode !== FightMode.copy
  }

  private updateFeaturePreview() {
    const { companionPreview } = this.menu
    if (!companionPreview) return
    const isCovered = this.coveredAreas.some(area => overlap(companionPreview.getBox(), area))
    companionPreview.visible = this.areRowsShown && !isCovered
  }

  private updateChatView() {
    this.menu.chatView.visible = this.isMenuShown && this.hasRoomForChat
  }

  private placeChatAndSettings(lowerRow: RowState) {
    const { chatView, icons } = this.menu
    const positions = chatAndSettingsPositions[lowerRow]()
    chatView.x = positions.chatView
    icons.get('chat')?.moveX(positions.chat)
    icons.get('set')?.moveX(positions.set)
    this.hasRoomForChat = lowerRow === 'folded' || gameData.winWidth >= MIN_WIDTH_FOR_CHAT
    this.updateChatView()
  }
}
