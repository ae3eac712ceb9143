import { PanelTabType } from '../../../data/PanelTabType'
import { TabController } from '../../../ui/layers/TabController'
import { FriendPanel } from './FriendPanel'

/** Fills the tab of the friends in the social window. */
export class FriendController extends TabController {
  protected override readonly tabs = { [PanelTabType.sheJiao_friend]: () => new FriendPanel() }
}
