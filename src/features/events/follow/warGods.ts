import { facade, gameData } from '../../../core/roots'
import { BOXES_TO_LEAVE_TRIAL } from '../eventRules'

const HEAVEN_LAYER = 4

/** Heaven, the highest layer of the war of gods, is 4 in messages, but 1 in the award table. */
export const getLayerByAwardLevel = (level: number) => HEAVEN_LAYER + 1 - level

export const LAYER_NAMES: Readonly<Record<number, string>> = {
  2: '武神层 · 人',
  3: '武神层 · 地',
  4: '武神层 · 天',
}

/** Whether the player may leave the trial for the layers above. If not, a tip says why. */
export function checkCanLeaveTrial() {
  const isFree = gameData.warDatas.wuShenInfo.hasAwardList.length >= BOXES_TO_LEAVE_TRIAL
  if (!isFree) facade.tipsManager.quickTip.show('领取三档奖励后才可前往')
  return isFree
}
