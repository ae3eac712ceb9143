import { getText } from '../../../data/getText'
import { TaskType } from '../../../data/templates/TaskTemplateList'
import { showItems } from '../../../ui/common/showItem'
import { darkenAround } from '../../../ui/layers/mask'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { ScenePanelController } from '../../hud/ScenePanelController'

/** The opacity of the dark boards around the view, out of 255. */
const MASK_OPACITY = 200
const COUNTDOWN_SECONDS = 10
const FRAMES_PER_SECOND = 60
const REWARD_CELLS = [1, 2, 3, 4]
const CELL_WIDTH = 130

/** The text key of the title, by the type of the finished tasks. */
const TITLE_KEY_BY_TASK_TYPE: Readonly<Record<number, string>> = {
  [TaskType.ring]: 'XianWeiUpLevelPanel.text2',
  [TaskType.club]: 'XianWeiUpLevelPanel.text3',
}

type Rewards = readonly (readonly [id: number, count: number])[]

/** Congratulates the player on the day's last ring or club task, and closes by itself after some seconds. */
export class TaskCompleteView extends QVPanel {
  private secondsLeft = COUNTDOWN_SECONDS

  constructor(
    private readonly controller: ScenePanelController,
    [taskType, rewards]: readonly [taskType: number, rewards: Rewards],
  ) {
    super('taskCompleteView.ExportJson', { closesWithSession: true })
    this.setAnchorPoint(0.5, 0.5)
    darkenAround(this, MASK_OPACITY).blockTouches()
    this.showPicture('tittleBg', 'outPic/taskCompleteBg.png')
    const titleKey = TITLE_KEY_BY_TASK_TYPE[taskType]
    if (titleKey) this.setTexts({ tittleLabel: getText(titleKey) })
    this.showRewards(rewards)
    this.onPress({ OKBtn: this.close })
    this.showTimeLeft()
  }

  /** Centres the rewards if there are fewer of them than cells. */
  private showRewards(rewards: Rewards) {
    showItems(this, 'cell', rewards)
    const emptyCells = Math.max(0, REWARD_CELLS.length - rewards.length)
    for (const i of REWARD_CELLS) this.find(`cell${i}`).x += (emptyCells * CELL_WIDTH) / 2
  }

  private showTimeLeft() {
    this.setTexts({ btnLabel: getText('alert.btnTips6', this.secondsLeft) })
    this.afterFrames(FRAMES_PER_SECOND, this.countSecond)
  }

  private countSecond() {
    this.secondsLeft--
    if (this.secondsLeft > 0) this.showTimeLeft()
    else this.close()
  }

  private close() {
    this.controller.hideTaskCompleteView()
  }
}
