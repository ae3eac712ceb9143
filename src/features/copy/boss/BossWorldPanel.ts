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

const TILE_SIZE = [287, 240] as const
const TILE_GAP = [4, 5] as const
const ROWS = 2
const TILES_PER_PAGE = 6
/** The scroll distance from one page to the next. */
const PAGE_WIDTH = (TILES_PER_PAGE / ROWS) * (TILE_SIZE[0] + TILE_GAP[0])
const DOTS_POSITION = { x: 98, y: 14 }

/** The world bosses, six on a page. */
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
    this.dots.setPosition(DOTS_POSITION.x, DOTS_POSITION.y)
    this.cards = new RowList(this, 'itemLayer__1', {
      make: boss => this.makeCard(boss),
      fill: card => card.update(),
      id: ({ monsterId }) => monsterId,
      columns: ROWS,
      size: TILE_SIZE,
      gap: TILE_GAP,
    })
    this.follow(gameData.bossItemList, EventNames.worldBoss_stateUpdate, this.refreshWorldBoss)
    facade.copyMessageSender.sendGetWorldBossInfo()
  }

  private refreshWorldBoss() {
    const { sortList } = gameData.allTemplates.bossTemplateList
    this.cards.show(sortList)
    this.dots.resetCount(Math.ceil(sortList.length / TILES_PER_PAGE), Math.max(0, this.dots.getCurrentPage()))
  }

  private makeCard(boss: BossTemplateInfo) {
    const card = new BossWorldItemView(boss)
    onClickInList(card, () => this.controller.showWorldBossAwardPanel(boss.monsterId), this)
    return card
  }
}
