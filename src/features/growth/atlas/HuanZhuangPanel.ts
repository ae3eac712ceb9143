import { gameData } from '../../../core/roots'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { getText } from '../../../data/getText'
import { AwardType } from '../../../data/templates/AwardTemplateList'
import type { TuJianTemplateInfo } from '../../../data/templates/TuJianTemplateList'
import { countSetPieces, getOutfitSetBonuses, sumCombatPower } from '../../player/bonuses'
import { CollectionKind } from '../FashionMessageSender'
import { CARD_SLOTS, CollectionPanel, getOwnStar } from './CollectionPanel'
import { HuanZhuangItemView } from './HuanZhuangItemView'

const { style_fashion_cloth: CLOTH } = CommonStaticType

/**
 * The outfit sets (幻装): clothes and skins for mount, wings and pet that belong together. The more pieces of a set the
 * player owns, the more bonuses it gives.
 */
export class HuanZhuangPanel extends CollectionPanel {
  constructor() {
    const { tuJianTemplateList } = gameData.allTemplates
    super({
      layoutName: 'huanZhuangPanel.ExportJson',
      pages: tuJianTemplateList.getHuanZhuangList(),
      awardType: AwardType.outfits,
      awardKind: CollectionKind.outfitSets,
      boxTitleKey: 'HuanZhuangPanel.text2',
      nextBonusKey: 'HuanZhuangPanel.text1',
    })
    this.setTexts({
      titleLabel: getText('HuanZhuangPanel.text3'),
      desLabel2: getText('HuanZhuangPanel.text4'),
      desLabel4: getText('HuanZhuangPanel.text5'),
      combatLabel: sumCombatPower(getOutfitSetBonuses(gameData.allTemplates, isMale(), getOwnStar)),
    })
    this.addTabs(set => `${set.name} ${countPieces(set)}/${set.fashionIdList.length}`)
    this.showRewardBoxes()
  }

  /** A piece that belongs to two sets counts twice. */
  protected getTotalProgress() {
    const { huanZhuangList } = gameData.allTemplates.tuJianTemplateList
    return huanZhuangList.reduce((sum, set) => sum + countPieces(set), 0)
  }

  protected getClaimedBoxes() {
    return gameData.fashionInfo.huanZhuangAwardRecord
  }

  protected showPage(set: TuJianTemplateInfo) {
    const pieces = listPieces(set).slice(0, CARD_SLOTS.length)
    // Empty slots have a card, too.
    this.showCards(CARD_SLOTS.map(slot => new HuanZhuangItemView(pieces[slot])))
    const owned = pieces.filter(({ type, templateId }) => getOwnStar(type, templateId) > 0)
    const [_needed, propertyId = 0] = set.propertyList[0] ?? []
    this.showBonuses(set, propertyId, owned.length)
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
const countPieces = (set: TuJianTemplateInfo) => countSetPieces(set, isMale(), getOwnStar)
