import { facade, gameData } from '../../core/roots'
import type { PayTemplateInfo } from '../../data/templates/PayTemplateList'

/** The outcome of a successful payment. */
const PAID_OUTCOME = 0
/** Logged after a payment, by its outcome: paid, failed or cancelled. */
const OUTCOME_TEXTS = ['成功', '失败', '取消']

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
  const payerId = gameData.selfPlayerInfo?.userId
  console.log('#pay', product.id)
  facade.sdk.pay(product, outcome => {
    isPaying = false
    // The diamonds and items arrive with messages from the server.
    console.log('########pay return！')
    console.log(`购买${product.unit}${OUTCOME_TEXTS[outcome]}！！！！`)
    // The player may have logged in with another role in the meantime.
    const isSameRole = gameData.selfPlayerInfo?.userId === payerId
    if (outcome === PAID_OUTCOME && isSameRole) onPaid?.()
  })
}
