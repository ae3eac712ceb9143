import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { LevelType } from '../../data/LevelType'
import type { Point } from '../../engine/geometry'
import { ClubJob } from '../../features/club/clubRecords'
import { makeTipBoard } from '../common/board'
import { QVPanel } from '../widgets/QVPanel'
import { PlayerMenuItem } from './PlayerMenuItem'
import * as actions from './playerActions'

/** For whom the menu is opened: a friend, a member of the player's own club, or any other player. */
export const PlayerMenuType = { stranger: 1, friend: 2, clubMember: 3 } as const

const ICON_DISTANCE = 90
const BORDER = 40
const EMPTY_MENU_SIZE = 200
/** Additional space at the bottom for the required levels below the last icons. */
const LEVEL_HINT_HEIGHT = 8

type MenuEntry = readonly [frame: string, action: actions.PlayerAction, needLevel: number]

const { shejiaoLevel } = LevelType
const look: MenuEntry = ['icon/ui_menuIcon4.png', actions.look, 1]
const compare: MenuEntry = ['icon/ui_menuIcon7.png', actions.compareWithSelf, 1]
const chat: MenuEntry = ['icon/ui_menuIcon6.png', actions.chat, shejiaoLevel]
const deleteFriend: MenuEntry = ['icon/ui_menuIcon8.png', actions.deleteFriend, shejiaoLevel]
const addFriend: MenuEntry = ['icon/ui_menuIcon10.png', actions.addFriend, shejiaoLevel]
const promote: MenuEntry = ['icon/ui_menuIcon1.png', actions.promote, 1]
const demote: MenuEntry = ['icon/ui_menuIcon2.png', actions.demote, 1]
const expel: MenuEntry = ['icon/ui_menuIcon3.png', actions.expel, 1]

function listEntries(type: number, { userId, job }: actions.MenuTarget) {
  if (type === PlayerMenuType.clubMember) return listClubEntries(gameData.selfPlayerInfo?.clubJob, job)
  const friendship = gameData.friendList.getFriend(userId) ? deleteFriend : addFriend
  if (type === PlayerMenuType.friend) return [look, compare, friendship]
  return [look, compare, chat, friendship]
}

function listClubEntries(ownJob: number | undefined, otherJob: number | undefined) {
  const { member, leader, deputy } = ClubJob
  if (ownJob === leader && otherJob === member) return [promote, expel, look]
  if (ownJob === leader && otherJob === deputy) return [demote, expel, look]
  if (ownJob === deputy && otherJob === member) return [expel, look]
  return []
}

/** A menu of icons with everything that can be done with another player, such as chat or add as a friend. */
export class PlayerMenuTip extends QVPanel {
  /** The type is one of `PlayerMenuType`. */
  constructor(type: number, info: actions.MenuTarget) {
    super()
    const entries = listEntries(type, info)
    const maxColumns = type === PlayerMenuType.clubMember ? 3 : 2
    const rows = Math.ceil(entries.length / maxColumns)
    const columns = Math.min(maxColumns, entries.length)
    if (entries.length === 0) this.setContentSize(EMPTY_MENU_SIZE, EMPTY_MENU_SIZE)
    else this.setContentSize(columns * ICON_DISTANCE + BORDER, rows * ICON_DISTANCE + BORDER)
    this.addOwn(makeTipBoard(this.width, this.height + LEVEL_HINT_HEIGHT)).y = -LEVEL_HINT_HEIGHT
    entries.forEach(([frame, action, needLevel], i) => {
      const item = this.addOwn(new PlayerMenuItem(frame, action, needLevel, info))
      const column = i % maxColumns
      const rowFromBottom = rows - Math.floor(i / maxColumns)
      item.setPosition(column * ICON_DISTANCE + 67, rowFromBottom * ICON_DISTANCE - 20)
    })
    if (type === PlayerMenuType.clubMember) this.closeOnJobChange(info)
  }

  /** Opens to the upper right of the point, but inside the window. */
  setPos(pos?: Readonly<Point> | null) {
    if (!pos) return
    const { winWidth, winHeight } = gameData
    const x = Math.max(0, Math.min(pos.x, winWidth - this.width))
    this.setPosition(x, Math.min(pos.y, winHeight - this.height))
  }

  /** Closes the menu, for example after a touch outside of it. */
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
