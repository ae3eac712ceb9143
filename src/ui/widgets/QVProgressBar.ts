import { QVSprite } from './QVSprite'

/** A bar that grows from its left end along its own x axis. */
export class QVProgressBar extends QVSprite {
  /** Of the x axis, when the bar is full. */
  private fullScale = 1

  /** The direction is what layouts store; turning the widget is what turns the bar. */
  initUI(path: string, _dir: number, long: number) {
    this.setAnchorPoint(0, 0.5)
    this.setFrame(path)
    this.fullScale = long / this.width
  }

  /** 0 to 100. */
  setPercent(value: number) {
    this.scaleX = (Math.min(100, Math.max(0, value)) / 100) * this.fullScale
  }
}
