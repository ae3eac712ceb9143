import { facade, gameData } from '../../core/roots'
import { ColorType } from '../../data/ColorType'
import { QVNode } from '../../ui/widgets/QVNode'

const BAR_Y = 210
const TEXT_Y = 240
/** From the left end to the middle. */
const HALF_BAR = 89

/** Shows how far the own player is with something that takes its time. */
export class ReadingBar extends QVNode {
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
    this.fill.setPosition(middle - HALF_BAR, BAR_Y)
    this.addOwn(this.text)
    // To be read on pale grass, too.
    this.text.setShadow(ColorType.black, 0, -1, 2)
    this.text.setPosition(middle, TEXT_Y)
  }

  /** Empty. */
  show(text: string) {
    this.text.text = text
    this.setValue(0)
    if (!this.parent) facade.layerManager.mainMenuLayer.addChild(this)
  }

  /** 0 to 1. */
  setValue(value: number) {
    this.fill.scaleX = value
  }
}
