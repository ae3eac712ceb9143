import { QVNode } from '../widgets/QVNode'
import { QVSprite } from '../widgets/QVSprite'
import { placeInRow } from './placeInRow'

const MAX_STAR_COLOR = 6

/** A row of stars, of which the first ones are lit. */
export class StarView extends QVNode {
  /** All stars that were ever needed. Those beyond the current count are hidden. */
  private readonly stars: QVSprite[] = []
  private totalCount = 0
  private litCount = 0

  constructor(private readonly intervalX = 40) {
    super()
  }

  setInfo(totalCount: number, currentCount: number, colorIndex: number) {
    this.setCount(totalCount)
    this.setCurrentCount(currentCount)
    this.setColor(colorIndex)
  }

  setCount(count: number) {
    if (count === this.totalCount) return
    this.totalCount = count
    while (this.stars.length < count) this.stars.push(this.addStar())
    this.stars.forEach((star, i) => {
      star.visible = i < count
    })
    placeInRow(this.stars.slice(0, count), this.intervalX)
  }

  /** Sets how many stars are lit. This becomes visible with the next call of `setColor`. */
  setCurrentCount(count: number) {
    this.litCount = Math.min(this.totalCount, count)
  }

  /** Colours the lit stars. There are colours 1 to 6. */
  setColor(colorIndex: number) {
    const lit = Math.min(MAX_STAR_COLOR, colorIndex)
    this.stars.slice(0, this.totalCount).forEach((star, i) => {
      star.setFrame(`icon/ui_startIcon${i < this.litCount ? lit : 0}.png`)
    })
  }

  private addStar() {
    const star = this.addOwn(new QVSprite())
    star.setFrame('icon/ui_startIcon0.png')
    return star
  }
}
