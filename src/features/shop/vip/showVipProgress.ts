import { gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import type { QVNode } from '../../../ui/widgets/QVNode'
import { QVProgressBar } from '../../../ui/widgets/QVProgressBar'

const BAR_WIDTH = 476

/** The layout names of the widgets that show the progress. */
interface VipProgressWidgets {
  /** The label for the next VIP level. */
  nextLevelLabel: string
  /** The label for the recharge score that the player still needs for the next VIP level. */
  missingScoreLabel: string
  /** The words and the icon around the two labels. At the highest VIP level all of them are hidden. */
  captions: readonly string[]
}

/** Shows how far the player is from his next VIP level, as a number and on a bar. */
export function showVipProgress(panel: QVNode, widgets: VipProgressWidgets) {
  const { nextLevelLabel, missingScoreLabel, captions } = widgets
  const { vipTemplateList } = gameData.allTemplates
  const { vipLevel, moneyInfo } = gameData.selfPlayerInfo!
  const nextLevel = vipTemplateList.getVipTemplateByLevel(vipLevel + 1)
  const isHighest = nextLevel === undefined
  panel.setTexts({ labMaxLevel: getText('VipPanel.text1') })
  panel.reveal(isHighest, 'labMaxLevel')
  panel.reveal(!isHighest, nextLevelLabel, missingScoreLabel, ...captions)
  if (isHighest) {
    showBar(panel, 100)
    return
  }
  const score = moneyInfo.getScore()
  const levelStart = getRequiredScore(vipLevel)
  const levelEnd = nextLevel.maxExp
  panel.setTexts({ [nextLevelLabel]: vipLevel + 1, [missingScoreLabel]: levelEnd - score })
  showBar(panel, ((score - levelStart) / (levelEnd - levelStart)) * 100)
}

/** The recharge score with which a player reaches a VIP level. */
function getRequiredScore(level: number) {
  if (level === 0) return 0
  return gameData.allTemplates.vipTemplateList.getVipTemplateByLevel(level)?.maxExp ?? 0
}

/** The bar has a cap at each end. Both are hidden while it is empty. */
function showBar(panel: QVNode, exactPercent: number) {
  const percent = Math.min(100, Math.max(0, Math.floor(exactPercent)))
  panel.find('rechargeBar', QVProgressBar).setPercent(percent)
  panel.reveal(percent > 0, 'barLeft', 'barRight')
  panel.find('barRight').x = panel.find('barLeft').x + (BAR_WIDTH * percent) / 100
}
