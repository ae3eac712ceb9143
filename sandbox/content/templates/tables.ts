import type { AllTemplates } from '../../../src/data/AllTemplates'
import type { WireRecord } from '../../../src/net/wire'
import { dailyActivityRows, lilianRows, timingActivityRows } from './activities'
import { copyRows } from './copies'
import { effectRows } from './effects'
import { awardRows, lieMoRows, luckyTreasureRows, newlyGuideRows, openActivityRows } from './events'
import { experienceRows } from './experience'
import { atlasRows, fashionRows } from './fashions'
import { figureRows } from './figures'
import { goalRows } from './goals'
import { advanceRows, baoShiEquipRows, baoShiRows, hunPoRows, marryOathRows } from './growth'
import { homePetRows, homeRows, seedRows, soilRows } from './home'
import { itemRows } from './items'
import { mapRows } from './maps'
import { monsterRows } from './monsters'
import { npcRows } from './npcs'
import { dailyFirstRechargeRows, payRows, vipRows } from './payments'
import {
  clubTreeRows,
  douShenRows,
  rankAwardRows,
  treasureBaseRows,
  treasureBoxRows,
  worldBossRows,
} from './rankings'
import { buffStateRows, collectRows, gateRows } from './scenery'
import { shopRows } from './shops'
import { skillRows } from './skills'
import { rongluRows, strengthCostRows, strengthPropertyRows, wuhunRows } from './strengthening'
import { taskRows } from './tasks'
import { titleRows, xianWeiRows } from './titles'
import { exchangeRows, resRecoverRows, weekSignRows } from './welfare'

/**
 * The rows of every table, in the order of the file. Items come first: shops look theirs up while they are read.
 */
export const tables: Record<keyof AllTemplates, readonly WireRecord[]> = {
  itemTemplateList: itemRows,
  mapTemplateList: mapRows,
  monsterTemplateList: monsterRows,
  npcTemplateList: npcRows,
  effectTemplateList: effectRows,
  figureTemplateList: figureRows,
  skillTemplateList: skillRows,
  expTemplateList: experienceRows,
  gateTemplateList: gateRows,
  collectTemplateList: collectRows,
  buffStateTemplateList: buffStateRows,
  advanceTemplateList: advanceRows,
  hunPoTemplateList: hunPoRows,
  marryOathTemplateList: marryOathRows,
  baoShiTemplateList: baoShiRows,
  baoShiEquipTemplateList: baoShiEquipRows,
  awardTemplateList: awardRows,
  openActivityTemplateList: openActivityRows,
  luckyTreasureTemplateList: luckyTreasureRows,
  lieMoTemplateList: lieMoRows,
  newlyGuideTemplateList: newlyGuideRows,
  copyTemplateList: copyRows,
  fashionTemplateList: fashionRows,
  tuJianTemplateList: atlasRows,
  titleTemplateList: titleRows,
  xianWeiTemplateList: xianWeiRows,
  dailyActivityTemplateList: dailyActivityRows,
  timingActivityTemplateList: timingActivityRows,
  lilianTemplateList: lilianRows,
  strengthCostTemplateList: strengthCostRows,
  strengthPropertyTemplateList: strengthPropertyRows,
  wuhunTemplateList: wuhunRows,
  rongluTemplateList: rongluRows,
  taskTemplateList: taskRows,
  shopTemplateList: shopRows,
  payTemplateList: payRows,
  dailyFirstRechargeTemplateList: dailyFirstRechargeRows,
  vipTemplateList: vipRows,
  weekSignTemplateList: weekSignRows,
  resRecoverTemplateList: resRecoverRows,
  exchangeTemplateList: exchangeRows,
  feiXianTemplateList: goalRows,
  rankAwardTemplateList: rankAwardRows,
  douShenTemplateList: douShenRows,
  bossTemplateList: worldBossRows,
  clubTreeAwardTemplateList: clubTreeRows,
  familyTreasuresBaseTemplateList: treasureBaseRows,
  familyTreasuresBoxTemplateList: treasureBoxRows,
  homeTemplateList: homeRows,
  homeJinjieTemplateList: soilRows,
  homePetTemplateList: homePetRows,
  seedTemplateList: seedRows,
}
