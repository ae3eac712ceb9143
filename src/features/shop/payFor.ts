import { facade, gameData } from '../../core/roots'
import type { PayTemplateInfo } from '../../data/templates/PayTemplateList'

const PAID = 0
const OUTCOMES = ['成功', '失败', '取消']

let isPaying = false

/**
 * Opens the platform's payment page for real money, one at a time. After a payment `onPaid` is called, which can
 * stop a second purchase before the server confirms the first.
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
    // The server sends what was bought.
    console.log('########pay return！')
    console.log(`购买${product.unit}${OUTCOMES[outcome]}！！！！`)
    // Another role may be playing by now.
    if (outcome === PAID && gameData.selfPlayerInfo?.userId === payer) onPaid?.()
  })
}
