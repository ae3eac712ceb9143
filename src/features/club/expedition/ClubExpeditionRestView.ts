import { gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { RowList } from '../../../ui/common/RowList'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { difficulties } from '../difficulties'
import type { ClubController } from '../window/ClubController'
import { ClubExpeditionRestItem } from './ClubExpeditionRestItem'

const DIFFICULTY_INDEXES = [...difficulties.keys()]

/** The panel in which an officer starts the next expedition and chooses its difficulty. */
export class ClubExpeditionRestView extends QVPanel {
  private readonly rows = new RowList(this, 'listView', {
    make: (index: number) => new ClubExpeditionRestItem(index, this.controller),
    fill: row => row.initView(),
    gap: 4,
  })

  constructor(
    private readonly controller: ClubController,
    /** The copy of the last expedition. */
    readonly copyId: number,
  ) {
    super('clubExpeditionRestView.ExportJson', { mask: 150 })
    this.setTexts({ titleLabel: '重置降妖' })
    this.onPress({ closeBtn: () => controller.hideClubExpeditionRestView() })
    this.follow(gameData.clubInfo, EventNames.club_expeditionBossHp, this.initView)
    this.follow(gameData.clubInfo, EventNames.club_info_update, this.initView)
    this.initView()
  }

  private initView() {
    this.setTexts({
      numLabel: getText('ClubExpeditionView.text12', gameData.clubInfo.bossExpeditionRestNum),
    })
    this.rows.show(DIFFICULTY_INDEXES)
  }
}
