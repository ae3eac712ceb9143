import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { NameType } from '../../../data/NameType'
import { TaskType } from '../../../data/templates/TaskTemplateList'
import { followGrowth } from '../../../ui/common/followGrowth'
import { pay } from '../../../ui/common/pay'
import { showBoss } from '../../../ui/common/showBoss'
import { QVNode } from '../../../ui/widgets/QVNode'
import { addDescription } from './addDescription'
import { enterCopy, FIGHT_CAPTION, getEntryPrice, showEntriesLeft, showMissionAwards } from './missions'

// Ids of the descriptions: of the copy, and of how often it can be entered
const COPY_TEXT_ID = 10021
const ENTRY_RULES_TEXT_ID = 10022
/** The copy opens with this task of the main story. */
const REQUIRED_TASK_ID = 104110
/** A price is further right than the caption "free", to leave room for the money icon. */
const PRICE_LABEL_X = 610
const FIGURE_OPTIONS = { scale: 0.8, y: 50 }

/** The page of the material copy (材料), which gives other materials on each day of the week. */
export class CopyCaiLiaoView extends QVNode {
  private readonly copyId = gameData.allTemplates.copyTemplateList.CAILIAO_COPYID

  constructor() {
    super('copyCaiLiaoView.ExportJson')
    this.showPicture('bg', 'outPic/role_fasionBg.png')
    addDescription(this, 'infoLabel1', COPY_TEXT_ID)
    addDescription(this, 'infoLabel2', ENTRY_RULES_TEXT_ID)
    this.onPress({ fightBtn: this.fight })
    this.follow(facade.dispatcher, EventNames.guide_enterCaiLiaoCopy, this.enterFromTutorial)
    this.follow(facade.dispatcher, EventNames.global_dayUpdate, this.showMission)
    this.follow(gameData.statInfo, EventNames.stat_copyStat_update, this.showPrice)
    this.follow(gameData.statInfo, EventNames.stat_copyEnter_update, this.showPrice)
    followGrowth(this, this.showMission)
    this.showMission()
    this.showPrice()
  }

  /** There is one mission for each weekday, beginning with Monday. */
  private get missionIndex() {
    return gameData.serverTime.getWeekDay() - 1
  }

  /** The price of the next entry in diamonds; null if no entry is left today. */
  private get price() {
    return getEntryPrice(this.copyId, gameData.allTemplates.copyTemplateList.CAILIAO_COSTLIST)
  }

  private showMission() {
    const mission = gameData.allTemplates.copyTemplateList.getCopy(this.copyId)?.missions[this.missionIndex]
    const boss = showBoss(this, 'characterLayer', mission?.bossId, FIGURE_OPTIONS)
    this.setTexts({
      awardLabel: getText('CopyPanel.text5', mission?.name),
      nameLabel: boss && `${boss.name}(${NameType.getSelfXianweiName()})`,
    })
    showMissionAwards(this, 'cellLayer', mission)
  }

  private showPrice() {
    const { price } = this
    const hasPrice = price !== null && price > 0
    showEntriesLeft(this, 'timeLabel', this.copyId)
    this.enable(price !== null, 'fightBtn')
    this.reveal(hasPrice, 'moneyIcon')
    this.setTexts({ btnLabel: hasPrice ? price : getText(FIGHT_CAPTION) })
    this.find('btnLabel').x = hasPrice ? PRICE_LABEL_X : this.find('fightBtn').x
  }

  private fight() {
    if (this.price === null) return
    if (!hasReachedRequiredTask()) {
      facade.tipsManager.quickTip.show('请先完成主线任务后再来挑战')
      return
    }
    const { missionIndex } = this
    pay(this, () => {
      const { price } = this
      // After midnight another mission is open than the one that the player was asked about.
      const isSameMission = this.missionIndex === missionIndex
      if (price === null || !isSameMission) return null
      const send = () => enterCopy(this, this.copyId, missionIndex, 'fightBtn')
      return { price, isPriceShown: true, question: getText('CopyPanel.text17', price), send }
    })
  }

  /** Enters the copy for the tutorial, but only if the entry is free: the player is not asked about a price. */
  private enterFromTutorial() {
    if (this.price === 0) enterCopy(this, this.copyId, this.missionIndex, 'fightBtn')
  }
}

function hasReachedRequiredTask() {
  const { taskList } = gameData
  const currentTask = taskList.getTaskByType(TaskType.main)
  const completedTask = taskList.getComplateTaskByType(TaskType.main)
  return [currentTask, completedTask].some(task => task && task.taskId >= REQUIRED_TASK_ID)
}
