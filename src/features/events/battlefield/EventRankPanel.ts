import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { NameType } from '../../../data/NameType'
import { RowList } from '../../../ui/common/RowList'
import { type FigureSource, type PodiumNames, showPodium } from '../../../ui/common/showFigure'
import type { Text } from '../../../ui/widgets/QVNode'
import { QVNode } from '../../../ui/widgets/QVNode'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import { listOwnAwards } from '../listOwnAwards'
import type { EventRankItem, RankedPlayer } from './EventRankItem'

const ROW_GAP = 3
const PODIUM_PLACES = 3
const PODIUM: PodiumNames = {
  name: 'detail_#/nameLabel',
  value: 'detail_#/fight_num',
  figure: 'detail_#/characterLayer',
  marks: ['detail_#/fight_num', 'detail_#/fight_name'],
}

export interface EventRankOptions<Player extends RankedPlayer> {
  layout: string
  /** Says when the event takes place. */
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
  boxes: readonly AwardBox[]
  enter: () => unknown
}

/** A button that lists the awards for the places of the ranking. */
interface AwardBox {
  /** The layout name of the box. */
  name: string
  /** One of `RankAwardType`. */
  awardType: number
  title: string
}

/** The base of the event pages: the ranking, its awards, and a button to enter. */
export abstract class EventRankPanel<
  Player extends RankedPlayer & { playerInfo: FigureSource },
> extends QVNode {
  private readonly rows: RowList<Player, EventRankItem>

  constructor(
    private readonly controller: ScenePanelController,
    private readonly options: EventRankOptions<Player>,
  ) {
    super(options.layout)
    const { schedule, updateEvent, requestRanks, clearRanks, boxes, enter, makeRow, getId } = options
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
    for (const box of boxes) this.onPress({ [box.name]: () => this.showAwards(box) })
    this.onPress({ OKBtn: enter })
    clearRanks()
    this.setRankInfo()
    this.follow(gameData.rankInfo, updateEvent, this.setRankInfo)
    // The client clears all rankings at each full hour.
    this.follow(facade.dispatcher, EventNames.global_hourUpdate, requestRanks)
    requestRanks()
  }

  private setRankInfo() {
    const players = this.options.getPlayers()
    const winners = players
      .slice(0, PODIUM_PLACES)
      .map(({ nick, combat, playerInfo }) => ({ name: nick, value: combat, player: playerInfo }))
    this.rows.show(players)
    showPodium(this, winners, PODIUM)
    this.setTexts(this.options.getOwnTexts())
  }

  /** The awards depend on the player's immortal rank, which the title therefore names. */
  private showAwards({ awardType, title }: AwardBox) {
    const rankName = NameType.getSelfXianweiName()
    this.controller.showAwardZhanChangPanel(awardType, `${title}（${rankName}）`, listOwnAwards(awardType))
  }
}

/** The player's place as text. A ranking of 10 places (`listedPlaces`) shows "10+" for all players below them. */
export function formatPlace(place: number, listedPlaces: number) {
  const isListed = place > 0 && place <= listedPlaces
  return isListed ? String(place) : `${listedPlaces}+`
}
