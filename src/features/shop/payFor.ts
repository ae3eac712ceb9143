import { facade, gameData } from '../../core/roots'
import type { PayTemplateInfo } from '../../data/templates/PayTemplateList'

const PAID = 0
const OUTCOMES = ['成功', '失败', '取消']

let isPaying = false

/**
 * Leads to the platform's page, where real money is paid. None opens before the last one was left. `onPaid` is for what
 * must not be sold again until the server tells of it.
 */
export function payFor(product: PayTemplateInfo, onPaid?: () => unknown) {
  if (gameData.gameConfig.isNoSdkOrTestSdk) {
    facade.tipsManager.quickTip.show('当前版本不支持充值')
    return
  }
  if (isPaying) {
    facade.tipsManager.quickTip.show('请稍候')
    return
  }
  isPaying = true
  const payer = gameData.selfPlayerInfo?.userId
  console.log('#pay', product.id)
  facade.sdk.pay(product, outcome => {
    isPaying = false
    // What it brings comes from the server.
    console.log('########pay return！')
    console.log(`购买${product.unit}${OUTCOMES[outcome]}！！！！`)
    // Somebody else may play by now.
    if (outcome === PAID && gameData.selfPlayerInfo?.userId === payer) onPaid?.()
  })
}
