import { TimeForm } from '../../../core/CountDownUtils'
import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { NameType } from '../../../data/NameType'
import { ask } from '../../../ui/common/ask'
import { FollowPanel } from '../../../ui/common/FollowPanel'
import type { Disposable } from '../../../ui/widgets/Belongings'

/** Two seconds, to see the last one fall. */
const FAREWELL = 120
const LAST_SECONDS = 30
/** In seconds, until the question answers itself. */
const PATIENCE = 10

/** How a copy stands while it runs. The subclass says where the layout has what. */
export abstract class CopyFollowPanel extends FollowPanel {
  protected readonly run
  /** Leads out of the copy that the panel was made for, and out of no other. */
  protected readonly exit = facade.copyTester.makeExit()
  private leaving: Disposable | null = null
  private time: Disposable | null = null

  constructor(
    layoutName: string,
    protected readonly copyId: number,
    private readonly places: { time: string; monsters?: string; rank: number },
  ) {
    super(layoutName)
    this.run = gameData.copyInfo.getCopyInfo(copyId)
    this.showRank()
    this.follow(gameData.selfPlayerInfo!, EventNames.playerInfo_xianweiUpdate, this.showRank)
    this.follow(this.run, EventNames.copy_timeUpdate, this.updateTime)
    this.follow(this.run, EventNames.copy_monsterUpdate, this.updateMonster)
  }

  private showRank() {
    const { rank } = this.places
    this.setTexts({
      [`tipsLabel${rank}`]: getText('CopyPanel.text18'),
      [`infoLabel${rank}`]: NameType.getSelfXianweiName(),
    })
  }

  protected updateTime() {
    this.time = this.countDown(this.places.time, this.run.leftTime, {
      form: TimeForm.words,
      redBelow: LAST_SECONDS,
    })
  }

  /** What it shows by then stays. */
  protected stopTime() {
    this.time = this.drop(this.time)
  }

  protected updateMonster() {
    const { leftMonster, totalMonster } = this.run
    const { monsters } = this.places
    if (monsters) this.setTexts({ [monsters]: `${totalMonster - leftMonster}/${totalMonster}` })
  }

  /** Anew, when it is called again. */
  protected leaveSoon() {
    this.drop(this.leaving)
    this.leaving = this.afterFrames(FAREWELL, this.exit)
  }

  protected askToLeave(text: string) {
    ask(this, { text, yes: this.exit, seconds: PATIENCE })
  }
}
