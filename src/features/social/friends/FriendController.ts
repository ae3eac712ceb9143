import { PanelTabType } from '../../../data/PanelTabType'
import { TabController } from '../../../ui/layers/TabController'
import { FriendPanel } from './FriendPanel'

/** Creates the friends tab of the social window. */
export class FriendController extends TabController {
  protected override readonly tabs = { [PanelTabType.sheJiao_friend]: () => new FriendPanel() }
}
