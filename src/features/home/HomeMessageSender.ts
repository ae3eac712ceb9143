import { facade, gameData } from '../../core/roots'
import { getText } from '../../data/getText'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import type { ByteArray } from '../../net/ByteArray'
import { alchemyRequest, gardenRequest, StealTip } from './homeMessages'

/** Sends the garden's requests, and passes the replies to `HomeInfo`. */
export class HomeMessageSender {
  add() {
    const { messageManager } = facade
    messageManager.addSocketHandler(ProtocolCodes.HOME_FRIEND_DELETE, this.homeFriendDeletd, this)
    messageManager.addSocketHandler(ProtocolCodes.HOME_TIP_FLAG, this.homeMessTipHandler, this)
    messageManager.addSocketHandler(ProtocolCodes.HOME_INFO, this.homeInfoHander, this)
    messageManager.addSocketHandler(ProtocolCodes.HOME_PERSON_INFO, this.homePersonInfoHander, this)
    messageManager.addSocketHandler(ProtocolCodes.HOME_LIANDAN_REWARD, this.homeLianDanRewardHander, this)
  }

  /** Requests any action in a garden, not only planting. `GardenAction` lists the operations and their arguments. */
  sendPlant(operation: number, argument: number) {
    facade.messageManager.post(gardenRequest, { operation, argument })
    console.log('sendPlant : function(type,seedId)', operation, argument)
  }

  /** Turns a material into pills, stones or gems (炼丹). `times` is the number of batches. */
  sendLiandan(templateId: number, times: number) {
    facade.messageManager.post(alchemyRequest, { templateId, times })
    console.log('!!仙园炼丹', templateId, times)
  }

  private homeFriendDeletd(bytes: ByteArray) {
    gameData.homeInfo.friendDelete(bytes)
    console.log('仙园好友删除')
  }

  private homeMessTipHandler(bytes: ByteArray) {
    const kind = bytes.readByte()
    if (kind === StealTip.poor) showTip('HomeMessageSender.text2')
    if (kind !== StealTip.stolen) return
    const left = gameData.allTemplates.homeTemplateList.MAX_STEAL - gameData.homeInfo.stealCount
    showTip('HomeMessageSender.text3', left)
  }

  private homeInfoHander(bytes: ByteArray) {
    gameData.homeInfo.updateHomeInfo(bytes)
    console.log('仙园信息！！！！！！！')
  }

  private homePersonInfoHander(bytes: ByteArray) {
    console.log('仙园单人信息！！！！！！！')
    gameData.homeInfo.updatePersonHomeInfo(bytes)
  }

  private homeLianDanRewardHander(bytes: ByteArray) {
    const result = bytes.readByte()
    console.log('炼丹返回', result)
    if (result === 0) gameData.homeInfo.updateLianDanReward(bytes)
    else showTip('HomeMessageSender.text1')
  }
}

function showTip(key: string, ...values: unknown[]) {
  facade.tipsManager.quickTip.show(getText(key, ...values))
}
