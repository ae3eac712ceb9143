import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { getText } from '../../data/getText'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import type { ByteArray } from '../../net/ByteArray'

/** Why the server lets the player into no copy. */
const REFUSALS: Readonly<Record<number, string>> = {
  2: '战场人数已满',
  3: '所在战场已经结束',
  4: '由于没有对手已直接获胜',
  5: '今天你已参与过该活动',
  6: '生命数已用完!',
  7: '活动未开启!',
}
const TOO_EARLY = 1
const LAST_REFUSAL = 7

/** Carries the messages that lead into copies and out of them. */
export class CopyMessageSender {
  add() {
    const { messageManager } = facade
    messageManager.addSocketHandler(ProtocolCodes.COPY_ENTER, this.copyEnterReturn, this)
    messageManager.addSocketHandler(ProtocolCodes.COPY_EXIT, this.copyExitReturn, this)
  }

  /** The mission counts from 0. */
  sendEnterCopy(copyId: number, mission = 0) {
    console.log('#进入副本', copyId, mission)
    facade.messageManager.write(ProtocolCodes.COPY_ENTER, out => {
      out.writeInt(copyId)
      out.writeShort(mission + 1)
    })
  }

  sendExitCopy() {
    facade.messageManager.sendCode(ProtocolCodes.COPY_EXIT)
  }

  /** Comes before the copy's map. */
  private copyEnterReturn(bytes: ByteArray) {
    const result = bytes.readInt()
    const addedEntries = bytes.readByte()
    if (result < 1) return
    if (result <= LAST_REFUSAL) {
      const text = result === TOO_EARLY ? getText('CopyTester.text6', bytes.readInt()) : REFUSALS[result]
      facade.tipsManager.quickTip.show(text)
      return
    }
    gameData.copyInfo.setCopyId(result, bytes.readInt())
    gameData.warDatas.setCopyIdComplete()
    if (addedEntries <= 0) return
    // All expeditions of a club count as one.
    const { clubExpeditionCopyList } = gameData.allTemplates.copyTemplateList
    const countedId = clubExpeditionCopyList.includes(result) ? clubExpeditionCopyList[0]! : result
    gameData.statInfo.addCopyEnterCount(countedId, addedEntries)
  }

  private copyExitReturn(bytes: ByteArray) {
    const copyId = bytes.readInt()
    gameData.copyInfo.lastId = copyId
    gameData.copyInfo.clearCopyId()
    gameData.warDatas.clearCopyId()
    facade.dispatcher.tell(EventNames.copy_exit, copyId)
  }
}
