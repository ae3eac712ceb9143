import { QVSprite } from './QVSprite'

/** A progress bar that grows from its left end. To make it grow in another direction, the whole widget is rotated. */
export class QVProgressBar extends QVSprite {
  /** The x scale of a full bar. */
  private fullScale = 1

  /** `_dir`, the bar's direction in the layout, has no effect. `long` is the length of a full bar. */
  initUI(path: string, _dir: number, long: number) {
    this.setAnchorPoint(0, 0.5)
    this.setFrame(path)
    this.fullScale = long / this.width
  }

  /** From 0 to 100. */
  setPercent(value: number) {
    this.scaleX = (Math.min(100, Math.max(0, value)) / 100) * this.fullScale
  }
}
