import { facade, gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { EventNames } from '../../../data/EventNames'
import type { Point } from '../../../engine/geometry'
import type { ScenePlayerInfo } from '../../../scene/models/ScenePlayerInfo'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { HeadOrder, HeadView, type HeadZone } from './HeadView'

const HEAD: Readonly<Point> = { x: 42, y: 45 }
const BADGE: Readonly<Point> = { x: 10, y: 12 }
/** Turns a bar that grows to the right into one that grows upwards. */
const UPWARDS = 270
/** His actions as one meets him on the way. */
const MENU_KIND = 1
const MENU: Readonly<Point> = { x: 422, y: 55 }

/** Another player: the ring around his head is his life, and a touch shows what can be done with him. */
export class PlayerHeadView extends HeadView<ScenePlayerInfo> {
  protected readonly zone: HeadZone = { slot: 2, x: 387, fromTop: 55, width: 100, height: 100 }
  private readonly icon = this.addPicture('sceneIcon/PlayerHeadIcon2_1.png', HEAD, HeadOrder.icon)
  private readonly levelLabel = this.addDigits(BADGE)
  private readonly nameLabel = this.addName({ x: 42, y: -16 })
  private readonly ring = this.addRing()

  constructor() {
    super()
    this.addPicture('sceneIcon/ui_playerHpBg.png', HEAD, HeadOrder.board)
    this.addPicture('sceneIcon/ui_levelBg.png', BADGE, HeadOrder.badge)
    this.nameLabel.color = ColorType.yellow
    // It lies on whatever ground the map has there.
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
    if (this.ring) this.ring.percentage = Math.floor((hp / maxHp) * 100)
  }

  protected override onTouch() {
    const { winHeight } = gameData
    facade.tipsManager.showPlayerMenuTip(MENU_KIND, this.shown?.figureInfo, {
      x: MENU.x,
      y: winHeight - MENU.y,
    })
  }

  private updateLevel() {
    this.levelLabel.setNumber(this.shown?.figureInfo.level ?? 0)
  }

  private addRing() {
    const picture = this.own(new QVSprite())
    picture.setFrame('sceneIcon/ui_playerHpBar.png')
    const ring = facade.displayFactory.newProgressTimer(picture, 'bar')
    if (!ring) return null
    ring.rotation = UPWARDS
    ring.setPosition(HEAD.x, HEAD.y)
    this.addChild(ring, HeadOrder.bar)
    this.own({ dispose: () => facade.displayFactory.release(ring) })
    return ring
  }
}
