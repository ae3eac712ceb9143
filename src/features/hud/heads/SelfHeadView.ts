import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import type { Point } from '../../../engine/geometry'
import type { ScenePlayerInfo } from '../../../scene/models/ScenePlayerInfo'
import { AddNumberUtils } from '../../../ui/common/AddNumberUtils'
import { playClickSound } from '../../../ui/common/onClick'
import { RedDot } from '../../../ui/common/RedDot'
import { QVProgressBar } from '../../../ui/widgets/QVProgressBar'
import { DIGIT_SCALE, HeadView, HeadZOrder, type TouchZone } from './HeadView'

const FACE_POSITION: Readonly<Point> = { x: 50, y: 50 }
const LEVEL_POSITION: Readonly<Point> = { x: 18, y: 18 }
const BAR_POSITION: Readonly<Point> = { x: 100, y: 84 }
const BAR_LENGTH = 130
const MONEY_ICON_SCALE = 0.8
const MONEY_ICON_X = 116
const MONEY_LABEL_X = 134
/** Diamonds and bound diamonds, in the order of `moneyInfo.list`. */
const MONEY_ROWS = [
  { icon: 'icon/ui_moneyIcon1.png', y: 63 },
  { icon: 'icon/ui_moneyIcon10.png', y: 40 },
] as const
const COMBAT_POSITION: Readonly<Point> = { x: 130, y: 16 }
const COMBAT_DIGIT_SET = 2
/** A combat power with more digits is scaled down to fit. */
const MAX_FULL_SIZE_DIGITS = 7

/** The player's own portrait, with his hit points, money and combat power. A touch opens the menu. */
export class SelfHeadView extends HeadView<ScenePlayerInfo> {
  protected readonly touchZone: TouchZone = { slot: 1, x: 120, fromTop: 50, width: 240, height: 100 }
  private readonly icon = this.addPicture('sceneIcon/PlayerHeadIcon1.png', FACE_POSITION, HeadZOrder.icon)
  private readonly levelLabel = this.addDigits(LEVEL_POSITION)
  private readonly hpBar = this.addOwn(new QVProgressBar(), HeadZOrder.bar)
  private readonly moneyLabels = MONEY_ROWS.map(({ icon, y }) => {
    this.addPicture(icon, { x: MONEY_ICON_X, y }, HeadZOrder.badge).setScale(MONEY_ICON_SCALE)
    const label = this.addDigits({ x: MONEY_LABEL_X, y })
    label.setAnchorPoint(0, 0.5)
    return label
  })
  private readonly combatLabel = this.addDigits(COMBAT_POSITION, COMBAT_DIGIT_SET)
  /** Lets a higher combat power count up in its label. */
  private readonly combatCounter: AddNumberUtils
  private readonly redDot = new RedDot(this, 93, 89)

  constructor() {
    super()
    this.addPicture('sceneIcon/ui_selfHeadBg.png', { x: 0, y: 0 }, HeadZOrder.board).setAnchorPoint(0, 0)
    this.addPicture('sceneIcon/ui_selfLevelBg.png', LEVEL_POSITION, HeadZOrder.badge)
    this.hpBar.initUI('bar/ui_bar8.png', 0, BAR_LENGTH)
    this.hpBar.setPosition(BAR_POSITION.x, BAR_POSITION.y)
    this.combatLabel.setAnchorPoint(0, 0.5)
    const self = gameData.selfPlayerInfo!
    this.combatCounter = this.own(new AddNumberUtils(this.combatLabel, self.combat))
    this.own({ dispose: () => this.redDot.show(false) })
    this.follow(facade.dispatcher, EventNames.playerInfo_selfInfo, this.showCombatAtOnce)
    this.follow(self, EventNames.playerInfo_combatUpdate, this.fightUpdateHandler)
    this.follow(self, EventNames.playerInfo_levelUpdate, this.updateLevel)
    this.follow(self.moneyInfo, EventNames.playerInfo_moneyUpdate, this.moneyUpdateHandler)
    this.moneyUpdateHandler()
  }

  /** The red dot is shown while an icon of the menu's foldable row has one. */
  setShowPop(value: boolean) {
    this.redDot.show(value)
  }

  protected updateView({ figureInfo }: ScenePlayerInfo) {
    this.icon.setFrame(`sceneIcon/PlayerHeadIcon${figureInfo.career}.png`)
    this.updateLevel()
    this.moneyUpdateHandler()
    this.fightUpdateHandler()
  }

  protected showHp(hp: number, maxHp: number) {
    this.hpBar.setPercent(Math.floor((hp / maxHp) * 100))
  }

  protected override onTouch() {
    playClickSound()
    facade.dispatcher.tell(EventNames.mainmenu_headClick)
  }

  private updateLevel() {
    this.levelLabel.setNumber(gameData.selfPlayerInfo?.level ?? 0)
  }

  private moneyUpdateHandler() {
    const amounts = gameData.selfPlayerInfo?.moneyInfo.list ?? []
    this.moneyLabels.forEach((label, i) => {
      label.setNumber(Math.max(0, amounts[i] ?? 0))
    })
  }

  private fightUpdateHandler() {
    const combat = gameData.selfPlayerInfo?.combat ?? 0
    this.combatCounter.setValue(combat)
    const digitCount = String(combat).length
    const fittingScale = Math.min(1, MAX_FULL_SIZE_DIGITS / digitCount)
    this.combatLabel.setScale(DIGIT_SCALE * fittingScale)
  }

  /** Called after a login: the combat power of the new role appears at once, without counting up. */
  private showCombatAtOnce() {
    this.combatCounter.setValue(gameData.selfPlayerInfo?.combat ?? 0, false)
  }
}
