import { facade, gameData } from '../../core/roots'
import { ColorType } from '../../data/ColorType'
import { QVNode } from '../../ui/widgets/QVNode'

const BAR_Y = 210
const TEXT_Y = 240
const HALF_BAR_WIDTH = 89

/** The progress bar that is shown while the local player gathers something. */
export class GatheringBar extends QVNode {
  private readonly fill = facade.displayFactory.newQVSprite()
  private readonly text = facade.displayFactory.newQVLabel(20, true)

  constructor() {
    super()
    const middle = gameData.winWidth / 2
    const background = this.addOwn(facade.displayFactory.newQVSprite())
    background.setFrame('bar/ui_readingBarBg.png')
    background.setPosition(middle, BAR_Y)
    this.addOwn(this.fill)
    this.fill.setFrame('bar/ui_readingBar.png')
    this.fill.setAnchorPoint(0, 0.5)
    this.fill.setPosition(middle - HALF_BAR_WIDTH, BAR_Y)
    this.addOwn(this.text)
    // The shadow keeps the text readable on bright ground.
    this.text.setShadow(ColorType.black, 0, -1, 2)
    this.text.setPosition(middle, TEXT_Y)
  }

  /** Shows the bar empty. */
  show(text: string) {
    this.text.text = text
    this.setValue(0)
    if (!this.parent) facade.layerManager.mainMenuLayer.addChild(this)
  }

  /** From 0 (empty) to 1 (full). */
  setValue(value: number) {
    this.fill.scaleX = value
  }
}
