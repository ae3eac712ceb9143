import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { NameType } from '../../../data/NameType'
import { RowList } from '../../../ui/common/RowList'
import { type FigureSource, showPodium } from '../../../ui/common/showFigure'
import type { Text } from '../../../ui/widgets/QVNode'
import { QVNode } from '../../../ui/widgets/QVNode'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import { listOwnAwards } from '../listOwnAwards'
import type { EventRankItem, RankedPlayer } from './EventRankItem'

const ROW_GAP = 3

export interface EventRankOptions<Player extends RankedPlayer> {
  layout: string
  schedule: string
  /** The event that the model sends when the ranking has arrived. */
  updateEvent: number
  requestRanks: () => unknown
  /** Clears the ranking in the model, so that the page does not start with an old one. */
  clearRanks: () => unknown
  getPlayers: () => readonly Player[]
  getId: (player: Player) => number
  makeRow: (player: Player, index: number) => EventRankItem
  /** The texts about the player himself, by label. */
  getOwnTexts: () => Readonly<Record<string, Text>>
  /** The award boxes of the page by widget name: the type of the awards, and their title. */
  boxes: Readonly<Record<string, readonly [type: number, title: string]>>
  enter: () => unknown
}

/** The base of the event pages: the ranking, its awards, and a button to enter. */
export abstract class EventRankPanel<
  Player extends RankedPlayer & { playerInfo: FigureSource },
> extends QVNode {
  private readonly rows: RowList<Player, EventRankItem>

  constructor(
    private readonly controller: ScenePanelController,
    private readonly ranking: EventRankOptions<Player>,
  ) {
    super(ranking.layout)
    const { schedule, updateEvent, requestRanks, clearRanks, boxes, enter, makeRow, getId } = ranking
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
    clearRanks()
    this.setRankInfo()
    for (const [name, [type, title]] of Object.entries(boxes)) {
      this.onPress({ [name]: () => this.showAwards(type, title) })
    }
    this.onPress({ OKBtn: enter })
    this.follow(gameData.rankInfo, updateEvent, this.setRankInfo)
    // The model is cleared at each full hour.
    this.follow(facade.dispatcher, EventNames.global_hourUpdate, requestRanks)
    requestRanks()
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
    this.setTexts(this.ranking.getOwnTexts())
  }

  private showAwards(type: number, title: string) {
    const rank = NameType.getSelfXianweiName()
    this.controller.showAwardZhanChangPanel(type, `${title}（${rank}）`, listOwnAwards(type))
  }
}

/** A player who is not in a list of ten places reads "10+". */
export function formatPlace(place: number, places: number) {
  return place > places || place <= 0 ? `${places}+` : String(place)
}
