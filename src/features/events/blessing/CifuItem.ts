import { facade } from '../../../core/roots'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'

/** The pictures of the envelopes by the kind of the blessing. All other kinds have the common picture. */
const PICTURES: Readonly<Record<number, string>> = { 6: 'outPic/hongbao1.png', 3: 'outPic/hongbao2.png' }
const DEFAULT_PICTURE = 'outPic/holi_hongbao.png'
const ICON_POSITION = { x: 87, y: 51 }
const RISING_FRAMES = 100
/** In points per frame. */
const MIN_SPEED = 2
const MAX_SPEED = 4

/** A red envelope that rises over everything else. */
export class CifuItem extends QVNode {
  readonly icon = this.addOwn(new QVSprite())
  private readonly speed = MIN_SPEED + Math.random() * (MAX_SPEED - MIN_SPEED)
  private rising: Disposable | null = null

  constructor(private readonly kind: number) {
    super()
  }

  /** Shows the envelope, which rises for some time and then stays where it is. */
  start() {
    this.icon.setPosition(ICON_POSITION.x, ICON_POSITION.y)
    this.showPicture(this.icon, PICTURES[this.kind] ?? DEFAULT_PICTURE)
    this.rising = this.eachFrame(this.rise)
    this.afterFrames(RISING_FRAMES, this.stop)
    facade.layerManager.topLayer.addChild(this)
  }

  stop() {
    this.rising = this.drop(this.rising)
  }

  private rise() {
    this.y += this.speed
  }
}
