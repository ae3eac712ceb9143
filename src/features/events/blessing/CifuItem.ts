import { facade } from '../../../core/roots'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'

/** The pictures of two kinds of blessing. All others have the common one. */
const PICTURES: Readonly<Record<number, string>> = { 6: 'outPic/hongbao1.png', 3: 'outPic/hongbao2.png' }
const COMMON_PICTURE = 'outPic/holi_hongbao.png'
const ICON_POSITION = { x: 87, y: 51 }
/** Frames until the envelope stops. */
const RISING_TIME = 100
/** In pixels per frame. */
const SPEED = { least: 2, most: 4 }

/** A red envelope that rises over everything else. */
export class CifuItem extends QVNode {
  readonly icon = this.addOwn(new QVSprite())
  private readonly speed = SPEED.least + Math.random() * (SPEED.most - SPEED.least)
  private rising: Disposable | null = null

  constructor(private readonly kind: number) {
    super()
  }

  start() {
    this.icon.setPosition(ICON_POSITION.x, ICON_POSITION.y)
    this.showPicture(this.icon, PICTURES[this.kind] ?? COMMON_PICTURE)
    this.rising = this.eachFrame(this.rise)
    this.afterFrames(RISING_TIME, this.stop)
    facade.layerManager.topLayer.addChild(this)
  }

  stop() {
    this.rising = this.drop(this.rising)
  }

  private rise() {
    this.y += this.speed
  }
}
