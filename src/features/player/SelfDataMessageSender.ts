import { facade, gameData } from '../../core/roots'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import type { ByteArray } from '../../net/ByteArray'
import type { PacketHandler } from '../../net/MessageTransport'
import { message } from '../../net/message'
import { str } from '../../net/wire'
import {
  addFriendRequest,
  answerFriendRequest,
  answerFriendRequests,
  deleteFriendRequest,
} from '../social/friendMessages'
import { claimMailsRequest, readMailRequest, removeMailsRequest } from '../social/mailMessages'
import * as tasks from '../tasks/taskMessages'
import { taskResetReturn, taskUpdateReturn } from '../tasks/taskReplies'
import { goalRewardRequest, loginGiftRequest, openDaysRewardRequest } from '../welfare/openMessages'
import * as itemReplies from './itemReplies'
import { SkillItem } from './SkillItem'
import { TitleInfo } from './TitleList'

/** The value that asks for all kinds of data at once. */
const ALL_DATA = 0x7fffffff

/** The price of a new name, in diamonds. */
export const RENAME_PRICE = 500
export const renameRequest = message(ProtocolCodes.PLAYER_RENAMW, { nick: str })

/** Sends and receives messages about the local player: his data, items, skills, tasks, mail, friends and titles. */
export class SelfDataMessageSender {
  /** The first task message after a login lists all tasks. The player is not notified of each of them. */
  isFirstUpdateTask = true

  add() {
    const handlers: readonly (readonly [code: number, handler: PacketHandler])[] = [
      [ProtocolCodes.SKILL_INIT, this.skillInitReturn],
      [ProtocolCodes.TASK_UPDATE, this.taskUpdateReturn],
      [ProtocolCodes.TASK_RESET, taskResetReturn],
      [ProtocolCodes.ITEM_PLACE_UPDATE, itemReplies.itemPlaceUpdateReturn],
      [ProtocolCodes.ITEM_GET_MSG, itemReplies.itemGetReturn],
      [ProtocolCodes.MONEY_UPDATE, bytes => gameData.selfPlayerInfo?.moneyInfo.setMoney(bytes)],
      [ProtocolCodes.EXP_UPDATE, bytes => gameData.selfPlayerInfo?.setExp(bytes.readNumber())],
      [ProtocolCodes.UPDATE_USER_INFO, this.userUpdateReturn],
      [ProtocolCodes.TITLE_LIST_UPDATE, this.titleListUpdateReturn],
      [ProtocolCodes.TITLE_CHOOSE, bytes => gameData.titleList.setCurrentTitleId(bytes.readInt())],
      [ProtocolCodes.PLAYER_RENAMW, this.renameReturn],
      [ProtocolCodes.WELCOME_AWARD, bytes => gameData.statInfo.setWelcomeState(bytes)],
    ]
    for (const [code, handler] of handlers) facade.messageManager.addSocketHandler(code, handler, this)
  }

  /** Called at logout: the next task message counts as the first again. */
  clearData() {
    this.isFirstUpdateTask = true
  }

  /** Asks for all data that the login answer does not contain. */
  requestSelfData() {
    send(ProtocolCodes.SELF_DATA_REQUEST, out => out.writeInt(ALL_DATA))
  }

  // ---- items

  /** Puts a piece of equipment on, or takes it off. */
  sendMoveEquip(bagType: number, itemId: number) {
    send(ProtocolCodes.ITEM_MOVEEQUIP, out => {
      out.writeByte(bagType)
      out.writeNumber(itemId)
    })
  }

  /** Replaces the worn piece by a better one from the bag. */
  sendEquipFusion(itemId: number) {
    send(ProtocolCodes.ITEM_EQUIP_FUSION, out => out.writeNumber(itemId))
  }

  sendUseItem(itemId: number, bagType: number, count: number) {
    sendItemRequest(ProtocolCodes.ITEM_USE, itemId, bagType, count)
  }

  sendSellItem(itemId: number, bagType: number, count: number) {
    sendItemRequest(ProtocolCodes.ITEM_SELL, itemId, bagType, count)
  }

  // ---- tasks

  sendTaskAccept(taskId: number) {
    console.log('#接受任务', taskId)
    facade.messageManager.post(tasks.acceptRequest, { taskId })
  }

  sendTaskCancel(taskId: number) {
    console.log('#取消任务', taskId)
    facade.messageManager.post(tasks.cancelRequest, { taskId })
  }

  sendTaskSubmit(taskId: number) {
    console.log('#提交任务', taskId)
    facade.messageManager.post(tasks.submitRequest, { taskId })
  }

  /** Reports the progress of a task that only the client can count. */
  sendTaskClientCount(taskId: number, count: number) {
    console.log('#客户端控制数量', taskId, count)
    facade.messageManager.post(tasks.missingCountRequest, { taskId, missing: count })
  }

  /** Pays diamonds to finish the day's remaining ring or club tasks at once. */
  sendTaskQuick(taskId: number) {
    facade.messageManager.post(tasks.quickFinishRequest, { taskId })
  }

  // ---- mail

  sendMailRemove(ids: number[]) {
    facade.messageManager.post(removeMailsRequest, { ids })
  }

  /** Claims the attached items. */
  sendMailAttach(ids: number[]) {
    facade.messageManager.post(claimMailsRequest, { ids })
  }

  /** Marks a mail as read. */
  sendMailRed(id: number) {
    facade.messageManager.post(readMailRequest, { id })
  }

  // ---- friends

  sendDeleteFriend(userId: number) {
    facade.messageManager.post(deleteFriendRequest, { userId })
  }

  /** `flag` is 1 for a player from the list of recommendations. */
  sendAddFriend(serverId: number, nick: string, flag = 0) {
    facade.messageManager.post(addFriendRequest, { serverId, flag, nick })
  }

  sendAcceptFriend(userId: number, isAgree: boolean) {
    facade.messageManager.post(answerFriendRequest, { userId, isAgree })
  }

  /** Accepts or declines several friend requests at once. */
  sendBatchAddFriend(isAgree: number, userIds: number[]) {
    facade.messageManager.post(answerFriendRequests, { isAgree, userIds })
  }

  /** Asks for recommended friends (推荐). */
  sendGetTuiJianList() {
    facade.messageManager.sendCode(ProtocolCodes.RECOMMEND_FRIEND_LIST)
  }

  /** Asks how many times the player can still send requests to recommended players today. */
  sendGetTuiJianCount() {
    // This question is the same message as the `PROBE` that `Requests` sends after each request. It is sent as a
    // request of its own, because every answer to a probe ends the oldest pending request.
    facade.messageManager.requests.add('recommendations', () => {})
  }

  // ---- the player's title, name and rewards

  /** Puts on a title of this type. With the id 0 the player takes off the title that he wears. */
  sendTitleChange(type: number, title: number) {
    send(ProtocolCodes.TITLE_CHOOSE, out => {
      out.writeByte(type)
      out.writeInt(title)
    })
  }

  sendRename(nick: string) {
    facade.messageManager.post(renameRequest, { nick })
  }

  /** Claims the reward for a goal of the server's first week (飞仙). */
  sendFeiXianGetAward(type: number, day: number) {
    facade.messageManager.post(goalRewardRequest, { kind: type, value: day })
  }

  sendLoginGiftGetAward(openId: number) {
    facade.messageManager.post(loginGiftRequest, { id: openId })
  }

  sendWelcomeAwardGet() {
    facade.messageManager.sendCode(ProtocolCodes.WELCOME_AWARD)
  }

  /** Claims a reward of the server's first days, by the id of its table row. */
  sendOpenAwardGet(id: number) {
    facade.messageManager.post(openDaysRewardRequest, { id })
  }

  // ---- messages from the server

  private skillInitReturn(bytes: ByteArray) {
    const { skillItemList } = gameData
    for (let left = bytes.readInt(); left > 0; left--) {
      const id = bytes.readInt()
      const isOwned = bytes.readBoolean()
      if (isOwned) readOwnedSkill(id, bytes)
      else skillItemList.removeSkill(id)
    }
    skillItemList.skillListUpdate()
  }

  private taskUpdateReturn(bytes: ByteArray) {
    taskUpdateReturn(bytes, this.isFirstUpdateTask)
    this.isFirstUpdateTask = false
  }

  private userUpdateReturn(bytes: ByteArray) {
    const player = gameData.selfPlayerInfo
    if (!player) return
    facade.playerDataReader.setPlyerPropertys(player, bytes)
    player.setCombat(bytes.readInt())
    player.setXianwei(bytes.readUShort())
  }

  private titleListUpdateReturn(bytes: ByteArray) {
    const { titleList } = gameData
    for (let left = bytes.readInt(); left > 0; left--) {
      const id = bytes.readInt()
      const isCurrent = bytes.readBoolean()
      const title = new TitleInfo()
      title.init(id, bytes.readInt())
      titleList.addTitle(title)
      if (isCurrent) titleList.setCurrentTitleId(id)
    }
  }

  private renameReturn(bytes: ByteArray) {
    bytes.readByte() // The kind of the result, which the text explains anyway
    facade.tipsManager.quickTip.show(bytes.readString())
  }
}

/** Reads a skill that is new, or has another level. */
function readOwnedSkill(id: number, bytes: ByteArray) {
  const { skillItemList } = gameData
  const known = skillItemList.getSkill(id)
  const skill = known ?? makeSkill(id)
  const lastUseTime = bytes.readNumber()
  skill.level = bytes.readShort()
  skill.setLastUseTime(lastUseTime)
  if (known) skillItemList.updateSkill(skill)
  else skillItemList.addSkill(skill)
}

function makeSkill(id: number) {
  const skill = new SkillItem()
  skill.setSkill(id)
  return skill
}

function send(code: number, fill: (out: ByteArray) => void) {
  facade.messageManager.write(code, fill)
}

function sendItemRequest(code: number, itemId: number, bagType: number, count: number) {
  send(code, out => {
    out.writeNumber(itemId)
    out.writeByte(bagType)
    out.writeInt(count)
  })
}
