import type { Feature } from '../Feature'
import { HeadViewController } from './heads/HeadViewController'
import { LianZhanView } from './heads/LianZhanView'
import { MainMenu } from './menu/MainMenu'
import { RelivePanel } from './RelivePanel'
import { WorldMapPanel } from './WorldMapPanel'

export const feature: Feature = {
  panels: { HeadViewController, LianZhanView, MainMenu, RelivePanel, WorldMapPanel },
}
