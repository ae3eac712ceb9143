import { ColorType } from '../../data/ColorType'
import { getText } from '../../data/getText'
import type { QVNode, Text } from '../widgets/QVNode'
import { QVProgressBar } from '../widgets/QVProgressBar'
import { QVSprite } from '../widgets/QVSprite'
import type { AwardEntry } from './AwardItemView'
import { lightBox } from './light'
import { onClick } from './onClick'
import { sendOnce } from './sendOnce'
import { showAwards } from './showAwards'
import type { ClaimState } from './showClaim'

/** A reward box that opens at a certain progress, such as a number of stars. */
export interface Box {
  id: number
  /** The progress from which the box can be claimed. */
  need: number
  awards: readonly AwardEntry[]
  isClaimed: boolean
}

export interface BoxesOptions<RewardBox extends Box> {
  /** A unique key for the requests of these boxes, such as "fruit". */
  requestId: string
  /** Layout name of the box pictures. "#" stands for the number of the box, from 1 on. */
  box?: string
  /** Layout name of the labels below the boxes, also with "#". */
  caption?: string
  /** Layout name of the progress bar. */
  bar?: string
  /** The text below a box that cannot be claimed yet. By default it is the box's `need`. */
  due?: (box: RewardBox) => string
  /** The title of the panel that lists the content of a box. */
  title: (box: RewardBox) => string
  claim: (box: RewardBox) => unknown
  /** A click on a box that is ready claims it at once, without showing its content first. */
  claimsAtOnce?: boolean
  /** Keeps the last claimed box in view, to the left of the first unclaimed one. */
  keepsLast?: boolean
}

const OPEN_BOX_ICON = 'icon/ui_boxIcon0.png'

/**
 * A row of reward boxes along a progress bar. If there are more boxes than the layout has room for, the row starts
 * with the first unclaimed one.
 */
export class AwardBoxes<RewardBox extends Box = Box> {
  /** The names of the layout's box pictures. */
  private readonly places: readonly string[]
  private boxes: readonly RewardBox[] = []
  /** The index of the first box in view. */
  private firstShown = 0
  /** The player's progress, in the unit of `Box.need`. */
  private progress = 0

  constructor(
    private readonly owner: QVNode,
    private readonly options: BoxesOptions<RewardBox>,
  ) {
    this.places = findPlaces(owner, options.box ?? 'box#')
    this.places.forEach((name, i) => {
      onClick(owner.find(name, QVSprite), () => this.open(i), owner)
    })
  }

  /** Without a percentage the bar is filled to match the boxes in view. */
  show(boxes: readonly RewardBox[], progress: number, percent?: number) {
    this.boxes = boxes
    this.progress = progress
    this.firstShown = this.findFirstShownBox()
    this.places.forEach((name, i) => {
      this.showBox(name, i, boxes[this.firstShown + i])
    })
    const { bar } = this.options
    if (bar) this.owner.find(bar, QVProgressBar).setPercent(percent ?? this.getShownPercent())
  }

  private findFirstShownBox() {
    const lastStart = Math.max(0, this.boxes.length - this.places.length)
    const firstUnclaimed = this.boxes.findIndex(({ isClaimed }) => !isClaimed)
    if (firstUnclaimed < 0) return lastStart
    const start = this.options.keepsLast ? firstUnclaimed - 1 : firstUnclaimed
    return Math.min(Math.max(0, start), lastStart)
  }

  private showBox(name: string, index: number, box: RewardBox | undefined) {
    const { owner } = this
    const { caption } = this.options
    const state = box ? this.getClaimState(box) : 'unearned'
    const frame = state === 'claimed' ? OPEN_BOX_ICON : `icon/ui_boxIcon${index + 1}.png`
    owner.reveal(box !== undefined, name)
    owner.find(name, QVSprite).setFrame(frame)
    lightBox(owner, name, state === 'ready')
    if (caption) owner.setTexts({ [insertNumber(caption, index)]: box && this.getCaption(box, state) })
  }

  private getCaption(box: RewardBox, state: ClaimState): Text {
    if (state === 'ready') return [getText('HuanZhuangPanel.text6'), ColorType.green]
    if (state === 'claimed') return [getText('welfareResGetBackView.btn1'), ColorType.gray]
    return [this.options.due?.(box) ?? box.need, ColorType.orange]
  }

  private getClaimState({ isClaimed, need }: RewardBox): ClaimState {
    if (isClaimed) return 'claimed'
    return this.progress >= need ? 'ready' : 'unearned'
  }

  /**
   * How far the bar is filled, in percent. Every box in view takes an equal part of it, whatever progress it requires.
   */
  private getShownPercent() {
    const { boxes, firstShown, progress } = this
    const percentOfBox = 100 / this.places.length
    let percent = 0
    let previousNeed = boxes[firstShown - 1]?.need ?? 0
    for (const { need } of boxes.slice(firstShown, firstShown + this.places.length)) {
      const share = need > previousNeed ? (progress - previousNeed) / (need - previousNeed) : 1
      percent += Math.min(1, Math.max(0, share)) * percentOfBox
      previousNeed = need
    }
    return percent
  }

  private open(index: number) {
    const box = this.boxes[this.firstShown + index]
    if (!box) return
    const { owner } = this
    const { requestId, title, claim, claimsAtOnce } = this.options
    const isReady = this.getClaimState(box) === 'ready'
    const sendClaim = () => sendOnce(owner, { requestId: `${requestId} ${box.id}`, send: () => claim(box) })
    if (isReady && claimsAtOnce) sendClaim()
    else showAwards(owner, { title: title(box), awards: box.awards, canClaim: isReady, claim: sendClaim })
  }
}

/** The names of all places that the layout has for boxes. */
function findPlaces(owner: QVNode, box: string) {
  const places: string[] = []
  for (let name = insertNumber(box, 0); owner.getChildByName(name); name = insertNumber(box, places.length)) {
    places.push(name)
  }
  return places
}

/** Puts the number of a box into a layout name: "box#" and 0 make "box1". */
function insertNumber(name: string, index: number) {
  return name.replace('#', String(index + 1))
}
