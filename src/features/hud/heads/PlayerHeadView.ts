import { facade, gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { EventNames } from '../../../data/EventNames'
import type { Point } from '../../../engine/geometry'
import type { ScenePlayerInfo } from '../../../scene/models/ScenePlayerInfo'
import { PlayerMenuType } from '../../../ui/tips/PlayerMenuTip'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { HeadView, HeadZOrder, type TouchZone } from './HeadView'

const FACE_POSITION: Readonly<Point> = { x: 42, y: 45 }
const LEVEL_POSITION: Readonly<Point> = { x: 10, y: 12 }
/** In degrees: turns a bar that grows to the right into one that grows upwards. */
const UPWARDS_ROTATION = 270
/** Where the menu of actions opens, measured from the upper left corner of the window. */
const MENU_POSITION = { x: 422, fromTop: 55 }

/** The portrait of another player. The ring around it shows his hit points, and a touch opens a menu of actions. */
export class PlayerHeadView extends HeadView<ScenePlayerInfo> {
  protected readonly touchZone: TouchZone = { slot: 2, x: 387, fromTop: 55, width: 100, height: 100 }
  private readonly icon = this.addPicture('sceneIcon/PlayerHeadIcon2_1.png', FACE_POSITION, HeadZOrder.icon)
  private readonly levelLabel = this.addDigits(LEVEL_POSITION)
  private readonly nameLabel = this.addName({ x: 42, y: -16 })
  private readonly hpRing = this.addHpRing()

  constructor() {
    super()
    this.addPicture('sceneIcon/ui_playerHpBg.png', FACE_POSITION, HeadZOrder.board)
    this.addPicture('sceneIcon/ui_levelBg.png', LEVEL_POSITION, HeadZOrder.badge)
    this.nameLabel.color = ColorType.yellow
    // The name has no background of its own and must be readable on any map.
    this.nameLabel.setShadow(ColorType.black, 0, -1, 2)
  }

  protected override listenTo(player: ScenePlayerInfo) {
    const { figureInfo } = player
    return [
      ...super.listenTo(player),
      this.follow(figureInfo, EventNames.playerInfo_levelUpdate, this.updateLevel),
    ]
  }

  protected updateView({ figureInfo }: ScenePlayerInfo) {
    this.icon.setFrame(`sceneIcon/PlayerHeadIcon2_${figureInfo.career}.png`)
    this.nameLabel.text = figureInfo.nick
    this.updateLevel()
  }

  protected showHp(hp: number, maxHp: number) {
    if (this.hpRing) this.hpRing.percentage = Math.floor((hp / maxHp) * 100)
  }

  protected override onTouch() {
    const { x, fromTop } = MENU_POSITION
    const position = { x, y: gameData.winHeight - fromTop }
    facade.tipsManager.showPlayerMenuTip(PlayerMenuType.stranger, this.fighter?.figureInfo, position)
  }

  private updateLevel() {
    this.levelLabel.setNumber(this.fighter?.figureInfo.level ?? 0)
  }

  private addHpRing() {
    const picture = this.own(new QVSprite())
    picture.setFrame('sceneIcon/ui_playerHpBar.png')
    const ring = facade.displayFactory.newProgressTimer(picture, 'bar')
    if (!ring) return null
    ring.rotation = UPWARDS_ROTATION
    ring.setPosition(FACE_POSITION.x, FACE_POSITION.y)
    this.addChild(ring, HeadZOrder.bar)
    this.own({ dispose: () => facade.displayFactory.release(ring) })
    return ring
  }
}
