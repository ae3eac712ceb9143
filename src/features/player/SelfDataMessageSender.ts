import { facade, gameData } from '../../core/roots'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import type { ByteArray } from '../../net/ByteArray'
import type { PacketHandler } from '../../net/MessageTransport'
import { message } from '../../net/message'
import { str } from '../../net/wire'
import {
  acceptAllRequest,
  acceptFriendRequest,
  addFriendRequest,
  deleteFriendRequest,
} from '../social/friendMessages'
import { readMailRequest, removeMailsRequest, takeMailsRequest } from '../social/mailMessages'
import * as tasks from '../tasks/taskMessages'
import { taskResetReturn, taskUpdateReturn } from '../tasks/taskReplies'
import { goalRequest, loginGiftRequest, openAwardRequest } from '../welfare/openMessages'
import * as itemReplies from './itemReplies'
import { SkillItem } from './SkillItem'
import { TitleInfo } from './TitleList'

const ALL_DATA = 2147483647

/** In diamonds. */
export const RENAME_PRICE = 500
export const renameRequest = message(ProtocolCodes.PLAYER_RENAMW, { nick: str })

/** Carries the messages of the own player: his data, items, skills, tasks, mail, friends and titles. */
export class SelfDataMessageSender {
  /** The first tasks after a login are no news. */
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

  clearData() {
    this.isFirstUpdateTask = true
  }

  /** Asks for everything that the login answer did not bring. */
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

  sendEquipFusion(itemId: number) {
    send(ProtocolCodes.ITEM_EQUIP_FUSION, out => out.writeNumber(itemId))
  }

  sendUseItem(itemId: number, bagType: number, count: number) {
    sendItem(ProtocolCodes.ITEM_USE, itemId, bagType, count)
  }

  sendSellItem(itemId: number, bagType: number, count: number) {
    sendItem(ProtocolCodes.ITEM_SELL, itemId, bagType, count)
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

  /** For tasks whose progress only the client sees. */
  sendTaskClientCount(taskId: number, count: number) {
    console.log('#客户端控制数量', taskId, count)
    facade.messageManager.post(tasks.clientCountRequest, { taskId, missing: count })
  }

  sendTaskQuick(taskId: number) {
    facade.messageManager.post(tasks.quickFinishRequest, { taskId })
  }

  // ---- mail

  sendMailRemove(ids: number[]) {
    facade.messageManager.post(removeMailsRequest, { ids })
  }

  /** Takes what lies in them. */
  sendMailAttach(ids: number[]) {
    facade.messageManager.post(takeMailsRequest, { ids })
  }

  sendMailRed(id: number) {
    facade.messageManager.post(readMailRequest, { id })
  }

  // ---- friends

  sendDeleteFriend(userId: number) {
    facade.messageManager.post(deleteFriendRequest, { userId })
  }

  /** The flag is 1 when the player was recommended. */
  sendAddFriend(serverId: number, nick: string, flag = 0) {
    facade.messageManager.post(addFriendRequest, { serverId, flag, nick })
  }

  sendAcceptFriend(userId: number, isAgree: boolean) {
    facade.messageManager.post(acceptFriendRequest, { userId, isAgree })
  }

  sendBatchAddFriend(isAgree: number, userIds: number[]) {
    facade.messageManager.post(acceptAllRequest, { isAgree, userIds })
  }

  sendGetTuiJianList() {
    facade.messageManager.sendCode(ProtocolCodes.RECOMMEND_FRIEND_LIST)
  }

  sendGetTuiJianCount() {
    // It asks what is asked behind each request, and those count the answers.
    facade.messageManager.requests.add('recommendations', () => {})
  }

  // ---- the player and his awards

  sendTitleChange(type: number, title: number) {
    send(ProtocolCodes.TITLE_CHOOSE, out => {
      out.writeByte(type)
      out.writeInt(title)
    })
  }

  sendRename(nick: string) {
    facade.messageManager.post(renameRequest, { nick })
  }

  sendFeiXianGetAward(type: number, day: number) {
    facade.messageManager.post(goalRequest, { kind: type, value: day })
  }

  sendLoginGiftGetAward(openId: number) {
    facade.messageManager.post(loginGiftRequest, { id: openId })
  }

  sendWelcomeAwardGet() {
    facade.messageManager.sendCode(ProtocolCodes.WELCOME_AWARD)
  }

  sendOpenAwardGet(id: number) {
    facade.messageManager.post(openAwardRequest, { id })
  }

  // ---- replies

  private skillInitReturn(bytes: ByteArray) {
    const { skillItemList } = gameData
    for (let left = bytes.readInt(); left > 0; left--) {
      const id = bytes.readInt()
      const isOwned = bytes.readBoolean()
      if (isOwned) readSkill(id, bytes)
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

  /** The text says how it went, whatever the kind in front of it. */
  private renameReturn(bytes: ByteArray) {
    bytes.readByte()
    facade.tipsManager.quickTip.show(bytes.readString())
  }
}

function readSkill(id: number, bytes: ByteArray) {
  const { skillItemList } = gameData
  const known = skillItemList.getSkill(id)
  const skill = known ?? new SkillItem()
  if (!known) skill.setSkill(id)
  const lastUseTime = bytes.readNumber()
  skill.level = bytes.readShort()
  skill.setLastUseTime(lastUseTime)
  if (known) skillItemList.updateSkill(skill)
  else skillItemList.addSkill(skill)
}

function send(code: number, fill: (out: ByteArray) => void) {
  facade.messageManager.write(code, fill)
}

function sendItem(code: number, itemId: number, bagType: number, count: number) {
  send(code, out => {
    out.writeNumber(itemId)
    out.writeByte(bagType)
    out.writeInt(count)
  })
}
