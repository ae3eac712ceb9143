import type { Feature } from '../Feature'
import { OverCountDownView } from './end/OverCountDownView'
import { SettlementPanel } from './end/SettlementPanel'
import { CopyBaseFollowPanel } from './follow/CopyBaseFollowPanel'
import { CopyShouHuFollowPanel } from './follow/CopyShouHuFollowPanel'
import { CopyTongTianFollowPanel } from './follow/CopyTongTianFollowPanel'
import { CopyXiuXianFollowPanel } from './follow/CopyXiuXianFollowPanel'
import { CopyYaoTaFollowPanel } from './follow/CopyYaoTaFollowPanel'

export const feature: Feature = {
  panels: {
    OverCountDownView,
    SettlementPanel,

    CopyBaseFollowPanel,
    CopyWaiGuanFollowPanel: CopyBaseFollowPanel,
    PersonBossFollowPanel: CopyBaseFollowPanel,
    CopyShouHuFollowPanel,
    CopyTongTianFollowPanel,
    CopyXiuXianFollowPanel,
    CopyYaoTaFollowPanel,
  },
}
