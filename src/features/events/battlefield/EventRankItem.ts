import { NameType } from '../../../data/NameType'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'

const MEDAL_PLACES = 3

/** A row in the ranking of an event. The first three places have medals. */
export class EventRankItem extends QVNode {
  /**
   * `rank` decides on the medal. The list of the war of gods contains several rankings, so each row shows its position
   * in the whole list as `shownRank`.
   */
  constructor(layoutName: string, rank: number, shownRank = rank) {
    super(layoutName)
    const hasMedal = rank <= MEDAL_PLACES
    this.reveal(hasMedal, 'rankIcon')
    if (hasMedal) this.find('rankIcon', QVSprite).setFrame(`flag/ui_rankNo${rank}.png`)
    this.setTexts({ rank_label: hasMedal ? '' : shownRank })
  }

  protected showPlayer({ nick, xianwei, combat, score }: RankedPlayer) {
    this.setTexts({
      name_label: nick,
      personNum_label: NameType.getXianweiName(xianwei),
      fight_label: combat,
      totale_score_label: score,
    })
  }
}

export interface RankedPlayer {
  rank: number
  nick: string
  /** The immortal rank. */
  xianwei: number
  combat: number
  score: number
}
