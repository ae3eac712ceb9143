import { BossTemplateList } from './templates/BossTemplateList'
import { BuffStateTemplateList } from './templates/BuffStateTemplateList'
import { ClubTreeAwardTemplateList } from './templates/ClubTreeAwardTemplateList'
import { CollectTemplateList } from './templates/CollectTemplateList'
import { CopyTemplateList } from './templates/CopyTemplateList'
import { DailyActivityTemplateList } from './templates/DailyActivityTemplateList'
import { DailyFirstRechargeTemplateList } from './templates/DailyFirstRechargeTemplateList'
import { DouShenTemplateList } from './templates/DouShenTemplateList'
import { EffectTemplateList } from './templates/EffectTemplateList'
import { ExchangeTemplateList } from './templates/ExchangeTemplateList'
import { ExpTemplateList } from './templates/ExpTemplateList'
import { FamilyTreasuresBaseTemplateList } from './templates/FamilyTreasuresBaseTemplateList'
import { FamilyTreasuresBoxTemplateList } from './templates/FamilyTreasuresBoxTemplateList'
import { FashionTemplateList } from './templates/FashionTemplateList'
import { FeiXianTemplateList } from './templates/FeiXianTemplateList'
import { FigureTemplateList } from './templates/FigureTemplateList'
import { GateTemplateList } from './templates/GateTemplateList'
import { HomeJinjieTemplateList } from './templates/HomeJinjieTemplateList'
import { HomePetTemplateList } from './templates/HomePetTemplateList'
import { HomeTemplateList } from './templates/HomeTemplateList'
import { LilianTemplateList } from './templates/LilianTemplateList'
import { PayTemplateList } from './templates/PayTemplateList'
import { RankAwardTemplateList } from './templates/RankAwardTemplateList'
import { ResRecoverTemplateList } from './templates/ResRecoverTemplateList'
import { RongluTemplateList } from './templates/RongluTemplateList'
import { SeedTemplateList } from './templates/SeedTemplateList'
import { ShopTemplateList } from './templates/ShopTemplateList'
import { SkillTemplateList } from './templates/SkillTemplateList'
import { StrengthCostTemplateList } from './templates/StrengthCostTemplateList'
import { StrengthPropertyTemplateList } from './templates/StrengthPropertyTemplateList'
import { TaskTemplateList } from './templates/TaskTemplateList'
import { TemplateList } from './templates/TemplateList'
import { TimingActivityTemplateList } from './templates/TimingActivityTemplateList'
import { TitleTemplateList } from './templates/TitleTemplateList'
import { TuJianTemplateList } from './templates/TuJianTemplateList'
import { VipTemplateList } from './templates/VipTemplateList'
import { WeekSignTemplateList } from './templates/WeekSignTemplateList'
import { WuhunTemplateList } from './templates/WuhunTemplateList'
import { XianWeiTemplateList } from './templates/XianWeiTemplateList'

/** The root of the static tables. They exist, empty, from the start; the template file fills them. */
export class AllTemplates {
  readonly mapTemplateList = new TemplateList()
  readonly npcTemplateList = new TemplateList()
  readonly monsterTemplateList = new TemplateList()
  readonly titleTemplateList = new TitleTemplateList()
  readonly itemTemplateList = new TemplateList()
  readonly buffStateTemplateList = new BuffStateTemplateList()
  readonly skillTemplateList = new SkillTemplateList()
  readonly gateTemplateList = new GateTemplateList()
  readonly copyTemplateList = new CopyTemplateList()
  readonly collectTemplateList = new CollectTemplateList()
  readonly shopTemplateList = new ShopTemplateList()
  readonly payTemplateList = new PayTemplateList()
  readonly effectTemplateList = new EffectTemplateList()
  readonly taskTemplateList = new TaskTemplateList()
  readonly fashionTemplateList = new FashionTemplateList()
  readonly advanceTemplateList = new TemplateList()
  readonly strengthCostTemplateList = new StrengthCostTemplateList()
  readonly strengthPropertyTemplateList = new StrengthPropertyTemplateList()
  readonly rongluTemplateList = new RongluTemplateList()
  readonly wuhunTemplateList = new WuhunTemplateList()
  readonly dailyActivityTemplateList = new DailyActivityTemplateList()
  readonly timingActivityTemplateList = new TimingActivityTemplateList()
  readonly vipTemplateList = new VipTemplateList()
  readonly bossTemplateList = new BossTemplateList()
  readonly lilianTemplateList = new LilianTemplateList()
  readonly clubTreeAwardTemplateList = new ClubTreeAwardTemplateList()
  readonly baoShiTemplateList = new TemplateList()
  readonly baoShiEquipTemplateList = new TemplateList()
  readonly rankAwardTemplateList = new RankAwardTemplateList()
  readonly awardTemplateList = new TemplateList()
  readonly expTemplateList = new ExpTemplateList()
  readonly weekSignTemplateList = new WeekSignTemplateList()
  readonly resRecoverTemplateList = new ResRecoverTemplateList()
  readonly douShenTemplateList = new DouShenTemplateList()
  readonly openActivityTemplateList = new TemplateList()
  readonly feiXianTemplateList = new FeiXianTemplateList()
  readonly figureTemplateList = new FigureTemplateList()
  readonly tuJianTemplateList = new TuJianTemplateList()
  readonly xianWeiTemplateList = new XianWeiTemplateList()
  readonly newlyGuideTemplateList = new TemplateList()
  readonly hunPoTemplateList = new TemplateList()
  readonly luckyTreasureTemplateList = new TemplateList()
  readonly homeTemplateList = new HomeTemplateList()
  readonly marryOathTemplateList = new TemplateList()
  readonly seedTemplateList = new SeedTemplateList()
  readonly dailyFirstRechargeTemplateList = new DailyFirstRechargeTemplateList()
  readonly homePetTemplateList = new HomePetTemplateList()
  readonly familyTreasuresBaseTemplateList = new FamilyTreasuresBaseTemplateList()
  readonly familyTreasuresBoxTemplateList = new FamilyTreasuresBoxTemplateList()
  readonly homeJinjieTemplateList = new HomeJinjieTemplateList()
  readonly exchangeTemplateList = new ExchangeTemplateList()
  readonly lieMoTemplateList = new TemplateList()
}
