import { PanelTabType } from '../../../data/PanelTabType'
import { TabController, type TabMaker } from '../../../ui/layers/TabController'
import type { OathRequest } from '../bondMessages'
import { MarryRingAdvancePanel, OathXinWuAdvancePanel } from './BondAdvancePanel'
import { MarryAcceptPanel, type Proposal } from './MarryAcceptPanel'
import { MarryApplyPanel } from './MarryApplyPanel'
import { MarryFriendListPanel } from './MarryFriendListPanel'
import { MarryPanel } from './MarryPanel'
import { OathAcceptPanel } from './OathAcceptPanel'
import { OathApplyPanel } from './OathApplyPanel'
import { OathPanel } from './OathPanel'

const { sheJiao_xianYuan, sheJiao_jieYi, sheJiao_marryAccept, sheJiao_oathAccept } = PanelTabType

/** The pages of marriage and oath, and all that opens above them. */
export class MarryOathController extends TabController {
  protected override readonly tabs: Readonly<Record<number, TabMaker>> = {
    [sheJiao_xianYuan]: () => new MarryPanel(this),
    [sheJiao_jieYi]: () => new OathPanel(this),
  }

  /** Questions of others come by numbers of the same table. While one is open, the next one is not heard. */
  override openTab(tab: number, data?: unknown) {
    if (tab === sheJiao_marryAccept) this.slots.show(MarryAcceptPanel, data as Proposal)
    else if (tab === sheJiao_oathAccept) this.slots.show(OathAcceptPanel, data as OathRequest)
    else super.openTab(tab, data)
  }

  showMarryApplyPanel() {
    this.slots.show(MarryApplyPanel, this)
  }

  showOathApplyPanel() {
    this.slots.show(OathApplyPanel, this)
  }

  /** For which bond, and for which of its places. */
  showMarryFreindListPanel(kind: number, pos: number) {
    this.slots.show(MarryFriendListPanel, kind, pos)
  }

  showMarryRingAdvancePanel() {
    this.slots.show(MarryRingAdvancePanel)
  }

  showOathXinWuAdvancePanel() {
    this.slots.show(OathXinWuAdvancePanel)
  }
}
