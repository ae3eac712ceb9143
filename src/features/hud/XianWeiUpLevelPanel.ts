import { facade, gameData } from '../../core/roots'
import { getText } from '../../data/getText'
import { darkenAround } from '../../ui/layers/mask'
import { QVPanel } from '../../ui/widgets/QVPanel'
import type { ScenePanelController } from './ScenePanelController'

const DARKNESS = 200
const RANK_TITLES = 8

/** Congratulates on a higher immortal rank, until the player has seen it. */
export class XianWeiUpLevelPanel extends QVPanel {
  constructor(_controller: ScenePanelController, rank: number) {
    super('xianWeiUpLevelView.ExportJson', { closesWithSession: true })
    this.setAnchorPoint(0.5, 0.5)
    darkenAround(this, DARKNESS).blockTouches()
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
    const title = titleTemplateList.getTitlesByType(RANK_TITLES)?.find(({ id }) => id === titleId)
    if (title) this.showPicture('xianWeiIcon', facade.resPath.getTilteImgPath(title.picPath))
  }
}
