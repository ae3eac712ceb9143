import { gameData } from '../../../core/roots'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { getText } from '../../../data/getText'
import type { TuJianTemplateInfo } from '../../../data/templates/TuJianTemplateList'
import { countSetPieces, getOutfitSetBonuses, sumFight } from '../../player/bonuses'
import { CollectionKind } from '../FashionMessageSender'
import { CARDS_PER_PAGE, CollectionPanel, ownStarOf } from './CollectionPanel'
import { HuanZhuangItemView } from './HuanZhuangItemView'

const { style_fashion_cloth: CLOTH } = CommonStaticType
const BOX_AWARD_TYPE = 23

/**
 * The outfit sets (幻装): clothes and skins for mount, wings and pet that belong together. The more pieces of a set the
 * player owns, the more bonuses it gives.
 */
export class HuanZhuangPanel extends CollectionPanel {
  constructor() {
    const { tuJianTemplateList } = gameData.allTemplates
    super({
      layoutName: 'huanZhuangPanel.ExportJson',
      rows: tuJianTemplateList.getHuanZhuangList(),
      awardType: BOX_AWARD_TYPE,
      awardKind: CollectionKind.outfitSets,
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
    const pieces = listPieces(row).slice(0, CARDS_PER_PAGE)
    // Free places have a card, too.
    this.showCards(Array.from({ length: CARDS_PER_PAGE }, (_, i) => new HuanZhuangItemView(pieces[i])))
    const owned = pieces.filter(({ type, templateId }) => ownStarOf(type, templateId) > 0)
    const [_needed, propertyId = 0] = row.propertyList[0] ?? []
    this.showBonuses(row, propertyId, owned.length)
  }
}

/** The clothes of a set differ for men and women. */
function listPieces({ fashionIdList }: TuJianTemplateInfo) {
  return fashionIdList.map(([type = 0, templateId = 0, womensId = 0]) => {
    const isWomensCloth = type === CLOTH && !isMale()
    return { type, templateId: isWomensCloth ? womensId : templateId }
  })
}

const isMale = () => gameData.selfPlayerInfo!.getSex()
const countPieces = (row: TuJianTemplateInfo) => countSetPieces(row, isMale(), ownStarOf)
