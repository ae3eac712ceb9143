import { facade, gameData } from '../../core/roots'
import type { PayTemplateInfo } from '../../data/templates/PayTemplateList'

const PAID = 0
const OUTCOMES = ['成功', '失败', '取消']

let isPaying = false

/** Leads to the platform's page, where real money is paid. None opens before the last one was left. */
export function payFor(product: PayTemplateInfo, onReturn?: (isPaid: boolean) => unknown) {
  if (isPaying || gameData.gameConfig.isNoSdkOrTestSdk) return
  isPaying = true
  console.log('#pay', product.id)
  facade.sdk.pay(product, outcome => {
    isPaying = false
    // What it brings comes from the server.
    console.log('#pay return', OUTCOMES[outcome])
    onReturn?.(outcome === PAID)
  })
}
