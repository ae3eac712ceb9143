import { getText } from '../../../data/getText'
import { TaskType } from '../../../data/templates/TaskTemplateList'
import { showItems } from '../../../ui/common/showItem'
import { darkenAround } from '../../../ui/layers/mask'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { ScenePanelController } from '../../hud/ScenePanelController'

const DARKNESS = 200
const COUNTDOWN_SECONDS = 10
const FRAMES_PER_SECOND = 60
const CELLS = [1, 2, 3, 4]
const CELL_WIDTH = 130

const TITLES: Readonly<Record<number, string>> = {
  [TaskType.ring]: 'XianWeiUpLevelPanel.text2',
  [TaskType.club]: 'XianWeiUpLevelPanel.text3',
}

type Awards = readonly (readonly [id: number, count: number])[]

/** Congratulates the player on the day's last ring or club task, and closes by itself after some seconds. */
export class TaskCompleteView extends QVPanel {
  private secondsLeft = COUNTDOWN_SECONDS

  constructor(
    private readonly controller: ScenePanelController,
    [type, awards]: readonly [type: number, awards: Awards],
  ) {
    super('taskCompleteView.ExportJson', { closesWithSession: true })
    this.setAnchorPoint(0.5, 0.5)
    darkenAround(this, DARKNESS).blockTouches()
    this.showPicture('tittleBg', 'outPic/taskCompleteBg.png')
    const title = TITLES[type]
    if (title) this.setTexts({ tittleLabel: getText(title) })
    showItems(this, 'cell', awards)
    // Keeps the rewards in the middle if there are fewer than cells.
    const emptyCells = Math.max(0, CELLS.length - awards.length)
    for (const i of CELLS) this.find(`cell${i}`).x += (emptyCells * CELL_WIDTH) / 2
    this.onPress({ OKBtn: this.close })
    this.countSeconds()
  }

  private countSeconds() {
    this.setTexts({ btnLabel: getText('alert.btnTips6', this.secondsLeft) })
    this.afterFrames(FRAMES_PER_SECOND, () => {
      if (--this.secondsLeft <= 0) this.close()
      else this.countSeconds()
    })
  }

  private close() {
    this.controller.hideTaskCompleteView()
  }
}
