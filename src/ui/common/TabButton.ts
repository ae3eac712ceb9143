import { gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { getText } from '../../data/getText'
import { QVImageView } from '../widgets/QVImageView'
import { QVLabel } from '../widgets/QVLabel'
import { QVNode } from '../widgets/QVNode'
import { QVSprite } from '../widgets/QVSprite'
import { RedDot } from './RedDot'

/** How a flag hangs in the button's corner. */
export const FlagKind = { tilted: 1, upright: 2 } as const
const FLAG_Z_ORDER = 8
const FLAG_TILT = -30

/** A button in the column of tabs at the side of a panel. */
export class TabButton extends QVNode {
  private readonly iconImage = this.find('iconImage', QVSprite)
  private readonly background = this.find(' bg', QVImageView)
  private readonly titleLabel = this.find('titleLabel', QVLabel)
  private readonly lockBar = this.find('barTip')
  private readonly levelLabel = this.find('levelLabel', QVLabel, this.lockBar)
  private readonly redDot = new RedDot(this, 173, 58)
  private flagImg: QVSprite | null = null
  private selected = false
  /** The icon is a picture file, not a frame of the interface atlas. */
  private isPicture = false

  constructor(private readonly index: number) {
    super('tabBtn.ExportJson')
    if (index === undefined) console.log('+++++切卡索引值不能为空+++++')
    this.lockBar.visible = false
  }

  /** The number of the tab, not its position in the column. */
  getIndex() {
    return this.index
  }

  setTitle(title?: string, color?: QVLabel['color']) {
    if (title !== undefined) this.titleLabel.text = title
    if (color) this.titleLabel.color = color
  }

  /** Locks the tab until the player reaches the level: the button shows the level, and `open` is called then. */
  setLevel(level: number, open: () => unknown) {
    this.lockBar.visible = true
    this.levelLabel.text = getText('common.tabGroupTips1', level)
    const self = gameData.selfPlayerInfo
    if (!self) return
    const levelListener = this.follow(self, EventNames.playerInfo_levelUpdate, () => {
      if (self.level < level) return
      this.drop(levelListener)
      this.lockBar.visible = false
      open()
    })
  }

  setIconPath(path: string, isPicture = this.isPicture) {
    this.isPicture = isPicture
    if (isPicture) this.showPicture(this.iconImage, path)
    else if (path) this.iconImage.setFrame(path)
  }

  /** The selected tab cannot be pressed again. */
  setSelected(value: boolean) {
    if (value === this.selected) return
    this.selected = value
    this.background.setFrame(value ? 'board/ui_board8.png' : 'board/ui_board7.png')
    this.setTouchEnabled(!value)
  }

  /** Shows or hides the red dot. */
  setShowPop(value: boolean) {
    this.redDot.show(value)
  }

  /** Shows a flag in the corner, such as one for doubled rewards. Without a path the flag is removed. */
  setFlagImg(path?: string | null, kind: number = FlagKind.tilted) {
    if (!path) {
      this.flagImg?.dispose()
      this.flagImg = null
      return
    }
    if (!this.flagImg) {
      this.flagImg = new QVSprite()
      this.addChild(this.flagImg, FLAG_Z_ORDER)
    }
    const isUpright = kind === FlagKind.upright
    this.flagImg.setPosition(15, isUpright ? 48 : 58)
    if (!isUpright) this.flagImg.rotation = FLAG_TILT
    this.flagImg.setFrame(path)
  }

  override dispose() {
    this.setShowPop(false)
    this.setFlagImg()
    super.dispose()
  }
}
