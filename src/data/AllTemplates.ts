import { AdvanceTemplateList } from './templates/AdvanceTemplateList'
import { AwardTemplateList } from './templates/AwardTemplateList'
import { BaoShiEquipTemplateList } from './templates/BaoShiEquipTemplateList'
import { BaoShiTemplateList } from './templates/BaoShiTemplateList'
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
import { HunPoTemplateList } from './templates/HunPoTemplateList'
import { ItemTemplateList } from './templates/ItemTemplateList'
import { LieMoTemplateList } from './templates/LieMoTemplateList'
import { LilianTemplateList } from './templates/LilianTemplateList'
import { LuckyTreasureTemplateList } from './templates/LuckyTreasureTemplateList'
import { MapTemplateList } from './templates/MapTemplateList'
import { MarryOathTemplateList } from './templates/MarryOathTemplateList'
import { MonsterTemplateList } from './templates/MonsterTemplateList'
import { NewlyGuideTemplateList } from './templates/NewlyGuideTemplateList'
import { NpcTemplateList } from './templates/NpcTemplateList'
import { OpenActivityTemplateList } from './templates/OpenActivityTemplateList'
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
import { TimingActivityTemplateList } from './templates/TimingActivityTemplateList'
import { TitleTemplateList } from './templates/TitleTemplateList'
import { TuJianTemplateList } from './templates/TuJianTemplateList'
import { VipTemplateList } from './templates/VipTemplateList'
import { WeekSignTemplateList } from './templates/WeekSignTemplateList'
import { WuhunTemplateList } from './templates/WuhunTemplateList'
import { XianWeiTemplateList } from './templates/XianWeiTemplateList'

/** The template tables: the game's static data. They are empty until the template file is read. */
export class AllTemplates {
  readonly mapTemplateList = new MapTemplateList()
  readonly npcTemplateList = new NpcTemplateList()
  readonly monsterTemplateList = new MonsterTemplateList()
  readonly titleTemplateList = new TitleTemplateList()
  readonly itemTemplateList = new ItemTemplateList()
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
  readonly advanceTemplateList = new AdvanceTemplateList()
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
  readonly baoShiTemplateList = new BaoShiTemplateList()
  readonly baoShiEquipTemplateList = new BaoShiEquipTemplateList()
  readonly rankAwardTemplateList = new RankAwardTemplateList()
  readonly awardTemplateList = new AwardTemplateList()
  readonly expTemplateList = new ExpTemplateList()
  readonly weekSignTemplateList = new WeekSignTemplateList()
  readonly resRecoverTemplateList = new ResRecoverTemplateList()
  readonly douShenTemplateList = new DouShenTemplateList()
  readonly openActivityTemplateList = new OpenActivityTemplateList()
  readonly feiXianTemplateList = new FeiXianTemplateList()
  readonly figureTemplateList = new FigureTemplateList()
  readonly tuJianTemplateList = new TuJianTemplateList()
  readonly xianWeiTemplateList = new XianWeiTemplateList()
  readonly newlyGuideTemplateList = new NewlyGuideTemplateList()
  readonly hunPoTemplateList = new HunPoTemplateList()
  readonly luckyTreasureTemplateList = new LuckyTreasureTemplateList()
  readonly homeTemplateList = new HomeTemplateList()
  readonly marryOathTemplateList = new MarryOathTemplateList()
  readonly seedTemplateList = new SeedTemplateList()
  readonly dailyFirstRechargeTemplateList = new DailyFirstRechargeTemplateList()
  readonly homePetTemplateList = new HomePetTemplateList()
  readonly familyTreasuresBaseTemplateList = new FamilyTreasuresBaseTemplateList()
  readonly familyTreasuresBoxTemplateList = new FamilyTreasuresBoxTemplateList()
  readonly homeJinjieTemplateList = new HomeJinjieTemplateList()
  readonly exchangeTemplateList = new ExchangeTemplateList()
  readonly lieMoTemplateList = new LieMoTemplateList()
}
