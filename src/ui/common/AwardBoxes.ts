import { ColorType } from '../../data/ColorType'
import { getText } from '../../data/getText'
import type { QVNode } from '../widgets/QVNode'
import { QVProgressBar } from '../widgets/QVProgressBar'
import { QVSprite } from '../widgets/QVSprite'
import type { AwardEntry } from './AwardItemView'
import { lightBox } from './light'
import { onClick } from './onClick'
import { sendOnce } from './sendOnce'
import { showAwards } from './showAwards'
import type { Claim } from './showClaim'

/** One of the awards that wait along the way. */
export interface Box {
  id: number
  /** What the player must have reached. */
  need: number
  awards: readonly AwardEntry[]
  isTaken: boolean
}

export interface BoxesOptions<Kind extends Box> {
  /** No other boxes are called so: "fruit". */
  what: string
  /** "#" is the number of the place, from 1 on. */
  box?: string
  caption?: string
  bar?: string
  /** Below a box that is not due yet; its need where nothing else is said. */
  due?: (box: Kind) => string
  /** Of the list that shows what is in it. */
  title: (box: Kind) => string
  claim: (box: Kind) => unknown
  /** What can be taken is taken with the first touch, without the list. */
  claimsAtOnce?: boolean
  /** The one that was taken last stays in view. */
  keepsLast?: boolean
}

const OPENED = 'icon/ui_boxIcon0.png'

/** Boxes along a bar. Where there are more than places, the first that is not taken stands in front. */
export class AwardBoxes<Kind extends Box = Box> {
  private readonly places: readonly string[]
  private boxes: readonly Kind[] = []
  private start = 0
  private total = 0

  constructor(
    private readonly owner: QVNode,
    private readonly options: BoxesOptions<Kind>,
  ) {
    const { box = 'box#' } = options
    const places: string[] = []
    while (owner.getChildByName(at(box, places.length))) places.push(at(box, places.length))
    this.places = places
    places.forEach((name, i) => {
      onClick(owner.find(name, QVSprite), () => this.open(i), owner)
    })
  }

  /** What the player has reached; the percentage of the bar, where it does not follow from the boxes. */
  show(boxes: readonly Kind[], total: number, percent?: number) {
    this.boxes = boxes
    this.total = total
    const firstOpen = boxes.findIndex(({ isTaken }) => !isTaken)
    const last = Math.max(0, boxes.length - this.places.length)
    const first = firstOpen - (this.options.keepsLast ? 1 : 0)
    this.start = firstOpen < 0 ? last : Math.min(Math.max(0, first), last)
    this.places.forEach((name, i) => {
      this.showBox(name, i, boxes[this.start + i])
    })
    const { bar } = this.options
    if (bar) this.owner.find(bar, QVProgressBar).setPercent(percent ?? this.getPercent())
  }

  private showBox(name: string, index: number, box: Kind | undefined) {
    const { owner } = this
    const { caption, due } = this.options
    owner.reveal(box !== undefined, name)
    const claim = box ? this.getClaim(box) : 'closed'
    owner.find(name, QVSprite).setFrame(claim === 'taken' ? OPENED : `icon/ui_boxIcon${index + 1}.png`)
    lightBox(owner, name, claim === 'ready')
    if (!caption) return
    const texts = {
      closed: [box ? (due?.(box) ?? box.need) : '', ColorType.orange],
      ready: [getText('HuanZhuangPanel.text6'), ColorType.green],
      taken: [getText('welfareResGetBackView.btn1'), ColorType.gray],
    } as const
    owner.setTexts({ [at(caption, index)]: texts[claim] })
  }

  private getClaim({ isTaken, need }: Kind): Claim {
    if (isTaken) return 'taken'
    return this.total >= need ? 'ready' : 'closed'
  }

  /** Each box has the same part of the bar, however far it is to the next one. */
  private getPercent() {
    const { boxes, start, total } = this
    let percent = 0
    let from = boxes[start - 1]?.need ?? 0
    for (const { need } of boxes.slice(start, start + this.places.length)) {
      const part = need > from ? (total - from) / (need - from) : 1
      percent += Math.min(1, Math.max(0, part)) * (100 / this.places.length)
      from = need
    }
    return percent
  }

  private open(index: number) {
    const box = this.boxes[this.start + index]
    if (!box) return
    const { owner } = this
    const { what, title, claim, claimsAtOnce } = this.options
    const isReady = this.getClaim(box) === 'ready'
    const take = () => sendOnce(owner, { what: `${what} ${box.id}`, send: () => claim(box) })
    if (isReady && claimsAtOnce) take()
    else showAwards(owner, { title: title(box), awards: box.awards, canClaim: isReady, claim: take })
  }
}

function at(name: string, index: number) {
  return name.replace('#', String(index + 1))
}
