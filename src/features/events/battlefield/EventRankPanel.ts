import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { NameType } from '../../../data/NameType'
import { RowList } from '../../../ui/common/RowList'
import { type Somebody, showPodium } from '../../../ui/common/showFigure'
import type { Text } from '../../../ui/widgets/QVNode'
import { QVNode } from '../../../ui/widgets/QVNode'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import { listOwnAwards } from '../listOwnAwards'
import type { EventRankItem, RankedPlayer } from './EventRankItem'

const ROW_GAP = 3

export interface EventRanking<Player extends RankedPlayer> {
  layout: string
  schedule: string
  /** What the model tells when the list has come. */
  news: number
  ask: () => unknown
  /** The page begins empty, whatever the model knows. */
  clear: () => unknown
  getPlayers: () => readonly Player[]
  getId: (player: Player) => number
  makeRow: (player: Player, index: number) => EventRankItem
  /** The own place, and whatever else the page says of the player. */
  getOwn: () => Readonly<Record<string, Text>>
  /** The boxes of the page: the type of their awards, and what these are called. */
  boxes: Readonly<Record<string, readonly [type: number, title: string]>>
  enter: () => unknown
}

/** The best of an event, what they win, and the way into it. */
export abstract class EventRankPanel<Player extends RankedPlayer & { playerInfo: Somebody }> extends QVNode {
  private readonly rows: RowList<Player, EventRankItem>

  constructor(
    private readonly controller: ScenePanelController,
    private readonly ranking: EventRanking<Player>,
  ) {
    super(ranking.layout)
    const { schedule, news, ask, clear, boxes, enter, makeRow, getId } = ranking
    this.showPicture('ImageView_953123', 'outPic/ui_fightPlaceBg1.png')
    this.setTexts({
      tips_label: schedule,
      delLabel: getText('FamilyFightPanel.text13'),
      OKBtnLabel: getText('WushenzhengbaPanel.text3'),
    })
    this.rows = new RowList(this, 'scrollView__1', {
      make: makeRow,
      id: getId,
      gap: ROW_GAP,
      empty: 'delLabel',
    })
    clear()
    this.setRankInfo()
    for (const [name, [type, title]] of Object.entries(boxes)) {
      this.onPress({ [name]: () => this.showAwards(type, title) })
    }
    this.onPress({ OKBtn: enter })
    this.follow(gameData.rankInfo, news, this.setRankInfo)
    // The model forgets it with each full hour.
    this.follow(facade.dispatcher, EventNames.global_hourUpdate, ask)
    ask()
  }

  private setRankInfo() {
    const players = this.ranking.getPlayers()
    this.rows.show(players)
    const names = {
      name: 'detail_#/nameLabel',
      value: 'detail_#/fight_num',
      figure: 'detail_#/characterLayer',
      marks: ['detail_#/fight_num', 'detail_#/fight_name'],
    }
    const winners = players
      .slice(0, 3)
      .map(({ nick, combat, playerInfo }) => ({ name: nick, value: combat, player: playerInfo }))
    showPodium(this, winners, names)
    this.setTexts(this.ranking.getOwn())
  }

  private showAwards(type: number, title: string) {
    const rank = NameType.getSelfXianweiName()
    this.controller.showAwardZhanChangPanel(type, `${title}（${rank}）`, listOwnAwards(type))
  }
}

/** Who stands further down, or nowhere, reads how many places the list has. */
export function writePlace(place: number, places: number) {
  return place > places || place <= 0 ? `${places}+` : String(place)
}
