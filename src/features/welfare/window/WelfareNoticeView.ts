import { RichLabel } from '../../../ui/common/RichLabel'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { QVScrollView } from '../../../ui/widgets/QVScrollView'
import type { WelfareController } from '../WelfareController'

const MARGIN = 20
/** Above the first line, whose lower edge is the label's own place. */
const TOP = 15
const LEAST_HEIGHT = 380

/** What is new in the game. */
export class WelfareNoticeView extends QVPanel {
  constructor(controller: WelfareController) {
    super('welfareNoticeView.ExportJson')
    this.showPicture('titileBg', 'outPic/ui_welfareNoticeTitleBg.png')
    const scroll = this.find('scrollView', QVScrollView)
    const width = scroll.getShowWidth()
    const label = this.own(new RichLabel(width - 2 * MARGIN))
    label.setString(controller.getNotice())
    scroll.addContent(label)
    const height = Math.max(LEAST_HEIGHT, label.getHeight())
    label.setPosition(MARGIN, height - TOP)
    scroll.setInnerSize({ width, height: height + TOP })
    scroll.jumpToTop()
  }
}
