import { facade } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import type { WarMessageSender } from '../WarMessageSender'

const SECOND = 60
/** In seconds. */
const ROUND = 60
const ROUNDS = 2

type Request = keyof {
  [K in keyof WarMessageSender as WarMessageSender[K] extends () => unknown ? K : never]: 1
}

/** Waits for opponents or companions, for two minutes. The map of the event closes it, and so does any other one. */
class MatchPanel extends QVPanel {
  private secondsLeft = ROUND
  private round = 1

  constructor(
    private readonly controller: ScenePanelController,
    start: Request,
    private readonly end: Request,
  ) {
    super('wuShenMatchingPanel.ExportJson', { mask: 120, closesWithMap: true })
    this.setTexts({ timeLabel: ROUND })
    this.onPress({ getBtn: this.cancel })
    const { dispatcher } = facade
    this.follow(dispatcher, EventNames.copy_enterRefused, this.dispose)
    // The server has forgotten who waited on the old line.
    this.follow(dispatcher, EventNames.global_reconnect, this.dispose)
    // He has agreed to go with a friend.
    this.follow(dispatcher, EventNames.common_showTeamPanel, this.cancel)
    this.afterFrames(SECOND, this.countSecond)
    controller.warMessageSender[start]()
    dispatcher.tell(EventNames.sceneInfo_afkUpdate, false)
    dispatcher.tell(EventNames.trigger_walkStop)
  }

  private countSecond() {
    if (--this.secondsLeft === 0) {
      if (this.round === ROUNDS) {
        this.cancel()
        return
      }
      this.round++
      this.secondsLeft = ROUND
    }
    this.setTexts({ timeLabel: this.secondsLeft })
    this.afterFrames(SECOND, this.countSecond)
  }

  private cancel() {
    this.controller.warMessageSender[this.end]()
    this.dispose()
  }
}

/** A panel that differs only in what it asks for. */
function matching(start: Request, end: Request) {
  return class extends MatchPanel {
    constructor(controller: ScenePanelController) {
      super(controller, start, end)
    }
  }
}

export const matchPanels = {
  ZhuoyaoMatchPanel: matching('sendZhuoYaoMatch', 'sendZhuoYaoMatchExit'),
  XunBaoMatchPanel: matching('sendXunBaoMatch', 'sendXunBaoMatchExit'),
  TGHJMatchPanel: matching('sendTGHJMatch', 'sendTGHJMatchExit'),
  LieMoMatchPanel: matching('sendLieMoMatchStart', 'sendLieMoMatchCancel'),
  WarOfKingsMatchPanel: matching('sendWarOfKingsMatchStart', 'sendWarOfKingsMatchCancel'),
  WuShenMatchPanel: matching('sendWuShenMatchStart', 'sendWuShenMatchCancel'),
}
