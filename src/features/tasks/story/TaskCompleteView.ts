import { getText } from '../../../data/getText'
import { TaskType } from '../../../data/templates/TaskTemplateList'
import { showItems } from '../../../ui/common/showItem'
import { darkenAround } from '../../../ui/layers/mask'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { ScenePanelController } from '../../hud/ScenePanelController'

const DARKNESS = 200
const SECONDS = 10
const SECOND = 60
const CELLS = [1, 2, 3, 4]
/** Fewer awards stand in the middle, too. */
const PITCH = 130

const TITLES: Readonly<Record<number, string>> = {
  [TaskType.ring]: 'XianWeiUpLevelPanel.text2',
  [TaskType.club]: 'XianWeiUpLevelPanel.text3',
}

type Awards = readonly (readonly [id: number, count: number])[]

/** The day's last ring or club task is done. */
export class TaskCompleteView extends QVPanel {
  private secondsLeft = SECONDS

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
    const free = Math.max(0, CELLS.length - awards.length)
    for (const i of CELLS) this.find(`cell${i}`).x += (free * PITCH) / 2
    this.onPress({ OKBtn: this.close })
    this.count()
  }

  private count() {
    this.setTexts({ btnLabel: getText('alert.btnTips6', this.secondsLeft) })
    this.afterFrames(SECOND, () => {
      if (--this.secondsLeft <= 0) this.close()
      else this.count()
    })
  }

  private close() {
    this.controller.hideTaskCompleteView()
  }
}
