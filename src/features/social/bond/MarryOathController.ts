import { PanelTabType } from '../../../data/PanelTabType'
import { TabController, type TabMaker } from '../../../ui/layers/TabController'
import type { OathProposal } from '../bondMessages'
import { MarryRingAdvancePanel, OathXinWuAdvancePanel } from './BondAdvancePanel'
import { MarryAcceptPanel, type Proposal } from './MarryAcceptPanel'
import { MarryApplyPanel } from './MarryApplyPanel'
import { MarryFriendListPanel } from './MarryFriendListPanel'
import { MarryPanel } from './MarryPanel'
import { OathAcceptPanel } from './OathAcceptPanel'
import { OathApplyPanel } from './OathApplyPanel'
import { OathPanel } from './OathPanel'

const { sheJiao_xianYuan, sheJiao_jieYi, sheJiao_marryAccept, sheJiao_oathAccept } = PanelTabType

/** Opens the pages of marriage and oath, and the panels above them. */
export class MarryOathController extends TabController {
  protected override readonly tabs: Readonly<Record<number, TabMaker>> = {
    [sheJiao_xianYuan]: () => new MarryPanel(this),
    [sheJiao_jieYi]: () => new OathPanel(this),
  }

  /**
   * Two of the tabs are no pages, but panels in which the player answers another player's request. While such a panel
   * is open, further requests of its kind are ignored.
   */
  override openTab(tab: number, data?: unknown) {
    if (tab === sheJiao_marryAccept) this.slots.show(MarryAcceptPanel, data as Proposal)
    else if (tab === sheJiao_oathAccept) this.slots.show(OathAcceptPanel, data as OathProposal)
    else super.openTab(tab, data)
  }

  showMarryApplyPanel() {
    this.slots.show(MarryApplyPanel, this)
  }

  showOathApplyPanel() {
    this.slots.show(OathApplyPanel, this)
  }

  /** `kind` is one of `PickerKind`. `pos` is returned with the choice, see `marry_chooseFriend`. */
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
