import { beforeEach, expect, test } from 'vitest'
import { bytes } from '../../../tests/support/bytes'
import { makeRoots } from '../../../tests/support/roots'
import { ByteArray } from '../../net/ByteArray'
import { packed, type RecordClass, type WireRecord } from '../../net/wire'
import { PropertyValue } from '../PropertyValue'
import { AdvanceTypeTemplate } from './AdvanceTemplateList'
import { AwardTemplateInfo } from './AwardTemplateList'
import { BaoShiEquipTemplateInfo } from './BaoShiEquipTemplateList'
import { BaoShiTemplateInfo } from './BaoShiTemplateList'
import { BossTemplateInfo } from './BossTemplateList'
import { BuffStateTemplateInfo } from './BuffStateTemplateList'
import { ClubTreeAwardTemplateInfo } from './ClubTreeAwardTemplateList'
import { CollectTemplateInfo } from './CollectTemplateList'
import { CopyTemplateInfo } from './CopyTemplateList'
import { DailyActivityTemplateInfo } from './DailyActivityTemplateList'
import { DailyFirstRechargeTemplateInfo } from './DailyFirstRechargeTemplateList'
import { DouShenTemplateInfo } from './DouShenTemplateList'
import { EffectTemplateInfo } from './EffectTemplateList'
import { EquipTemplateInfo } from './EquipTemplateInfo'
import { ExchangeTemplateTypeInfo } from './ExchangeTemplateList'
import { ExpTemplateInfo } from './ExpTemplateList'
import { FamilyTreasuresBaseTemplateInfo } from './FamilyTreasuresBaseTemplateList'
import { FamilyTreasuresBoxTemplateInfo } from './FamilyTreasuresBoxTemplateList'
import { FashionTemplateInfo } from './FashionTemplateList'
import { FeiXianTemplateInfo } from './FeiXianTemplateList'
import { FigureTemplateInfo } from './FigureTemplateList'
import { GateTemplateInfo } from './GateTemplateList'
import { HomeJinjieTemplateInfo } from './HomeJinjieTemplateList'
import { HomePetTemplateInfo } from './HomePetTemplateList'
import { HomeTemplateInfo } from './HomeTemplateList'
import { HunPoTemplateInfo } from './HunPoTemplateList'
import { ItemTemplateInfo } from './ItemTemplateInfo'
import { LieMoTemplateInfo } from './LieMoTemplateList'
import { LilianTemplateInfo } from './LilianTemplateList'
import { LuckyTreasureTemplateInfo } from './LuckyTreasureTemplateList'
import { MapTemplateInfo } from './MapTemplateList'
import { MarryOathTemplateInfo } from './MarryOathTemplateList'
import { MonsterTemplateInfo } from './MonsterTemplateList'
import { NewlyGuideTemplateInfo } from './NewlyGuideTemplateList'
import { NpcTemplateInfo } from './NpcTemplateList'
import { OpenActivityTemplateInfo } from './OpenActivityTemplateList'
import { PayTemplateInfo } from './PayTemplateList'
import { RankAwardTemplateInfo } from './RankAwardTemplateList'
import { ResRecoverTemplateInfo } from './ResRecoverTemplateList'
import { RongluTemplateInfo } from './RongluTemplateList'
import { SeedTemplateInfo } from './SeedTemplateList'
import { SkillTemplateInfo } from './SkillTemplateList'
import { StrengthCostTemplateInfo } from './StrengthCostTemplateList'
import { StrengthPropertyTemplateInfo } from './StrengthPropertyTemplateList'
import { TaskTemplateInfo } from './TaskTemplateList'
import { TimingActivityTemplateInfo } from './TimingActivityTemplateList'
import { TitleTemplateInfo } from './TitleTemplateList'
import { TuJianTemplateInfo } from './TuJianTemplateList'
import { VipTemplateInfo } from './VipTemplateList'
import { WeekSignTemplateInfo } from './WeekSignTemplateList'
import { XianWeiTemplateInfo } from './XianWeiTemplateList'

beforeEach(() => {
  makeRoots()
})

interface Layout {
  type: RecordClass<WireRecord>
  literal: string
  values: object
}

/**
 * The expected bytes of each row. The content build uses the same declarations as the client, so only these reveal a
 * wrong field order.
 */
const layouts: Layout[] = [
  {
    type: DailyActivityTemplateInfo,
    literal: `c8 01 "打怪" 00000005 ffff 0a 00000001 03 0068 00 "走" 00000001 00000002 00000003 00000004`,
    values: {
      templateId: 200,
      type: 1,
      name: '打怪',
      count: 5,
      level: 65535,
      activity: 10,
      triggers: [{ type: 3, action: 104, group: 0, descript: '走', params: [1, 2, 3, 4] }],
    },
  },
  {
    type: CollectTemplateInfo,
    literal: `00000007 "灵草" 0000 003c 0001 fffe 0096 000003e8 00007530 "12" 000003e9 "40,80" 01 02 0001 0063 "采集"`,
    values: {
      id: 7,
      name: '灵草',
      width: 80,
      height: 60,
      offsetX: 1,
      offsetY: -2,
      scale: 1.5,
      collectTime: 1000,
      resetTime: 30000,
      picPath: '12',
      mapId: 1001,
      pos: { x: 40, y: 80 },
      canAFK: true,
      quality: 2,
      minLevel: 1,
      maxLevel: 99,
      barDescript: '采集',
    },
  },
  {
    type: CopyTemplateInfo,
    literal: `00002713 "妖塔" 0003 "copy" 00000001 00000000 02 00000001
      00000005 01 "一层" 00000bb9 02 0014 "1,2|3|4,5" "1,1" "1,1|2,2#3,3" 00000000 000003e8 0000012c`,
    values: {
      id: 10003,
      name: '妖塔',
      dayTimes: 3,
      descriptId: 'copy',
      clubFight: 4294967296,
      resetNum: 2,
      missions: [
        {
          id: 5,
          needXianwei: 1,
          name: '一层',
          bossId: 3001,
          diff: 2,
          needLevel: 20,
          needItems: [
            [1, 2],
            [4, 5],
          ],
          firstAwards: [[1, 1]],
          awards: [
            [
              [1, 1],
              [2, 2],
            ],
            [[3, 3]],
          ],
          recommendCombat: 1000,
          copyTime: 300,
        },
      ],
    },
  },
  {
    type: EffectTemplateInfo,
    literal: `00000001 "0,1,2" 0001 0002 0003 0004 00000005 00000006 000003e8 07 00000008
      0004 0001 0002 0003 0004 0005 0006 05dc 0009`,
    values: {
      id: 1,
      frames: ['0', '1', '2'],
      frameCount: 3,
      xoffset: 1,
      yoffset: 2,
      pWidth: 3,
      pHeight: 4,
      picPath: 5,
      defaultPath: 6,
      time: 1000,
      type: 4,
      param6: 6,
      scale: 1.5,
      hitPosY: 9,
    },
  },
  {
    type: EquipTemplateInfo,
    literal: `00000001 00000385 "铁剑" 00000065 000003e9 "sword" 02 000a 01 00000064 01
      00000001 00000002 00000003 00000004 00000005 00000006 00000007 00000008 00000000 00 00000000
      "1,50|9,3" ""`,
    values: {
      categoryId: 1,
      templateId: 901,
      name: '铁剑',
      _picPath: 101,
      iconPath: 1001,
      descriptionKey: 'sword',
      quality: 2,
      needLevel: 10,
      needCareer: 1,
      sellPrice: 100,
      sellType: 1,
      propertys: [1, 2, 3, 4, 5, 6, 7, 8],
      triggers: [],
      canBatchUse: false,
      vaildDate: 0,
      basePropertyList: [new PropertyValue(1, 50), new PropertyValue(9, 3)],
      defaultFigure: 0,
    },
  },
  {
    type: EquipTemplateInfo,
    literal: `00000002 00000386 "" 00000066 00000000 "" 00 0000 00 00000000 00
      00000000 00000000 00000000 00000000 00000000 00000000 00000000 00000000 00000000 01 00000005 "" "x" "901"`,
    values: { _picPath: 102, canBatchUse: true, vaildDate: 5, basePropertyList: [], defaultFigure: 901 },
  },
  {
    type: ExchangeTemplateTypeInfo,
    literal: `01 02 000003e8 000007d0 03 00 00000004 00000005 0001 00000009 "1,0,2" 00000003 "4,0,5" ""`,
    values: {
      showType: 1,
      startTime: 1000,
      endTime: 2000,
      limitDateType: 0,
      dayCount: 5,
      exchangeInfoList: [{ id: 9, materialIds: [[1, 0, 2]], productIds: [[4, 0, 5]], specialIds: [] }],
    },
  },
  {
    type: FashionTemplateInfo,
    literal: `000007d3 0014 "青衫" "a" 00000064 01 00000000
      0002 0000000a 0001 "1,5" "" 00000014 0005 "1,9|8,50" "7,1"`,
    values: {
      templateId: 2003,
      type: 20,
      iconPath: 'a',
      figureId: 100,
      carrer: 1,
      maxStars: 5,
      stars: new Map([
        [1, expect.objectContaining({ fightValue: 10, attrStr: [new PropertyValue(1, 5)] })],
        [5, expect.objectContaining({ fightValue: 20, needItems: [[7, 1]] })],
      ]),
    },
  },
  {
    type: FigureTemplateInfo,
    literal: `00000002 5a "wolf" 0001 fffe 0c 0003 0004 0005 00000006 01 fff6 0f`,
    values: {
      id: 2,
      type: 90,
      _path: 'wolf',
      _offsetX: 1,
      _offsetY: -2,
      _scale: 1.2,
      _pwidth: 3,
      _pheight: 4,
      _hitPos: 5,
      defaultFigure: 6,
      frameType: 1,
      windowOffsetY: -10,
      windowScale: 1.5,
    },
  },
  {
    type: GateTemplateInfo,
    literal: `00000001 000003e9 000003ea 0078 00c8 01`,
    values: { id: 1, mapId: 1001, nextMapId: 1002, pos: { x: 120, y: 200 }, isHide: true },
  },
  {
    type: PayTemplateInfo,
    literal: `00000001 03 01 "元宝" 0000003c 00000006 00000000 00000006 00 "1" "p6" "" 0007`,
    values: {
      id: 1,
      plat: 3,
      payType: 1,
      unit: '元宝',
      count: 60,
      first_yuanbao: 6,
      price: 6,
      pic: '1',
      produceId: 'p6',
      agentId: 7,
    },
  },
  {
    type: PayTemplateInfo,
    literal: `00000002 00 0a "礼包" 00000000 00000000 00000000 0000001e 02 "2" "" "超值"
      "5,1" "6,2" 00000003 00000044 0001 0008 0007`,
    values: {
      payType: 10,
      sort: 2,
      descript: '超值',
      award: [[5, 1]],
      showAwardList: [[6, 2]],
      limitCount: 3,
      oldPrice: 68,
      beginDay: 1,
      endDay: 8,
      weekDay: 7,
      agentId: 0,
    },
  },
  {
    type: SeedTemplateInfo,
    literal: `01 0000012c 00000258 0000003c "白菜" 0002
      00000066 00000005 02 "0,1|60,2" 00000258 0001 0064 "白菜,5"
      00000065 00000000 01 "0,1|60,2" 0000012c 0001 0032 "白菜,2|铜币"`,
    values: {
      type: 1,
      accPrice: 300,
      waterTime: 600,
      waterRedueTime: 60,
      name: '白菜',
      qualityList: new Map([
        [
          1,
          expect.objectContaining({
            id: 101,
            ripeTime: 300,
            scale: 0.5,
            awardList: [['白菜', '2'], ['铜币']],
          }),
        ],
        [2, expect.objectContaining({ id: 102, price: 5, ripeTime: 600, scale: 1 })],
      ]),
    },
  },
  {
    type: SkillTemplateInfo,
    literal: `00001010 "4112" "剑气" 00 01 02 00001388 01 00000007 01 00000008 00 01 012c 02 01 03 0009
      01 00 01 00 80 02 03 04 ff 0002 0005 "10,20" 000a "30,40"`,
    values: {
      templateId: 4112,
      iconPath: '4112',
      name: '剑气',
      skillType: 1,
      activeType: 2,
      cd: 5000,
      commonCD: true,
      attackEffect: 7,
      behitEffect: 8,
      showSkillName: true,
      distance: 300,
      place: 2,
      needCareer: 1,
      affectCount: 3,
      sound: 9,
      isShake: true,
      isAFKUse: true,
      playAction: false,
      hitEffectDelay: 128,
      hitBackDelay: 255,
      needLevel: [5, 10],
      descriptText: ['10,20', '30,40'],
    },
  },
  {
    type: TaskTemplateInfo,
    literal: `00000065 00000001 01 "初入仙门" 00000001 "1,5" 00000001 "a" 00000002 "b" 0000000a 7fffffff
      0003 0064 0005 ff 01 "99,100" 00000000 00000000 00000000 00000000 "100001,5||100002,1,3"`,
    values: {
      id: 101,
      groupId: 1,
      type: 1,
      termList: [[1, 5]],
      acceptNpc: 1,
      finishNpc: 2,
      finishContentId: 'b',
      beginDate: 10,
      xianwei: 3,
      maxLv: 100,
      minLv: 5,
      needCareer: -1,
      isAuto: true,
      preTaskIds: [99, 100],
      awardList: [
        { templateId: 100001, count: 5, qhLevel: 0, quality: 0, needCareer: 0 },
        { templateId: 100002, count: 1, qhLevel: 3, quality: 0, needCareer: 0 },
      ],
    },
  },
  {
    type: TitleTemplateInfo,
    literal: `00000001 "散仙" 08 00000e10 00000064 "1,10" "初成" "t1" 02 03 "1,2" 00000005`,
    values: { type: 8, time: 3600, fight: 100, picPath: 't1', agentIdList: ['1', '2'], itemTempId: 5 },
  },
  {
    type: VipTemplateInfo,
    literal: `81 "1,5|2,0|3,3" "1,10" 00000000 000003e8 "7,1"`,
    values: { level: 129, propAdd: [new PropertyValue(1, 10)], maxExp: 1000, awardList: [[7, 1]] },
  },
  {
    type: ItemTemplateInfo,
    literal: `000003e9 0002495a "木匣" 00000000 00000641 "" 03 0014 02 00000064 03
      00000001 ffffffff 00000003 00000004 00000005 00000006 00000007 00000008
      00000001 02 00d2 00 "" 00000001 00000000 00000000 00000000 01 0000000a`,
    values: {
      categoryId: 1001,
      templateId: 149850,
      iconPath: 1601,
      quality: 3,
      needLevel: 20,
      needCareer: 2,
      sellPrice: 100,
      sellType: 3,
      propertys: [1, -1, 3, 4, 5, 6, 7, 8],
      triggers: [{ type: 2, action: 210, params: [1, 0, 0, 0] }],
      canBatchUse: true,
      vaildDate: 10,
    },
  },
  {
    type: MapTemplateInfo,
    literal: `000003ea "1002" "1002d" "翠竹谷" 03ea "1,5|2,80|9,9" 01 "1,2|3,4" 00000000
      "1,10,20,30,40|2,1,1,1,1|1,5,6,7"`,
    values: {
      mapId: 1002,
      mapPath: '1002',
      mapDataPath: '1002d',
      music: 1002,
      minLevel: 5,
      maxLevel: 80,
      isOpen: true,
      afkPath: [
        { x: 1, y: 2 },
        { x: 3, y: 4 },
      ],
      safeAreas: [{ x: 10, y: 20, width: 30, height: 40 }],
    },
  },
  {
    type: MonsterTemplateInfo,
    literal: `00000837 "牛魔王" 0000000100000002 07d1 000f "5,6" 00000001 00000002 00000003 00000004
      0000006e 01 02 00000960`,
    values: {
      id: 2103,
      totalHp: 4294967298,
      sceneId: 2001,
      level: 15,
      rndPoints: { x: 5, y: 6 },
      figureId: 1,
      headPath: 2,
      bornEffect: 3,
      deadEffect: 4,
      operateType: 110,
      isBoss: true,
      face: 2,
      fightValue: 2400,
    },
  },
  {
    type: NpcTemplateInfo,
    literal: `000186a5 "云游子" "指引" "npc1" 03e9 000a 0014 00000001 00000000 "7,8" 00000001 00000002 "pic"
      02 "一|二" 0009`,
    values: {
      templateId: 100005,
      dialogKey: 'npc1',
      mapId: 1001,
      sceneX: 10,
      sceneY: 20,
      characterType: 1,
      rndPoints: { x: 7, y: 8 },
      figureId: 1,
      defaultFigure: 2,
      imagePath: 'pic',
      face: 2,
      chatList: ['一', '二'],
      sound: 9,
    },
  },
  {
    type: AdvanceTypeTemplate,
    literal: `03 00000050 0001
      00000001 ffffffff 00000002 0000000a 00000003 "白鹿" ff 0002
      0006 "1,20" "160102,2" 0007 "1,40" "160102,4|160402,1"`,
    values: {
      type: 3,
      discount: 0.8,
      maxStages: 2,
      stages: [
        {
          stage: 2,
          qianNengMax: 4294967295,
          wuxingId: 2,
          wuxingMax: 10,
          figureId: 3,
          quality: 255,
          stars: [
            { starIndex: 6, baseAttrs: [new PropertyValue(1, 20)], needItems: [[160102, 2]] },
            {
              starIndex: 7,
              needItems: [
                [160102, 4],
                [160402, 1],
              ],
            },
          ],
        },
      ],
    },
  },
  {
    type: HunPoTemplateInfo,
    literal: `00000028 0f "100|10|1,40|7|2,60" 0005 "130105,2"`,
    values: {
      level: 40,
      type: 15,
      baseFight: 100,
      perFight: 10,
      attList: [new PropertyValue(1, 40), new PropertyValue(2, 60)],
      needStarCount: 5,
      needItem: [130105, 2],
    },
  },
  {
    type: BaoShiTemplateInfo,
    literal: `00000065 00000001 ffff 0000000100000000 "1,30" "170101,170102" "1401"`,
    values: { id: 101, type: 1, level: 65535, needExp: 4294967296, itemList: [170101, 170102], icon: '1401' },
  },
  {
    type: OpenActivityTemplateInfo,
    literal: `000003e9 "争霸" 0000000a "1,1|2,3" "1,5|2,6;3,7" 0001 ffff 00000064 7fffffff 07 "1,2" "x"`,
    values: {
      id: 1001,
      showType: 10,
      conditionList: [
        [1, 1],
        [2, 3],
      ],
      awardList: [
        [1, 5],
        [2, 6],
      ],
      awardGroups: [
        [
          [1, 5],
          [2, 6],
        ],
        [[3, 7]],
      ],
      openServerBegin: 1,
      openServerEnd: 65535,
      beginDate: 100,
      endDate: 2147483647,
      weeks: 7,
      agentIdList: '1,2',
      property1: 'x',
    },
  },
]

/** More rows, in a shorter notation. */
const shortLayouts: [type: Layout['type'], literal: string, values: object][] = [
  [AwardTemplateInfo, `00000001 0016 "3" "7,1"`, { id: 1, type: 22, condition: '3', awardList: [[7, 1]] }],
  [BaoShiEquipTemplateInfo, `ffff "1,20"`, { categoryId: 65535, baoshiList: [[1, 20]] }],
  [
    BossTemplateInfo,
    `00000bb9 02 "掉落" "7,1" "1,2"`,
    { monsterId: 3001, bossType: 2, description: '掉落', items: [[7, 1]], flagShow: [1, 2] },
  ],
  [
    BuffStateTemplateInfo,
    `00000001 00000003 "19" 00000096 00000005`,
    { id: 1, type: 3, states: [1, 9], effect: 150, priority: 5 },
  ],
  [ClubTreeAwardTemplateInfo, `00000004 ffffffff "7,1"`, { id: 4, value: 4294967295, items: [[7, 1]] }],
  [
    DailyFirstRechargeTemplateInfo,
    `0001 003c 0002 07 03 "7,1"`,
    { id: 1, condition: 60, times: 2, weekDay: 7, isShowFlag: 3, awardList: [[7, 1]] },
  ],
  [
    DouShenTemplateInfo,
    `0004 000a 01 00000064 0000000100000000 0032`,
    { min: 4, max: 10, type: 1, fight: 100, hp: 4294967296, level: 50 },
  ],
  [
    ExpTemplateInfo,
    `00000002 0000000100000000 0000000200000000`,
    { level: 2, exp: 4294967296, totalExp: 8589934592 },
  ],
  [
    FamilyTreasuresBaseTemplateInfo,
    `0001 02 00000003 0004 00000005`,
    { id: 1, wabao_times: 2, wabao_cd: 3, help_times: 4, fresh_cd: 5 },
  ],
  [
    FamilyTreasuresBoxTemplateInfo,
    `0001 02 "宝箱" 00000003 00000e10 "7,1" 0004 0005 00000006`,
    {
      id: 1,
      stage: 2,
      name: '宝箱',
      icon: 3,
      need_time: 3600,
      common_award: [[7, 1]],
      cost_per_10: 4,
      wabao_cost: 5,
      help_cd: 6,
    },
  ],
  [
    FeiXianTemplateInfo,
    `00000001 0002 00000003 00000004 "升级" "7,1" "p" "8,2" 00000005 00000000 06`,
    {
      id: 1,
      type: 2,
      days: 3,
      condition: 4,
      content: '升级',
      awardList: [[7, 1]],
      picPath: 'p',
      typeAwardList: [[8, 2]],
      needNums: 5,
      deploy: [],
      weeks: 6,
    },
  ],
  [HomeTemplateInfo, `0001 00000064 02 03`, { level: 1, maxExp: 100, landAmount: 2, landQuality: 3 }],
  [
    HomeJinjieTemplateInfo,
    `0001 "沃土" "7,1" 0002 0078`,
    { quality: 1, name: '沃土', metarialList: [[7, 1]], needHomeLevel: 2, mulriple: 120 },
  ],
  [
    HomePetTemplateInfo,
    `0001 00000002 00000003 "9,10,20,50" "7,1" "8,2" "1,60" "2,30,5" "600,1"`,
    {
      level: 1,
      minExp: 2,
      maxExp: 3,
      effectId: 9,
      pos: { x: 10, y: 20 },
      scale: 0.5,
      freeAwardList: [[7, 1]],
      ybAwardList: [[8, 2]],
      freeHuntInfo: [1, 60],
      ybHuntInfo: [2, 30, 5],
      timePrice: [600, 1],
    },
  ],
  [LieMoTemplateInfo, `01 "7,1" "8,2"`, { id: 1, materialList: [[7, 1]], productList: [[8, 2]] }],
  [
    LilianTemplateInfo,
    `003c "1,5" 00000064`,
    { maxLevel: 60, addAtts: [new PropertyValue(1, 5)], needLilian: 100 },
  ],
  [
    LuckyTreasureTemplateInfo,
    `01 "7,1" 00000009 0002 0012 "8,2,10"`,
    { id: 1, showItemList: [[7, 1]], needItemId: 9, oneFee: 2, tenFee: 18, itemList: [[8, 2, 10]] },
  ],
  [
    MarryOathTemplateInfo,
    `01 0f "同心" "ring" 0208 "1,5"`,
    { id: 1, type: 15, name: '同心', iconPath: 'ring', fee: 520, attList: [new PropertyValue(1, 5)] },
  ],
  [
    NewlyGuideTemplateInfo,
    `00000001 0002 0003 0004 0005 06 00000007 00000008 "9,10"`,
    { id: 1, x: 2, y: 3, w: 4, h: 5, movieType: 6, callbackType: 7, nextId: 8, param: [9, 10] },
  ],
  [
    RankAwardTemplateInfo,
    `00000001 c8 00000002 00000003 00000004 00000005 "7,1" "100" "8,2"`,
    {
      id: 1,
      type: 200,
      stage: 2,
      minLevel: 3,
      maxLevel: 4,
      tittleId: 5,
      awardList: [[7, 1]],
      exCondition: [100],
      exAwardList: [[8, 2]],
    },
  ],
  [
    ResRecoverTemplateInfo,
    `02 000003e8 0032 00000005 0064 00000006 "7,1"`,
    {
      id: 2,
      exp: 1000,
      copperPrecent: 50,
      copperFee: 5,
      goldPrecent: 100,
      goldFee: 6,
      awardList: [[7, 1]],
    },
  ],
  [
    RongluTemplateInfo,
    `c8 0000000100000000 "1,5"`,
    { level: 200, exp: 4294967296, attList: [new PropertyValue(1, 5)] },
  ],
  [
    StrengthCostTemplateInfo,
    `c8 ffffffff "7,1"`,
    { strengthLevel: 200, needCopper: 4294967295, items: [[7, 1]] },
  ],
  [
    StrengthPropertyTemplateInfo,
    `c8 ffff "1,5"`,
    { strengthLevel: 200, categoryId: 65535, propertyAdd: [new PropertyValue(1, 5)] },
  ],
  [
    TimingActivityTemplateInfo,
    `00000001 ffff "论剑" 00000e10 00001c20 "每日" "1,7" "100004" 00000000 "sword"`,
    {
      templateId: 1,
      level: 65535,
      name: '论剑',
      startTime: 3600,
      endTime: 7200,
      dec: '每日',
      day: [1, 7],
      award: [100004],
      triggers: [],
      path: 'sword',
    },
  ],
  [
    TuJianTemplateInfo,
    `00002710 01 "云游" "icon" "2,7,8" "3,1,50" 00000000`,
    {
      id: 10000,
      type: 1,
      name: '云游',
      iconPath: 'icon',
      deploy: [],
      fashionIdList: [[2, 7, 8]],
      propertyList: [[3, 1, 50]],
    },
  ],
  [
    WeekSignTemplateInfo,
    `00000001 07 "7,1" 02 00000014`,
    { id: 1, day: 7, awardList: [[7, 1]], xianWei: 2, fee: 20 },
  ],
  [
    XianWeiTemplateInfo,
    `0002 "游仙" 0050 00002710 00000003`,
    { id: 2, name: '游仙', level: 80, fightValue: 10000, titleId: 3 },
  ],
]

test.each([...layouts, ...shortLayouts.map(([type, literal, values]) => ({ type, literal, values }))])(
  '$type.name reads its fields in their order',
  ({ type, literal, values }) => {
    const source = bytes(literal)
    const row = new type().readFrom(source)
    expect(row).toMatchObject(values)
    expect(source.getPosition(), 'everything is read').toBe(source.getLength())

    const again = new ByteArray()
    again.initFromBytes(packed(out => row.writeTo(out)))
    expect(new type().readFrom(again), 'what the content build writes is read the same').toEqual(row)
  },
)
