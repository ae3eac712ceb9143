import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { LevelType } from '../../data/LevelType'
import type { Point } from '../../engine/geometry'
import { makeTipBoard } from '../common/board'
import { QVPanel } from '../widgets/QVPanel'
import { PlayerMenuItem } from './PlayerMenuItem'
import * as actions from './playerActions'

// The menu types. Type 1 is for all other players.
const FRIEND_MENU = 2
const CLUB_MENU = 3

const ICON_DISTANCE = 90
const BORDER = 40
const EMPTY_SIZE = 200
/** Additional space at the bottom for the required levels below the last icons. */
const LEVEL_HINT_HEIGHT = 8

type Entry = readonly [frame: string, action: actions.PlayerAction, needLevel: number]

const { shejiaoLevel } = LevelType
const look: Entry = ['icon/ui_menuIcon4.png', actions.look, 1]
const compare: Entry = ['icon/ui_menuIcon7.png', actions.compare, 1]
const chat: Entry = ['icon/ui_menuIcon6.png', actions.chat, shejiaoLevel]
const deleteFriend: Entry = ['icon/ui_menuIcon8.png', actions.deleteFriend, shejiaoLevel]
const addFriend: Entry = ['icon/ui_menuIcon10.png', actions.addFriend, shejiaoLevel]
const promote: Entry = ['icon/ui_menuIcon1.png', actions.promote, 1]
const demote: Entry = ['icon/ui_menuIcon2.png', actions.demote, 1]
const expel: Entry = ['icon/ui_menuIcon3.png', actions.expel, 1]

/** The club menu by the jobs of both players, "own,other". The jobs are 0 member, 1 leader and 2 deputy. */
const CLUB_ENTRIES: Readonly<Record<string, readonly Entry[]>> = {
  '1,0': [promote, expel, look],
  '1,2': [demote, expel, look],
  '2,0': [expel, look],
}

function listEntries(type: number, { userId, job }: actions.MenuTarget) {
  if (type === CLUB_MENU) return CLUB_ENTRIES[`${gameData.selfPlayerInfo?.clubJob},${job}`] ?? []
  const friendship = gameData.friendList.getFriend(userId) ? deleteFriend : addFriend
  return type === FRIEND_MENU ? [look, compare, friendship] : [look, compare, chat, friendship]
}

/** A menu of icons with everything that can be done with another player, such as chat or add as a friend. */
export class PlayerMenuTip extends QVPanel {
  /** Type 1 is for players from the world or the chat, 2 for friends, 3 for members of the own club. */
  constructor(type: number, info: actions.MenuTarget) {
    super()
    const entries = listEntries(type, info)
    const perRow = type === CLUB_MENU ? 3 : 2
    const rows = Math.ceil(entries.length / perRow)
    const columns = Math.min(perRow, entries.length)
    this.setContentSize(
      columns ? columns * ICON_DISTANCE + BORDER : EMPTY_SIZE,
      rows ? rows * ICON_DISTANCE + BORDER : EMPTY_SIZE,
    )
    this.addOwn(makeTipBoard(this.width, this.height + LEVEL_HINT_HEIGHT)).y = -LEVEL_HINT_HEIGHT
    entries.forEach(([frame, action, needLevel], i) => {
      const item = this.addOwn(new PlayerMenuItem(frame, action, needLevel, info))
      item.setPosition(
        (i % perRow) * ICON_DISTANCE + 67,
        (rows - Math.floor(i / perRow)) * ICON_DISTANCE - 20,
      )
    })
    if (type === CLUB_MENU) this.closeOnJobChange(info)
  }

  /** Opens to the upper right of the point, but inside the window. */
  setPos(pos?: Readonly<Point> | null) {
    if (!pos) return
    const { winWidth, winHeight } = gameData
    const x = Math.max(0, Math.min(pos.x, winWidth - this.width))
    this.setPosition(x, Math.min(pos.y, winHeight - this.height))
  }

  override hideFormContainer() {
    facade.tipsManager.hide()
  }

  /** Closes the menu when the club job of either player changes, because its entries depend on both. */
  private closeOnJobChange({ userId, job }: actions.MenuTarget) {
    const { clubInfo, selfPlayerInfo } = gameData
    if (!selfPlayerInfo) return
    const { clubJob } = selfPlayerInfo
    const closeIfChanged = () => {
      const member = clubInfo.members.find(each => each.userId === userId)
      if (member?.job !== job || selfPlayerInfo.clubJob !== clubJob) this.hideFormContainer()
    }
    this.follow(clubInfo, EventNames.club_memberList_update, closeIfChanged)
    this.follow(clubInfo, EventNames.club_memberList_update_jobUpdate, closeIfChanged)
    this.follow(clubInfo, EventNames.club_memberList_update_Kick, closeIfChanged)
    this.follow(selfPlayerInfo, EventNames.playerInfo_club, closeIfChanged)
  }
}
