import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { LevelType } from '../../data/LevelType'
import type { Point } from '../../engine/geometry'
import { makeTipBoard } from '../common/board'
import { QVPanel } from '../widgets/QVPanel'
import { PlayerMenuItem } from './PlayerMenuItem'
import * as actions from './playerActions'

const FRIEND_MENU = 2
const CLUB_MENU = 3

const PITCH = 90
const BORDER = 40
const EMPTY_SIZE = 200
/** For the levels below the last icons. */
const HINT_ROOM = 8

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

/** By the own job in the club and the other's: 0 member, 1 leader, 2 deputy. */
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

/** What the own player may do with another one, as icons beside the finger. */
export class PlayerMenuTip extends QVPanel {
  /** 1 a player of the world or the chat, 2 a friend, 3 a member of the own club. */
  constructor(type: number, info: actions.MenuTarget) {
    super()
    const entries = listEntries(type, info)
    const perRow = type === CLUB_MENU ? 3 : 2
    const rows = Math.ceil(entries.length / perRow)
    const columns = Math.min(perRow, entries.length)
    this.setContentSize(
      columns ? columns * PITCH + BORDER : EMPTY_SIZE,
      rows ? rows * PITCH + BORDER : EMPTY_SIZE,
    )
    this.addOwn(makeTipBoard(this.width, this.height + HINT_ROOM)).y = -HINT_ROOM
    entries.forEach(([frame, action, needLevel], i) => {
      const item = this.addOwn(new PlayerMenuItem(frame, action, needLevel, info))
      item.setPosition((i % perRow) * PITCH + 67, (rows - Math.floor(i / perRow)) * PITCH - 20)
    })
    if (type === CLUB_MENU) this.closeWithOffices(info)
  }

  /** Up and to the right of the point, as far as the window has room. */
  setPos(pos?: Readonly<Point> | null) {
    if (!pos) return
    const { winWidth, winHeight } = gameData
    const x = Math.max(0, Math.min(pos.x, winWidth - this.width))
    this.setPosition(x, Math.min(pos.y, winHeight - this.height))
  }

  override hideFormContainer() {
    facade.tipsManager.hide()
  }

  /** What its entries do depends on both offices. */
  private closeWithOffices({ userId, job }: actions.MenuTarget) {
    const { clubInfo, selfPlayerInfo } = gameData
    if (!selfPlayerInfo) return
    const { clubJob } = selfPlayerInfo
    const check = () => {
      const member = clubInfo.members.find(each => each.userId === userId)
      if (member?.job !== job || selfPlayerInfo.clubJob !== clubJob) this.hideFormContainer()
    }
    this.follow(clubInfo, EventNames.club_memberList_update, check)
    this.follow(clubInfo, EventNames.club_memberList_update_jobUpdate, check)
    this.follow(clubInfo, EventNames.club_memberList_update_Kick, check)
    this.follow(selfPlayerInfo, EventNames.playerInfo_club, check)
  }
}
