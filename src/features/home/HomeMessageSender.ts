import { facade, gameData } from '../../core/roots'
import { getText } from '../../data/getText'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import type { ByteArray } from '../../net/ByteArray'
import { message } from '../../net/message'
import { i8, i16, i32, num64 } from '../../net/wire'

/** What can be done in a garden, own or a friend's; the comments say what the argument is. */
export const GardenAction = {
  /** The seed's template id. */
  plant: 1,
  water: 2,
  ripen: 3,
  harvest: 4,
  /** The friend's user id, here and wherever a friend is named. */
  waterFriend: 5,
  /** 1 buys the missing materials with diamonds. */
  advance: 6,
  pickFromFriend: 7,
  caressPet: 8,
  caressFriendPet: 9,
  /** The number of pet food items in the bag. */
  feedPet: 10,
  feedFriendPet: 11,
  /** 1 the free hunt, 2 the one paid with diamonds. */
  startHunt: 12,
  collectHunt: 13,
  finishHunt: 14,
} as const

/** What is done there, one of `GardenAction`, and its argument. */
export const gardenRequest = message(ProtocolCodes.HOME_SEED, { operation: i8, argument: num64 })
export const alchemyRequest = message(ProtocolCodes.HOME_LIANDAN, { templateId: i32, times: i16 })

const RICHLY_ROBBED = 1
const PICKED = 2

/** Carries the garden's requests; the home model reads what comes back. */
export class HomeMessageSender {
  add() {
    const { messageManager: transport } = facade
    transport.addSocketHandler(ProtocolCodes.HOME_FRIEND_DELETE, this.homeFriendDeletd, this)
    transport.addSocketHandler(ProtocolCodes.HOME_TIP_FLAG, this.homeMessTipHandler, this)
    transport.addSocketHandler(ProtocolCodes.HOME_INFO, this.homeInfoHander, this)
    transport.addSocketHandler(ProtocolCodes.HOME_PERSON_INFO, this.homePersonInfoHander, this)
    transport.addSocketHandler(ProtocolCodes.HOME_LIANDAN_REWARD, this.homeLianDanRewardHander, this)
  }

  /** One of `GardenAction`. */
  sendPlant(operation: number, argument: number) {
    facade.messageManager.post(gardenRequest, { operation, argument })
    console.log('#sendPlant', operation, argument)
  }

  sendLiandan(templateId: number, times: number) {
    facade.messageManager.post(alchemyRequest, { templateId, times })
    console.log('#sendLiandan', templateId, times)
  }

  private homeFriendDeletd(bytes: ByteArray) {
    gameData.homeInfo.friendDelete(bytes)
    console.log('#homeFriendDelete')
  }

  private homeMessTipHandler(bytes: ByteArray) {
    const kind = bytes.readByte()
    if (kind === RICHLY_ROBBED) showTip('HomeMessageSender.text2')
    if (kind !== PICKED) return
    const left = gameData.allTemplates.homeTemplateList.MAX_STEAL - (gameData.homeInfo.stealCount ?? 0)
    showTip('HomeMessageSender.text3', left)
  }

  private homeInfoHander(bytes: ByteArray) {
    gameData.homeInfo.updateHomeInfo(bytes)
    console.log('#homeInfo')
  }

  private homePersonInfoHander(bytes: ByteArray) {
    console.log('#homePersonInfo')
    gameData.homeInfo.updatePersonHomeInfo(bytes)
  }

  private homeLianDanRewardHander(bytes: ByteArray) {
    const result = bytes.readByte()
    console.log('#homeLianDanReward', result)
    if (result === 0) gameData.homeInfo.updateLianDanReward(bytes)
    else showTip('HomeMessageSender.text1')
  }
}

function showTip(key: string, ...values: unknown[]) {
  facade.tipsManager.quickTip.show(getText(key, ...values))
}
