import { gameData } from '../../../core/roots'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { getText } from '../../../data/getText'
import type { TuJianTemplateInfo } from '../../../data/templates/TuJianTemplateList'
import { countSetPieces, getOutfitSetBonuses, sumFight } from '../../player/bonuses'
import { CARD_SLOTS, CollectionPanel, ownStarOf } from './CollectionPanel'
import { HuanZhuangItemView } from './HuanZhuangItemView'

const { style_fashion_cloth: CLOTH } = CommonStaticType

/**
 * The outfit sets (幻装): clothes and skins for mount, wings and pet that belong together. The more pieces of a set the
 * player owns, the more bonuses it gives.
 */
export class HuanZhuangPanel extends CollectionPanel {
  private cards: readonly HuanZhuangItemView[] = []

  constructor() {
    const { tuJianTemplateList } = gameData.allTemplates
    super({
      layoutName: 'huanZhuangPanel.ExportJson',
      rows: tuJianTemplateList.getHuanZhuangList(),
      awardType: 23,
      awardKind: 2,
      boxTitle: 'HuanZhuangPanel.text2',
      nextBonus: 'HuanZhuangPanel.text1',
    })
    this.setTexts({
      titleLabel: getText('HuanZhuangPanel.text3'),
      desLabel2: getText('HuanZhuangPanel.text4'),
      desLabel4: getText('HuanZhuangPanel.text5'),
      combatLabel: sumFight(getOutfitSetBonuses(gameData.allTemplates, isMale(), ownStarOf)),
    })
    this.addTabs(row => `${row.name} ${countPieces(row)}/${row.fashionIdList.length}`)
    this.showBoxes()
  }

  /** A piece that belongs to two sets counts twice. */
  protected getTotal() {
    const { huanZhuangList } = gameData.allTemplates.tuJianTemplateList
    return huanZhuangList.reduce((sum, row) => sum + countPieces(row), 0)
  }

  protected getClaimedBoxes() {
    return gameData.fashionInfo.huanZhuangAwardRecord
  }

  protected showRow(row: TuJianTemplateInfo) {
    for (const card of this.cards) this.drop(card)
    const pieces = row.fashionIdList.map(([type = 0, templateId = 0, womensId = 0]) => {
      return { type, templateId: type === CLOTH && !isMale() ? womensId : templateId }
    })
    this.cards = CARD_SLOTS.map(i => {
      const card = this.put('itemPanel', new HuanZhuangItemView(pieces[i]))
      const { x, y } = this.getCardPosition(i)
      card.setPosition(x, y)
      return card
    })
    const owned = pieces
      .slice(0, CARD_SLOTS.length)
      .filter(({ type, templateId }) => ownStarOf(type, templateId) > 0)
    this.showBonuses(row, row.propertyList[0]?.[1] ?? 0, owned.length)
  }
}

const isMale = () => gameData.selfPlayerInfo!.getSex()
const countPieces = (row: TuJianTemplateInfo) => countSetPieces(row, isMale(), ownStarOf)
