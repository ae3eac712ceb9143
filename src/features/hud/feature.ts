import type { Feature } from '../Feature'
import { HeadViewController } from './heads/HeadViewController'
import { LianZhanView } from './heads/LianZhanView'
import { MainMenu } from './menu/MainMenu'
import { PlayerInfoTester } from './PlayerInfoTester'
import { RelivePanel } from './RelivePanel'
import { GmPanel } from './settings/GmPanel'
import { SettingPanel } from './settings/SettingPanel'
import { WorldMapPanel } from './WorldMapPanel'
import { XianWeiUpLevelPanel } from './XianWeiUpLevelPanel'

const panels = {
  GmPanel,
  HeadViewController,
  LianZhanView,
  MainMenu,
  PlayerInfoTester,
  RelivePanel,
  SettingPanel,
  WorldMapPanel,
  XianWeiUpLevelPanel,
}
type Panels = typeof panels

declare module '../Feature' {
  interface PanelClasses extends Panels {}
}

export const feature: Feature = {
  panels,
}
