import { facade, gameData } from '../../../core/roots'
import { PanelTabType } from '../../../data/PanelTabType'
import { QVPanel } from '../../../ui/widgets/QVPanel'

const EXPLANATION_ID = 10112
/** The page of the guard copy in the copies' window. */
const GUARD_COPY_PAGE = 6

/** Announces the copies that give double rewards, and leads to the guard copy. */
export class HolidayDoubleView extends QVPanel {
  constructor() {
    super('holidayDoubleView.ExportJson')
    this.showPicture('titileBg', 'outPic/holidayTitleBg3.png')
    this.showPicture('bg', 'outPic/holidayDoubleBg.png')
    const { copyTemplateList } = gameData.allTemplates
    this.setTexts({
      nameLabel1: copyTemplateList.getCopy(copyTemplateList.SHOUHU_COPYID)?.name,
      nameLabel2: '赚取铜币',
      desLabel: facade.descriptTable.getDescript(EXPLANATION_ID),
      getBtn: '点击前往',
    })
    this.onPress({ getBtn: this.goToCopy })
  }

  private goToCopy() {
    const { copyTab, copy } = PanelTabType
    facade.layerManager.uiPanelContainer?.initTabs(copyTab, copy, GUARD_COPY_PAGE)
  }
}
