import { facade, gameData } from '../../core/roots'
import type { Point } from '../../engine/geometry'

/** The scale of the name, frame by frame: it shrinks quickly and then stays. */
const SCALES = [6, 6, 6, 6, 6, 6, 5, 5, 5, 5, 4, 4, 4, 3, 3, 2, ...Array<number>(48).fill(1)]
const BASE_SCALE = 1.2
const FADE_IN_TICKS = 20
/** The name appears at a random place, up to this far to the right of the given point and above it, in pixels. */
const MAX_RANDOM_OFFSET = { x: 60, y: 100 }
const MIN_OFFSET_Y = 20

/** Shows the name of a skill beside the local player when he uses it. */
export class SkillNamePop {
  private readonly background = facade.displayFactory.newQVSprite()
  private readonly icon = facade.displayFactory.newQVSprite()
  private tickCount = 0

  constructor(skillId: number, { x, y }: Readonly<Point>) {
    const godWeapon = gameData.selfPlayerInfo?.characterInfo.getShenBin() ?? 0
    const iconPath = gameData.allTemplates.skillTemplateList.getSkillIconPath(skillId, godWeapon)
    this.background.setFrame('scene/ui_skillBg.png')
    this.icon.setFrame(`scene/${iconPath}.png`)
    this.icon.opacity = 0
    const placeX = x + Math.random() * MAX_RANDOM_OFFSET.x
    const placeY = -y + MIN_OFFSET_Y + Math.random() * MAX_RANDOM_OFFSET.y
    for (const sprite of [this.background, this.icon]) {
      sprite.setPosition(placeX, placeY)
      facade.layerManager.sceneBloodNode.addChild(sprite)
    }
    facade.ticker.addTick(this.tick, this)
  }

  tick() {
    const scale = SCALES[this.tickCount]
    if (scale === undefined) {
      this.dispose()
      return
    }
    this.icon.setScale(scale * BASE_SCALE)
    this.icon.opacity = Math.min(255, (this.tickCount / FADE_IN_TICKS) * 255)
    this.tickCount++
  }

  dispose() {
    facade.ticker.removeTick(this.tick, this)
    this.background.dispose()
    this.icon.dispose()
  }
}
