import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import type { Point } from '../../../engine/geometry'
import type { ScenePlayerInfo } from '../../../scene/models/ScenePlayerInfo'
import { AddNumberUtils } from '../../../ui/common/AddNumberUtils'
import { RedDot } from '../../../ui/common/RedDot'
import { QVProgressBar } from '../../../ui/widgets/QVProgressBar'
import { DIGIT_SCALE, HeadOrder, HeadView, type HeadZone } from './HeadView'

const HEAD: Readonly<Point> = { x: 50, y: 50 }
const BADGE: Readonly<Point> = { x: 18, y: 18 }
const BAR: Readonly<Point> = { x: 100, y: 84 }
const BAR_LENGTH = 130
const MONEY_SCALE = 0.8
const MONEY_X = 116
/** Diamonds and bound diamonds. */
const MONEY = [
  { icon: 'icon/ui_moneyIcon1.png', y: 63 },
  { icon: 'icon/ui_moneyIcon10.png', y: 40 },
] as const
const FIGHT: Readonly<Point> = { x: 130, y: 16 }
const FIGHT_DIGITS = 2
/** So many digits have room; more are written smaller. */
const FIGHT_ROOM = 7

/** The own head, with what the player has and how strong he is. A touch opens the menu. */
export class SelfHeadView extends HeadView<ScenePlayerInfo> {
  protected readonly zone: HeadZone = { slot: 1, x: 120, fromTop: 50, width: 240, height: 100 }
  private readonly icon = this.addPicture('sceneIcon/PlayerHeadIcon1.png', HEAD, HeadOrder.icon)
  private readonly levelLabel = this.addDigits(BADGE)
  private readonly bar = this.addOwn(new QVProgressBar(), HeadOrder.bar)
  private readonly moneyLabels = MONEY.map(({ icon, y }) => {
    this.addPicture(icon, { x: MONEY_X, y }, HeadOrder.badge).setScale(MONEY_SCALE)
    const label = this.addDigits({ x: MONEY_X + 18, y })
    label.setAnchorPoint(0, 0.5)
    return label
  })
  private readonly fightLabel = this.addDigits(FIGHT, FIGHT_DIGITS)
  private readonly fight: AddNumberUtils
  private readonly dot = new RedDot(this, 93, 89)

  constructor() {
    super()
    this.addPicture('sceneIcon/ui_selfHeadBg.png', { x: 0, y: 0 }, HeadOrder.board).setAnchorPoint(0, 0)
    this.addPicture('sceneIcon/ui_selfLevelBg.png', BADGE, HeadOrder.badge)
    this.bar.initUI('bar/ui_bar8.png', 0, BAR_LENGTH)
    this.bar.setPosition(BAR.x, BAR.y)
    this.fightLabel.setAnchorPoint(0, 0.5)
    const self = gameData.selfPlayerInfo!
    this.fight = this.own(new AddNumberUtils(this.fightLabel, self.combat))
    this.own({ dispose: () => this.dot.show(false) })
    this.follow(self, EventNames.playerInfo_combatUpdate, this.fightUpdateHandler)
    // Another role begins with what it has.
    this.follow(facade.dispatcher, EventNames.playerInfo_selfInfo, () =>
      this.fight.setValue(self.combat, false),
    )
    this.follow(self, EventNames.playerInfo_levelUpdate, this.updateLevel)
    this.follow(self.moneyInfo, EventNames.playerInfo_moneyUpdate, this.moneyUpdateHandler)
    this.moneyUpdateHandler()
  }

  /** Something waits behind the icons that are folded away. */
  setShowPop(value: boolean) {
    this.dot.show(value)
  }

  protected updateView({ figureInfo }: ScenePlayerInfo) {
    this.icon.setFrame(`sceneIcon/PlayerHeadIcon${figureInfo.career}.png`)
    this.updateLevel()
    this.moneyUpdateHandler()
    this.fightUpdateHandler()
  }

  protected showHp(hp: number, maxHp: number) {
    this.bar.setPercent(Math.floor((hp / maxHp) * 100))
  }

  protected override onTouch() {
    facade.soundManager.playSound(facade.soundManager.BTN)
    facade.dispatcher.tell(EventNames.mainmenu_headClick)
  }

  private updateLevel() {
    this.levelLabel.setNumber(gameData.selfPlayerInfo?.level ?? 0)
  }

  private moneyUpdateHandler() {
    this.moneyLabels.forEach((label, i) => {
      label.setNumber(Math.max(0, gameData.selfPlayerInfo?.moneyInfo.list[i] ?? 0))
    })
  }

  private fightUpdateHandler() {
    const combat = gameData.selfPlayerInfo?.combat ?? 0
    this.fight.setValue(combat)
    const { length } = String(combat)
    this.fightLabel.setScale(DIGIT_SCALE * Math.min(1, FIGHT_ROOM / length))
  }
}
