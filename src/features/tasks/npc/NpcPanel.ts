import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import type { NpcTemplateInfo } from '../../../data/templates/NpcTemplateList'
import { TaskTemplateInfo } from '../../../data/templates/TaskTemplateList'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import { QVNode } from '../../../ui/widgets/QVNode'
import { TaskInfo } from '../TaskInfo'
import type { NpcOffer } from './NpcDialogItemView'
import { NpcDialogView } from './NpcDialogView'
import { NpcTaskView } from './NpcTaskView'

/** An NPC speaks again after a random pause between `min` and `max`, in seconds. */
const VOICE_PAUSE_SECONDS = { min: 90, max: 150 }

/** The panel of an NPC, with his dialog and his tasks. It is created once and reused for every NPC. */
export class NpcPanel extends QVNode {
  private npcId = 0
  private readonly dialogView = new NpcDialogView(offer => this.openOffer(offer))
  private readonly taskView = new NpcTaskView()
  /** When each NPC's voice was last heard, by NPC id. */
  private readonly lastVoiceTimes = new Map<number, number>()

  constructor() {
    super('npcPanel.ExportJson')
    this.own(this.dialogView)
    this.own(this.taskView)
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

  /** Shows an NPC with everything that he offers. A task that is done, or the only offer, is opened at once. */
  setNpcId(npcId: number) {
    const npc = gameData.allTemplates.npcTemplateList.getNpc(npcId)
    if (!npc) {
      this.hide()
      return
    }
    if (npcId !== this.npcId) this.showNameAndPlayVoice(npc)
    this.npcId = npcId
    const [doneTasks, openTasks] = gameData.taskList.getNotSumbitByNpcId(npcId)
    const newTasks = gameData.taskList.getCanAcceptByNpcId(npcId)
    const { triggers } = npc
    const offers = [...doneTasks, ...newTasks, ...openTasks, ...triggers]
    const opensFirstOffer = doneTasks.length > 0 || offers.length === 1
    if (opensFirstOffer) this.openOffer(offers[0]!)
    else this.showDialog(npc.getDialog(), offers)
  }

  private showNameAndPlayVoice({ templateId, name, sound }: NpcTemplateInfo) {
    this.setTexts({ nameLabel: name })
    this.playVoice(templateId, sound)
  }

  /** A trigger may show the panel again, for another NPC. So the panel is hidden before it is run. */
  private openOffer(offer: NpcOffer) {
    if (offer instanceof TaskInfo) this.setTaskId(offer.taskId)
    else if (offer instanceof TaskTemplateInfo) this.setTaskId(offer.id)
    else {
      this.hide()
      facade.triggerManager.handlerList([offer])
    }
  }

  private showDialog(text: string, offers: readonly NpcOffer[]) {
    this.taskView.hide()
    this.dialogView.show(text, offers)
    this.find('viewLayer').addChild(this.dialogView)
  }

  /** Shows a task instead of the dialog. */
  setTaskId(taskId: number) {
    this.dialogView.hide()
    this.taskView.setTaskId(taskId)
    this.find('viewLayer').addChild(this.taskView)
  }

  hide() {
    this.taskView.hide()
    this.dialogView.hide()
    if (!this.parent) return
    this.removeFromParent(false)
    facade.dispatcher.tell(EventNames.mainmenu_coverUpdate)
  }

  /** After a level-up the NPC may offer another task. */
  private levelUpHandler() {
    if (this.parent) this.setNpcId(this.npcId)
  }

  private playVoice(npcId: number, sound: number) {
    const now = gameData.serverTime.getSystemTimeSec()
    const pause =
      VOICE_PAUSE_SECONDS.min + Math.random() * (VOICE_PAUSE_SECONDS.max - VOICE_PAUSE_SECONDS.min)
    const lastTime = this.lastVoiceTimes.get(npcId) ?? Number.NEGATIVE_INFINITY
    if (now - lastTime <= pause) return
    const isLooped = false
    const stopsOthers = true
    facade.soundManager.playSound(sound, isLooped, stopsOthers)
    this.lastVoiceTimes.set(npcId, now)
  }
}
