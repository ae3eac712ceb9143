import { gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { getText } from '../../data/getText'
import { QVImageView } from '../widgets/QVImageView'
import { QVLabel } from '../widgets/QVLabel'
import { QVNode } from '../widgets/QVNode'
import { QVSprite } from '../widgets/QVSprite'
import { RedDot } from './RedDot'

const FLAG_ORDER = 8
const FLAG_TURN = -30
/** This kind of flag hangs straight. */
const STRAIGHT_FLAG = 2

/** One of the tall tabs at the side of a panel. */
export class TabButton extends QVNode {
  private readonly iconImage = this.find('iconImage', QVSprite)
  private readonly bg = this.find(' bg', QVImageView)
  private readonly titleLabel = this.find('titleLabel', QVLabel)
  private readonly barTip = this.find('barTip')
  private readonly levelLabel = this.find('levelLabel', QVLabel, this.barTip)
  private readonly redDot = new RedDot(this, 173, 58)
  private flagImg: QVSprite | null = null
  private selected = false
  /** The icon is a picture of its own instead of a frame of the interface. */
  private isPicture = false

  constructor(private readonly index: number) {
    super('tabBtn.ExportJson')
    if (index === undefined) console.log('+++++切卡索引值不能为空+++++')
    this.barTip.visible = false
  }

  /** The tab that it stands for. */
  getIndex() {
    return this.index
  }

  setTitle(title?: string, color?: QVLabel['color']) {
    if (title !== undefined) this.titleLabel.text = title
    if (color) this.titleLabel.color = color
  }

  /** Says from which level on the tab opens, until the player has reached it. */
  setLevel(level: number, open: () => unknown) {
    this.barTip.visible = true
    this.levelLabel.text = getText('common.tabGroupTips1', level)
    const self = gameData.selfPlayerInfo
    if (!self) return
    const wait = this.follow(self, EventNames.playerInfo_levelUpdate, () => {
      if (self.level < level) return
      this.drop(wait)
      this.barTip.visible = false
      open()
    })
  }

  setIconPath(path: string, isPicture = this.isPicture) {
    this.isPicture = isPicture
    if (!isPicture) {
      if (path) this.iconImage.setFrame(path)
      return
    }
    this.showPicture(this.iconImage, path)
  }

  /** The chosen tab cannot be pressed again. */
  setSelected(value: boolean) {
    if (value === this.selected) return
    this.selected = value
    this.bg.setFrame(value ? 'board/ui_board8.png' : 'board/ui_board7.png')
    this.setTouchEnabled(!value)
  }

  setShowPop(value: boolean) {
    this.redDot.show(value)
  }

  /** Without a path the flag goes. */
  setFlagImg(path?: string | null, kind = 1) {
    if (!path) {
      this.flagImg?.dispose()
      this.flagImg = null
      return
    }
    if (!this.flagImg) {
      this.flagImg = new QVSprite()
      this.addChild(this.flagImg, FLAG_ORDER)
    }
    this.flagImg.setPosition(15, kind === STRAIGHT_FLAG ? 48 : 58)
    if (kind !== STRAIGHT_FLAG) this.flagImg.rotation = FLAG_TURN
    this.flagImg.setFrame(path)
  }

  override dispose() {
    this.setShowPop(false)
    this.setFlagImg()
    super.dispose()
  }
}
