import { facade, gameData } from '../../core/roots'
import { getText } from '../../data/getText'
import { makeMask } from '../../ui/layers/mask'
import { QVPanel } from '../../ui/widgets/QVPanel'
import type { ScenePanelController } from './ScenePanelController'

const DARKNESS = 200
const RANK_TITLES = 8

/** Congratulates on a higher immortal rank, until the player has seen it. */
export class XianWeiUpLevelPanel extends QVPanel {
  constructor(_controller: ScenePanelController, rank: number) {
    super('xianWeiUpLevelView.ExportJson')
    this.setAnchorPoint(0.5, 0.5)
    this.addMask()
    this.showPicture('tittleBg', 'outPic/xianWeiUpLevelBg.png')
    this.setTexts({
      tittleLabel: getText('XianWeiUpLevelPanel.text1'),
      btnLabel: getText('ClubCreationView.text4'),
    })
    this.onPress({ OKBtn_Copy0: this.dispose })
    this.showTitle(rank)
  }

  /** Below what the layout has, over everything else. */
  private addMask() {
    const { winWidth, winHeight } = gameData
    const mask = this.addOwn(makeMask(DARKNESS), -1)
    mask.setContentSize(winWidth * 2, winHeight * 2)
    mask.setPosition(this.width / 2 - winWidth, this.height / 2 - winHeight)
    mask.blockTouches()
  }

  /** A rank without a title has no picture. */
  private showTitle(rank: number) {
    const { xianWeiTemplateList, titleTemplateList } = gameData.allTemplates
    const titleId = xianWeiTemplateList.list.get(rank)?.titleId
    const title = titleTemplateList.getTitlesByType(RANK_TITLES)?.find(({ id }) => id === titleId)
    if (title) this.showPicture('xianWeiIcon', facade.resPath.getTilteImgPath(title.picPath))
  }
}
