import { facade, gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { getText } from '../../../data/getText'
import { NameType } from '../../../data/NameType'
import { followGrowth } from '../../../ui/common/followGrowth'
import { QVPanel } from '../../../ui/widgets/QVPanel'

const RANK_EXPLANATION_ID = '10076'

/** Shows the level and the combat power that the next immortal rank (仙位) requires. */
export class RoleXianWeiTipView extends QVPanel {
  constructor(_controller: unknown) {
    super('xianWeiTipPanel.ExportJson', { closesOnTouchOutside: true, closesWithMap: true })
    this.onPress({ closeBtn: this.dispose })
    followGrowth(this, this.showNextRank)
    this.showNextRank()
  }

  private showNextRank() {
    const { xianwei, level, combat } = gameData.selfPlayerInfo!
    const next = gameData.allTemplates.xianWeiTemplateList.list.get(xianwei + 1)
    this.setTexts({
      xianWeiLabel: NameType.getXianweiName(xianwei),
      xianWeiLabel1: next ? NameType.getXianweiName(xianwei + 1) : '已达最高仙位',
      tipLabel: next && getText('RoleXianWeiTipView.text3'),
      content: facade.descriptTable.getDescript(RANK_EXPLANATION_ID),
    })
    const levelText = next && getText('RoleXianWeiTipView.text1', next.level)
    const powerText = next && getText('RoleXianWeiTipView.text2', next.fightValue)
    this.showCondition(1, levelText, level >= (next?.level ?? 0))
    this.showCondition(2, powerText, combat >= (next?.fightValue ?? 0))
  }

  /** The text is undefined at the highest rank, which has no next one. */
  private showCondition(place: 1 | 2, text: string | undefined, isMet: boolean) {
    const [unmetColor] = ColorType.itemColorList
    this.setTexts({ [`condition${place}`]: [text, isMet ? ColorType.green : unmetColor!] })
    this.reveal(text !== undefined && isMet, `trueFlag${place}`)
  }
}
