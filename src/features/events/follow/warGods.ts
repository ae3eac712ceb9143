import { facade, gameData } from '../../../core/roots'
import { BOXES_TO_RISE } from '../eventRules'

const HEAVEN = 4

/** As the messages count layers: 1 is the trial, 4 heaven. Awards count from heaven down. */
export const layerOf = (level: number) => HEAVEN + 1 - level

export const LAYER_NAMES: Readonly<Record<number, string>> = {
  2: '武神层 · 人',
  3: '武神层 · 地',
  4: '武神层 · 天',
}

/** Tells the player why he may not leave the trial yet. */
export function canRise() {
  const isFree = gameData.warDatas.wuShenInfo.hasAwardList.length >= BOXES_TO_RISE
  if (!isFree) facade.tipsManager.quickTip.show('领取三档奖励后才可前往')
  return isFree
}
