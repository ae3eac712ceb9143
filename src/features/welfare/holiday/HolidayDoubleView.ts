import { facade, gameData } from '../../../core/roots'
import { PanelTabType } from '../../../data/PanelTabType'
import { QVPanel } from '../../../ui/widgets/QVPanel'

const EXPLANATION = 10112
/** Of the copies' window. */
const GUARD_PAGE = 6

/** Tells where rewards are doubled, and leads there. */
export class HolidayDoubleView extends QVPanel {
  constructor() {
    super('holidayDoubleView.ExportJson')
    this.showPicture('titileBg', 'outPic/holidayTitleBg3.png')
    this.showPicture('bg', 'outPic/holidayDoubleBg.png')
    const { copyTemplateList } = gameData.allTemplates
    this.setTexts({
      nameLabel1: copyTemplateList.getCopy(copyTemplateList.SHOUHU_COPYID)?.name,
      nameLabel2: '赚取铜币',
      desLabel: facade.descriptTable.getDescript(EXPLANATION),
      getBtn: '点击前往',
    })
    this.onPress({ getBtn: this.go })
  }

  private go() {
    const { copyTab, copy } = PanelTabType
    facade.layerManager.uiPanelContainer?.initTabs(copyTab, copy, GUARD_PAGE)
  }
}
