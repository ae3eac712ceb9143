import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import type { BossTemplateInfo } from '../../../data/templates/BossTemplateList'
import { onClick } from '../../../ui/common/onClick'
import { PageDotView } from '../../../ui/common/PageDotView'
import { RowList } from '../../../ui/common/RowList'
import { QVScrollPageController } from '../../../ui/widgets/QVScrollPageController'
import { QVTileContainer } from '../../../ui/widgets/QVTileContainer'
import type { BossController } from './BossController'
import { BossPanel } from './BossPanel'
import { BossWorldItemView } from './BossWorldItemView'

const TILE = [287, 240] as const
const GAP = [4, 5] as const
const ROWS = 2
const ON_PAGE = 6
/** From one page to the next. */
const PAGE_WIDTH = (ON_PAGE / ROWS) * (TILE[0] + GAP[0])
const DOTS = { x: 98, y: 14 }

/** The bosses that everybody can fight, and how they stand. */
export class BossWorldPanel extends BossPanel {
  private readonly dots = this.put('pageView', new PageDotView())
  private readonly cards: RowList<BossTemplateInfo, BossWorldItemView>

  constructor(private readonly controller: BossController) {
    super('bossWorldPanel.ExportJson')
    const tiles = this.find('itemLayer__1', QVTileContainer)
    const pages = this.own(new QVScrollPageController(tiles))
    pages.setPageLong(PAGE_WIDTH)
    pages.setPageView(this.dots)
    tiles.setMoveController(pages)
    this.dots.setPosition(DOTS.x, DOTS.y)
    this.cards = new RowList(this, 'itemLayer__1', {
      make: boss => this.makeCard(boss),
      fill: card => card.update(),
      id: ({ monsterId }) => monsterId,
      columns: ROWS,
      size: TILE,
      gap: GAP,
    })
    this.follow(gameData.bossItemList, EventNames.worldBoss_stateUpdate, this.refreshWorldBoss)
    facade.copyMessageSender.sendGetWorldBossInfo()
  }

  private refreshWorldBoss() {
    const { sortList } = gameData.allTemplates.bossTemplateList
    this.cards.show(sortList)
    this.dots.resetCount(Math.ceil(sortList.length / ON_PAGE), Math.max(0, this.dots.getCurrentPage()))
  }

  private makeCard(boss: BossTemplateInfo) {
    const card = new BossWorldItemView(boss)
    onClick(card, () => this.controller.showWorldBossAwardPanel(boss.monsterId), this, true)
    return card
  }
}
