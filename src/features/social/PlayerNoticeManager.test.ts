import { beforeEach, expect, test, vi } from 'vitest'
import { FakeServer } from '../../../tests/support/FakeServer'
import { fillTable } from '../../../tests/support/fillTable'
import { recordChat } from '../../../tests/support/recordChat'
import { facade, gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { PropertyValue } from '../../data/PropertyValue'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import { DailyFirstRechargeTemplateInfo } from '../../data/templates/DailyFirstRechargeTemplateList'
import { FamilyTreasuresBoxTemplateInfo } from '../../data/templates/FamilyTreasuresBoxTemplateList'
import { ItemTemplateInfo } from '../../data/templates/ItemTemplateInfo'
import { MarryOathTemplateInfo } from '../../data/templates/MarryOathTemplateList'
import { MonsterTemplateInfo } from '../../data/templates/MonsterTemplateList'
import { TitleTemplateInfo } from '../../data/templates/TitleTemplateList'
import { filled } from '../../net/wire'

const WORLD = 902
const CLUB_NOTICE = 903
const CLUB = 3
const SCENE = 'scene'

let server: FakeServer
let told: string[]

beforeEach(() => {
  server = FakeServer.connect()
  told = recordChat()
  vi.spyOn(facade.tipsManager.quickTip, 'showScene').mockImplementation(
    text => void told.push(`scene ${text}`),
  )
  const { allTemplates } = gameData
  const item = { templateId: 1, name: '仙丹', quality: 2 }
  fillTable(allTemplates.itemTemplateList, [filled(ItemTemplateInfo, item)])
  fillTable(allTemplates.monsterTemplateList, [filled(MonsterTemplateInfo, { id: 7, name: '饕餮' })])
  fillTable(allTemplates.titleTemplateList, [filled(TitleTemplateInfo, { id: 7, name: '寻宝客' })])
  fillTable(allTemplates.familyTreasuresBoxTemplateList, [
    filled(FamilyTreasuresBoxTemplateInfo, { id: 7, stage: 3, name: '紫檀箱' }),
  ])
  fillTable(
    allTemplates.dailyFirstRechargeTemplateList,
    [10, 65, 300, 980].map(condition => filled(DailyFirstRechargeTemplateInfo, { condition })),
  )
  const ring = { id: 2, name: '金戒', attList: [new PropertyValue(1, 20)] }
  fillTable(
    allTemplates.marryOathTemplateList,
    [CommonStaticType.sheJiao_marry, CommonStaticType.sheJiao_oath].map(type =>
      filled(MarryOathTemplateInfo, { ...ring, type }),
    ),
  )
})

const yellow = (text: string) => `[0xFFF45C]${text}[-]`
const orange = (text: string) => `[0xEA6E00]${text}[-]`

test.each<[number, string, string | number | null, string]>([
  [
    11,
    '03 000c "云"',
    WORLD,
    `恭喜${yellow('云')}成功将${yellow('坐骑')}进阶到[0x9B0DB4]三阶2星[-]，战力又大大提升了！`,
  ],
  [42, '00000007 "云" 00', WORLD, `${yellow('云')}带领大家一起战胜了世界BOSS${yellow('[饕餮]')}`],
  [45, '', WORLD, '世界BOSS将于5分钟后降临，请仙友们提前准备前往挑战！'],
  [46, '', WORLD, '世界BOSS携带大量宝物出现啦，请仙友们快去挑战拿大奖！'],
  [49, '"败" "胜" 0005', SCENE, '[胜]终结了[败]的5连胜！'],
  [50, '"云" 0007', null, ''],
  [50, '"云" 000b', SCENE, '[云]已经连续战胜11人，问鼎群雄！'],
  [61, '01 "青云" 00000007', SCENE, '[青云]成功抢夺了饕餮！！'],
  [65, '"青云" "云" 02 0a', SCENE, '玩家[云]一掷千金使用了战争鼓舞，[青云]所有成员获得了[防御]+10%'],
  [
    67,
    '"云" "霞" 02',
    WORLD,
    `恭喜${yellow('云')}和${yellow('霞')}以[0x9B0DB4]金戒[-]为信物共谐连理，双方同时获得${yellow('100')}战力加成！实力暴涨！`,
  ],
  [67, '"云" "霞" 09', null, ''],
  [
    94,
    '"云" 02 00000001 00000003 00000009 00000001',
    WORLD,
    `恭喜${yellow('云')}在幸运寻宝中获得了[0x008AB4]仙丹 x3[-]！`,
  ],
  [101, '00000007 "云"', WORLD, `恭喜${yellow('云')}喜从天降巧获探索称号[0x9B0DB4]寻宝客[-]!`],
  [
    102,
    '"云" 0041',
    WORLD,
    `${yellow('云')}完成了6.5元今日首充，获得了绝世珍品[0xFFF885]魂魄丹[-]，战力更上一层楼了！`,
  ],
  [102, '"云" 0042', null, ''],
  [
    103,
    '00000007 "云"',
    CLUB_NOTICE,
    `${yellow('云')}在家族宝藏中挖到了【[0x9B0DB4]紫檀箱[-]】！小伙伴们快来助我一臂之力！`,
  ],
  [104, '000c "云"', null, ''],
  [104, '0010 "云"', WORLD, `${yellow('云')}在王者之战中已连斩${yellow('16')}人，当之无愧第一王者！`],
  [106, '"饕餮"', CLUB, `家族成员同心协力击杀${yellow('饕餮')}获得奖励，再接再厉！`],
  [
    107,
    '"云" "羽衣" 14',
    WORLD,
    `${yellow('云')}激活了${orange('羽衣')}${orange('（时装）')}，战力大大提升！`,
  ],
  [108, '01 "云"', SCENE, '云逃离了 ，携带的圣剑随机掉落到战场中，请各仙士争夺！'],
  [110, '"甲" "乙" 01', WORLD, `${yellow('甲')}在斗神坛战胜了${yellow('乙')}，成为新的${orange('坛主')}！`],
])('notice %d with the fields %s is announced in its channel', (type, fields, channel, text) => {
  server.send(ProtocolCodes.NOTICE_MESSAGE, `00${type.toString(16).padStart(2, '0')} ${fields}`)
  expect(told).toEqual(channel === null ? [] : [`${channel} ${text}`])
})

test('a marriage and an oath let petals fall over the screen', () => {
  const ticks = facade.ticker.getTickCount()
  facade.playerNoticeManager.marryNotice('云', '霞', 2)
  facade.playerNoticeManager.oathNotice('甲', '乙', '丙', 2)
  expect(facade.ticker.getTickCount()).toBe(ticks + 2)
})
