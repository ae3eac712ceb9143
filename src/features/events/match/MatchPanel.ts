import { facade } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import type { WarMessageSender } from '../WarMessageSender'

const FRAMES_PER_SECOND = 60
const SEARCH_ROUND_SECONDS = 60
const SEARCH_ROUNDS = 2

/** The names of those methods of `WarMessageSender` that have no parameters. */
type RequestName = keyof {
  [K in keyof WarMessageSender as WarMessageSender[K] extends () => unknown ? K : never]: 1
}

/** Searches for opponents or teammates, for two minutes at most. Any change of the map closes the panel. */
class MatchPanel extends QVPanel {
  private secondsLeft = SEARCH_ROUNDS * SEARCH_ROUND_SECONDS

  constructor(
    private readonly controller: ScenePanelController,
    startRequest: RequestName,
    private readonly cancelRequest: RequestName,
  ) {
    super('wuShenMatchingPanel.ExportJson', { mask: 120, closesWithMap: true })
    this.setTexts({ timeLabel: SEARCH_ROUND_SECONDS })
    this.onPress({ getBtn: this.cancel })
    const { dispatcher } = facade
    this.follow(dispatcher, EventNames.copy_enterRefused, this.dispose)
    // The server ends the search when the connection is lost.
    this.follow(dispatcher, EventNames.global_reconnect, this.dispose)
    // The player has joined a friend's team.
    this.follow(dispatcher, EventNames.common_showTeamPanel, this.cancel)
    this.afterFrames(FRAMES_PER_SECOND, this.countSecond)
    controller.warMessageSender[startRequest]()
    dispatcher.tell(EventNames.sceneInfo_afkUpdate, false)
    dispatcher.tell(EventNames.trigger_walkStop)
  }

  /** The search lasts two rounds of a minute each. The countdown on the panel starts again with the second round. */
  private countSecond() {
    this.secondsLeft--
    if (this.secondsLeft === 0) {
      this.cancel()
      return
    }
    const secondsOfRound = this.secondsLeft % SEARCH_ROUND_SECONDS || SEARCH_ROUND_SECONDS
    this.setTexts({ timeLabel: secondsOfRound })
    this.afterFrames(FRAMES_PER_SECOND, this.countSecond)
  }

  private cancel() {
    this.controller.warMessageSender[this.cancelRequest]()
    this.dispose()
  }
}

/** Makes the panel of an event. The panels differ only in their requests. */
function makeMatchPanel(start: RequestName, end: RequestName) {
  return class extends MatchPanel {
    constructor(controller: ScenePanelController) {
      super(controller, start, end)
    }
  }
}

export const matchPanels = {
  ZhuoyaoMatchPanel: makeMatchPanel('sendZhuoYaoMatch', 'sendZhuoYaoMatchExit'),
  XunBaoMatchPanel: makeMatchPanel('sendXunBaoMatch', 'sendXunBaoMatchExit'),
  TGHJMatchPanel: makeMatchPanel('sendTGHJMatch', 'sendTGHJMatchExit'),
  LieMoMatchPanel: makeMatchPanel('sendLieMoMatchStart', 'sendLieMoMatchCancel'),
  WarOfKingsMatchPanel: makeMatchPanel('sendWarOfKingsMatchStart', 'sendWarOfKingsMatchCancel'),
  WuShenMatchPanel: makeMatchPanel('sendWuShenMatchStart', 'sendWuShenMatchCancel'),
}
