import { RichLabel } from '../../../ui/common/RichLabel'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { QVScrollView } from '../../../ui/widgets/QVScrollView'
import type { WelfareController } from '../WelfareController'

const MARGIN = 20
/** Room for the first line, whose lower edge is at the label's position. */
const TOP_MARGIN = 15
const MIN_HEIGHT = 380

/** The notice about the game's latest update. */
export class WelfareNoticeView extends QVPanel {
  constructor(controller: WelfareController) {
    super('welfareNoticeView.ExportJson')
    this.showPicture('titileBg', 'outPic/ui_welfareNoticeTitleBg.png')
    this.showText(controller.getNotice())
  }

  private showText(text: string) {
    const scroll = this.find('scrollView', QVScrollView)
    const width = scroll.getShowWidth()
    const label = this.own(new RichLabel(width - 2 * MARGIN))
    label.setString(text)
    scroll.addContent(label)
    const height = Math.max(MIN_HEIGHT, label.getHeight())
    label.setPosition(MARGIN, height - TOP_MARGIN)
    scroll.setInnerSize({ width, height: height + TOP_MARGIN })
    scroll.jumpToTop()
  }
}
