import { NameType } from '../../../data/NameType'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'

const MEDALS = 3

/** A place in the list of an event: the first three have medals. */
export class EventRankItem extends QVNode {
  /** Where a list has several first places, the others show how far down they stand. */
  constructor(layoutName: string, rank: number, shown = rank) {
    super(layoutName)
    const hasMedal = rank <= MEDALS
    this.reveal(hasMedal, 'rankIcon')
    if (hasMedal) this.find('rankIcon', QVSprite).setFrame(`flag/ui_rankNo${rank}.png`)
    this.setTexts({ rank_label: hasMedal ? '' : shown })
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
  xianwei: number
  combat: number
  score: number
}
