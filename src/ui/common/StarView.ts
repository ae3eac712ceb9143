import { QVNode } from '../widgets/QVNode'
import { QVSprite } from '../widgets/QVSprite'
import { placeInRow } from './placeInRow'

const BRIGHTEST = 6

/** A row of stars, the first of which are lit. */
export class StarView extends QVNode {
  /** Stars beyond the count wait here, hidden. */
  private readonly viewList: QVSprite[] = []
  private totalCount = 0
  private currentCount = 0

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
    while (this.viewList.length < count) this.viewList.push(this.addStar())
    this.viewList.forEach((star, i) => {
      star.visible = i < count
    })
    placeInRow(this.viewList.slice(0, count), this.intervalX)
  }

  /** It is seen with the next `setColor`. */
  setCurrentCount(count: number) {
    this.currentCount = Math.min(this.totalCount, count)
  }

  /** Of the lit stars, 1 to 6. */
  setColor(colorIndex: number) {
    const lit = Math.min(BRIGHTEST, colorIndex)
    this.viewList.slice(0, this.totalCount).forEach((star, i) => {
      star.setFrame(`icon/ui_startIcon${i < this.currentCount ? lit : 0}.png`)
    })
  }

  private addStar() {
    const star = this.addOwn(new QVSprite())
    star.setFrame('icon/ui_startIcon0.png')
    return star
  }
}
