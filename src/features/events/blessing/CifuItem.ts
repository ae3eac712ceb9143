import { facade } from '../../../core/roots'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'

/** By the kind of the blessing; all others look the same. */
const PICTURES: Readonly<Record<number, string>> = { 6: 'outPic/hongbao1.png', 3: 'outPic/hongbao2.png' }
const COMMON_PICTURE = 'outPic/holi_hongbao.png'
const MIDDLE = { x: 87, y: 51 }
/** In frames; then it waits. */
const RISING_TIME = 100
/** In pixels a frame. */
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
    this.icon.setPosition(MIDDLE.x, MIDDLE.y)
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
