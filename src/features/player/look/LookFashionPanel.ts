import { gameData } from '../../../core/roots'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { getText } from '../../../data/getText'
import type { FashionTemplateInfo } from '../../../data/templates/FashionTemplateList'
import { onSwipe } from '../../../ui/common/onSwipe'
import { PageDotView } from '../../../ui/common/PageDotView'
import { sortFashions } from '../../../ui/common/sortFashions'
import { TALL_BUTTONS, TabGroup, type TabRow } from '../../../ui/common/TabGroup'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { LookFashionItem } from './LookFashionItem'

const { style_fashion_cloth: CLOTH } = CommonStaticType

const TABS = [
  { type: CommonStaticType.style_fashion_horse, title: 'uiPanel.typeTitle21' },
  { type: CommonStaticType.style_fashion_pet, title: 'uiPanel.typeTitle22' },
  { type: CommonStaticType.style_fashion_wing, title: 'uiPanel.typeTitle23' },
  { type: CLOTH, title: 'uiPanel.typeTitle3' },
] as const
const TABS_TOP = 515

const CARD_SLOTS = [0, 1, 2, 3, 4, 5]
const COLUMNS = 3
const CARD_DISTANCE = { x: 224, y: 255 }
const FIRST_ROW_Y = 260
const PAGE_DOTS = { x: 558, y: 25, interval: 30 }

/** The outfits of another player: a tab for each type, with pages of six cards. */
export class LookFashionPanel extends QVPanel {
  private readonly cards = CARD_SLOTS.map(i => this.makeCard(i))
  private readonly pageDots = this.addOwn(new PageDotView(0, PAGE_DOTS.interval))
  private type: number = TABS[0].type
  private outfits: readonly FashionTemplateInfo[] = []
  private page = 0

  constructor() {
    super('lookFantacyClothPanel.ExportJson')
    this.setTexts({ tipLabel: getText('PropertyPanel.text1') })
    this.onPress({ addFriendBtn: () => gameData.lookInfo.addFriend() })
    this.pageDots.setPosition(PAGE_DOTS.x, PAGE_DOTS.y)
    const turnPage = (direction: number) => this.setPage(this.page + direction)
    onSwipe(this.find('itemView', QVImageView), turnPage, this, { endsInside: true })
    this.addTabs()
  }

  /** Also opens the first tab. */
  private addTabs() {
    const rows = TABS.map(({ title }, i): TabRow => {
      const tab = i + 1
      const isShown = true
      return [tab, getText(title), `icon/ui_waixingIcon${tab}.png`, isShown]
    })
    const tabs = this.put('scrollView', new TabGroup(TALL_BUTTONS, rows, this.showTab, this))
    tabs.y = TABS_TOP
    tabs.setTabIndex(0)
  }

  private makeCard(index: number) {
    const card = this.put('ScrollViewBorad', new LookFashionItem())
    card.setPosition(
      (index % COLUMNS) * CARD_DISTANCE.x,
      FIRST_ROW_Y - Math.floor(index / COLUMNS) * CARD_DISTANCE.y,
    )
    return card
  }

  /** `tab` counts from 1. */
  private showTab(tab: number) {
    const { lookInfo } = gameData
    this.type = TABS[tab - 1]!.type
    const getStar = ({ templateId }: FashionTemplateInfo) =>
      lookInfo.getFashionInfo(this.type, templateId)?.star ?? 0
    this.outfits = sortFashions(this.listOutfits(), getStar)
    this.pageDots.resetCount(this.pageCount)
    this.setPage(0)
  }

  /** The outfits of the current type. Clothes depend on the player's career. */
  private listOutfits() {
    const { fashionTemplateList } = gameData.allTemplates
    const { career } = gameData.lookInfo.playerInfo
    if (this.type === CLOTH) return fashionTemplateList.getListByTypeAndCarrer(CLOTH, career) ?? []
    return fashionTemplateList.getList(this.type) ?? []
  }

  private get pageCount() {
    return Math.ceil(this.outfits.length / CARD_SLOTS.length)
  }

  private setPage(page: number) {
    this.page = Math.max(0, Math.min(page, this.pageCount - 1))
    this.pageDots.setPage(this.page)
    this.cards.forEach((card, i) => {
      card.setData(this.type, this.outfits[this.page * CARD_SLOTS.length + i])
    })
  }
}
