import {
  BaoShiEquipTemplateInfo,
  BaoShiEquipTemplateList,
} from '../../src/data/templates/BaoShiEquipTemplateList'
import { BaoShiTemplateInfo, BaoShiTemplateList } from '../../src/data/templates/BaoShiTemplateList'
import {
  DailyFirstRechargeTemplateInfo,
  DailyFirstRechargeTemplateList,
} from '../../src/data/templates/DailyFirstRechargeTemplateList'
import { FashionTemplateInfo, FashionTemplateList } from '../../src/data/templates/FashionTemplateList'
import { HunPoTemplateInfo, HunPoTemplateList } from '../../src/data/templates/HunPoTemplateList'
import { MarryOathTemplateInfo, MarryOathTemplateList } from '../../src/data/templates/MarryOathTemplateList'
import { RongluTemplateInfo, RongluTemplateList } from '../../src/data/templates/RongluTemplateList'
import type { TemplateList } from '../../src/data/templates/TemplateList'
import { TuJianTemplateInfo, TuJianTemplateList } from '../../src/data/templates/TuJianTemplateList'
import { WuhunTemplateInfo, WuhunTemplateList } from '../../src/data/templates/WuhunTemplateList'
import type { RecordClass, WireRecord } from '../../src/net/wire'
import { rowsOf } from './rows'

type Table<Row> = TemplateList & { add(row: Row): void }

function fill<Row extends WireRecord, T extends Table<Row>>(table: T, type: RecordClass<Row>) {
  for (const row of rowsOf(type)) table.add(row)
  table.finishParse()
  return table
}

/** The client's own tables, where both sides count by the same rules. */
export const clientTables = {
  baoShiTemplateList: fill(new BaoShiTemplateList(), BaoShiTemplateInfo),
  baoShiEquipTemplateList: fill(new BaoShiEquipTemplateList(), BaoShiEquipTemplateInfo),
  dailyFirstRechargeTemplateList: fill(new DailyFirstRechargeTemplateList(), DailyFirstRechargeTemplateInfo),
  fashionTemplateList: fill(new FashionTemplateList(), FashionTemplateInfo),
  hunPoTemplateList: fill(new HunPoTemplateList(), HunPoTemplateInfo),
  marryOathTemplateList: fill(new MarryOathTemplateList(), MarryOathTemplateInfo),
  rongluTemplateList: fill(new RongluTemplateList(), RongluTemplateInfo),
  tuJianTemplateList: fill(new TuJianTemplateList(), TuJianTemplateInfo),
  wuhunTemplateList: fill(new WuhunTemplateList(), WuhunTemplateInfo),
}
