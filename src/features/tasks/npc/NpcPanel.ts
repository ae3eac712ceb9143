import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import { QVNode } from '../../../ui/widgets/QVNode'
import { NpcDialogView } from './NpcDialogView'
import { NpcTaskView } from './NpcTaskView'

/** An NPC's voice is heard again after `min` seconds, plus a random part of `random` seconds. */
const VOICE_PAUSE = { min: 90, random: 60 }

/** The panel of an NPC, with his dialog and his tasks. It is created once and reused for every NPC. */
export class NpcPanel extends QVNode {
  private npcId = 0
  private readonly dialog = new NpcDialogView(taskId => this.setTaskId(taskId))
  private readonly task = new NpcTaskView()
  /** When each NPC's voice was last heard, by NPC id. */
  private readonly lastVoiceTimes = new Map<number, number>()

  constructor() {
    super('npcPanel.ExportJson')
    this.own(this.dialog)
    this.own(this.task)
    this.showPicture('bg', 'outPic/ui_npcPanelBg.png')
    // The pad and the chat lie below the board and must not get its touches.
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
      this.playVoice(npcId, npc.sound)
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
    const hasOnlyOneTask = triggers.length === 0 && taskIds.length === 1
    const hasOnlyOneTrigger = triggers.length === 1 && taskIds.length === 0
    if (done.length > 0 || hasOnlyOneTask) this.setTaskId(taskIds[0]!)
    else if (hasOnlyOneTrigger) {
      // The panel is hidden first, since the trigger may open it for another NPC.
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

  /** With a new level the NPC may offer another task. */
  private levelUpHandler() {
    if (this.parent) this.setNpcId(this.npcId)
  }

  private playVoice(npcId: number, sound: number) {
    const now = gameData.serverTime.getSystemTimeSec()
    const pause = VOICE_PAUSE.min + Math.random() * VOICE_PAUSE.random
    const lastTime = this.lastVoiceTimes.get(npcId)
    if (lastTime !== undefined && now - lastTime <= pause) return
    facade.soundManager.playSound(sound, false, true)
    this.lastVoiceTimes.set(npcId, now)
  }
}
