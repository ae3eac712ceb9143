import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import type { BossTemplateInfo } from '../../../data/templates/BossTemplateList'
import { onClickInList } from '../../../ui/common/onClick'
import { PageDotView } from '../../../ui/common/PageDotView'
import { RowList } from '../../../ui/common/RowList'
import { QVScrollPageController } from '../../../ui/widgets/QVScrollPageController'
import { QVTileContainer } from '../../../ui/widgets/QVTileContainer'
import type { BossController } from './BossController'
import { BossPanel } from './BossPanel'
import { BossWorldItemView } from './BossWorldItemView'

const TILE_WIDTH = 287
const TILE_HEIGHT = 240
const TILE_GAP_X = 4
const TILE_GAP_Y = 5
const ROWS = 2
const TILES_PER_PAGE = 6
/** The scroll distance from one page to the next. */
const PAGE_WIDTH = (TILES_PER_PAGE / ROWS) * (TILE_WIDTH + TILE_GAP_X)
const PAGE_DOTS_POSITION = { x: 98, y: 14 }

/** The world bosses, six on a page. */
export class BossWorldPanel extends BossPanel {
  private readonly pageDots = this.put('pageView', new PageDotView())
  private readonly cards: RowList<BossTemplateInfo, BossWorldItemView>

  constructor(private readonly controller: BossController) {
    super('bossWorldPanel.ExportJson')
    const tiles = this.find('itemLayer__1', QVTileContainer)
    const pages = this.own(new QVScrollPageController(tiles))
    pages.setPageLong(PAGE_WIDTH)
    pages.setPageView(this.pageDots)
    tiles.setMoveController(pages)
    this.pageDots.setPosition(PAGE_DOTS_POSITION.x, PAGE_DOTS_POSITION.y)
    this.cards = new RowList(this, 'itemLayer__1', {
      make: boss => this.makeCard(boss),
      fill: card => card.update(),
      id: ({ monsterId }) => monsterId,
      // The grid scrolls sideways, so `columns` is the number of its rows.
      columns: ROWS,
      size: [TILE_WIDTH, TILE_HEIGHT],
      gap: [TILE_GAP_X, TILE_GAP_Y],
    })
    this.follow(gameData.bossItemList, EventNames.worldBoss_stateUpdate, this.refreshWorldBoss)
    facade.copyMessageSender.sendGetWorldBossInfo()
  }

  private refreshWorldBoss() {
    const { sortList: bosses } = gameData.allTemplates.bossTemplateList
    const pageCount = Math.ceil(bosses.length / TILES_PER_PAGE)
    const currentPage = Math.max(0, this.pageDots.getCurrentPage())
    this.cards.show(bosses)
    this.pageDots.resetCount(pageCount, currentPage)
  }

  private makeCard(boss: BossTemplateInfo) {
    const card = new BossWorldItemView(boss)
    onClickInList(card, () => this.controller.showWorldBossAwardPanel(boss.monsterId), this)
    return card
  }
}
