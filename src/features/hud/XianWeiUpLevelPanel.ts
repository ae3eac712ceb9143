import { facade, gameData } from '../../core/roots'
import { getText } from '../../data/getText'
import { darkenAround } from '../../ui/layers/mask'
import { TopLayerOrder } from '../../ui/layers/TopLayerOrder'
import { QVPanel } from '../../ui/widgets/QVPanel'
import type { ScenePanelController } from './ScenePanelController'

const MASK_OPACITY = 200
const RANK_TITLE_TYPE = 8

/** Congratulates the player on a higher immortal rank (仙位), until he presses the button. */
export class XianWeiUpLevelPanel extends QVPanel {
  constructor(_controller: ScenePanelController, rank: number) {
    super('xianWeiUpLevelView.ExportJson', { closesWithSession: true })
    this.zOrder = TopLayerOrder.newRank
    this.setAnchorPoint(0.5, 0.5)
    darkenAround(this, MASK_OPACITY).blockTouches()
    this.showPicture('tittleBg', 'outPic/xianWeiUpLevelBg.png')
    this.setTexts({
      tittleLabel: getText('XianWeiUpLevelPanel.text1'),
      btnLabel: getText('ClubCreationView.text4'),
    })
    this.onPress({ OKBtn_Copy0: this.dispose })
    this.showTitle(rank)
  }

  /** A rank without a title has no picture. */
  private showTitle(rank: number) {
    const { xianWeiTemplateList, titleTemplateList } = gameData.allTemplates
    const titleId = xianWeiTemplateList.list.get(rank)?.titleId
    const title = titleTemplateList.getTitlesByType(RANK_TITLE_TYPE)?.find(({ id }) => id === titleId)
    if (title) this.showPicture('xianWeiIcon', facade.resPath.getTilteImgPath(title.picPath))
  }
}
