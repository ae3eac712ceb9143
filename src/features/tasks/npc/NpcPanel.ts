import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import { QVNode } from '../../../ui/widgets/QVNode'
import { NpcDialogView } from './NpcDialogView'
import { NpcTaskView } from './NpcTaskView'

/** In seconds: nobody repeats himself sooner, and everybody does after a while. */
const SILENCE = { least: 90, more: 60 }

/** What a person in the world has to say, to give and to take. There is one for the whole run. */
export class NpcPanel extends QVNode {
  private npcId = 0
  private readonly dialog = new NpcDialogView(taskId => this.setTaskId(taskId))
  private readonly task = new NpcTaskView()
  /** When each spoke last. */
  private readonly voices = new Map<number, number>()

  constructor() {
    super('npcPanel.ExportJson')
    this.own(this.dialog)
    this.own(this.task)
    this.showPicture('bg', 'outPic/ui_npcPanelBg.png')
    // Pad and chat lie below it.
    this.find('board', QVImageView).blockTouches()
    this.onPress({ closeBtn: this.hide })
    this.follow(gameData.selfPlayerInfo!, EventNames.playerInfo_levelUpdate, this.levelUpHandler)
    const { common_clearAllData, global_socketClose, common_closeOtherPanel } = EventNames
    for (const end of [common_clearAllData, global_socketClose, common_closeOtherPanel] as const) {
      this.follow(facade.dispatcher, end, this.hide)
    }
  }

  setNpcId(npcId: number) {
    const npc = gameData.allTemplates.npcTemplateList.getNpc(npcId)
    if (!npc) return this.hide()
    if (npcId !== this.npcId) {
      this.npcId = npcId
      this.setTexts({ nameLabel: npc.name })
      this.speak(npcId, npc.sound)
    }
    const { taskList } = gameData
    const [done, open] = taskList.getNotSumbitByNpcId(npcId)
    const offers = taskList.getCanAcceptByNpcId(npcId)
    const { triggers } = npc
    const taskIds = [
      ...done.map(task => task.taskId),
      ...open.map(task => task.taskId),
      ...offers.map(row => row.id),
    ]
    if (done.length > 0 || (triggers.length === 0 && taskIds.length === 1)) this.setTaskId(taskIds[0]!)
    else if (triggers.length === 1 && taskIds.length === 0) {
      // The step may lead to somebody else, whom the panel then shows.
      this.hide()
      facade.triggerManager.handlerList(triggers)
    } else {
      this.task.hide()
      this.dialog.show(npc.getDialog(), [...done, ...offers, ...open, ...triggers])
      this.find('viewLayer').addChild(this.dialog)
    }
  }

  setTaskId(taskId: number) {
    this.dialog.hide()
    this.task.setTaskId(taskId)
    this.find('viewLayer').addChild(this.task)
  }

  hide() {
    this.task.hide()
    this.dialog.hide()
    if (!this.parent) return
    this.removeFromParent(false)
    facade.dispatcher.tell(EventNames.mainmenu_coverUpdate)
  }

  /** A new level may open a task. */
  private levelUpHandler() {
    if (this.parent) this.setNpcId(this.npcId)
  }

  private speak(npcId: number, sound: number) {
    const now = gameData.serverTime.getSystemTimeSec()
    const silence = SILENCE.least + Math.random() * SILENCE.more
    const last = this.voices.get(npcId)
    if (last !== undefined && now - last <= silence) return
    facade.soundManager.playSound(sound, false, true)
    this.voices.set(npcId, now)
  }
}
