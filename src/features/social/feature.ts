import { ModuleIds } from '../../data/ModuleIds'
import { TabModule } from '../../ui/layers/TabModule'
import { PlayerMenuTip } from '../../ui/tips/PlayerMenuTip'
import type { Feature } from '../Feature'
import { MarryOathController } from './bond/MarryOathController'
import { ChatPanel } from './chat/ChatPanel'
import { FriendController } from './friends/FriendController'
import { FriendResponsePanel } from './friends/FriendResponsePanel'
import { MailPanel } from './mail/MailPanel'
import { TeamPanel } from './team/TeamPanel'
import { YaoqingPanel } from './team/YaoqingPanel'

const panels = { ChatPanel, FriendResponsePanel, MailPanel, PlayerMenuTip, TeamPanel, YaoqingPanel }
type Panels = typeof panels

declare module '../Feature' {
  interface PanelClasses extends Panels {}
}

export const feature: Feature = {
  modules: {
    [ModuleIds.friend]: () => new TabModule(new FriendController()),
    [ModuleIds.marryOath]: () => new TabModule(new MarryOathController()),
  },
  panels,
}
