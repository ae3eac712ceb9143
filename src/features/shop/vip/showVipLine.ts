import { gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import type { QVNode } from '../../../ui/widgets/QVNode'
import { QVProgressBar } from '../../../ui/widgets/QVProgressBar'

const BAR_WIDTH = 476

interface VipLine {
  /** Names of the labels for the next level, and for what is missing until then. */
  next: string
  missing: string
  /** Names of the other widgets in this line, which are hidden at the highest level. */
  captions: readonly string[]
}

/** Shows how far the player is from his next VIP level, on a bar with two end caps. */
export function showVipLine(panel: QVNode, { next, missing, captions }: VipLine) {
  const { vipTemplateList } = gameData.allTemplates
  const { vipLevel, moneyInfo } = gameData.selfPlayerInfo!
  const row = vipLevel < vipTemplateList.maxLevel && vipTemplateList.getVipTemplateByLevel(vipLevel + 1)
  panel.setTexts({ labMaxLevel: getText('VipPanel.text1') })
  panel.reveal(!row, 'labMaxLevel')
  panel.reveal(!!row, next, missing, ...captions)
  if (!row) return showBar(panel, 100)
  const total = moneyInfo.getScore()
  const from = vipLevel > 0 ? (vipTemplateList.getVipTemplateByLevel(vipLevel)?.maxExp ?? 0) : 0
  panel.setTexts({ [next]: vipLevel + 1, [missing]: row.maxExp - total })
  showBar(panel, ((total - from) / (row.maxExp - from)) * 100)
}

function showBar(panel: QVNode, share: number) {
  const percent = Math.min(100, Math.max(0, Math.floor(share)))
  const bar = panel.find('rechargeBar', QVProgressBar)
  bar.setPercent(percent)
  panel.reveal(percent > 0, 'barLeft', 'barRight')
  panel.find('barRight').x = panel.find('barLeft').x + (BAR_WIDTH * percent) / 100
}
