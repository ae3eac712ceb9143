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

function fillTable<Row extends WireRecord, T extends Table<Row>>(table: T, type: RecordClass<Row>) {
  for (const row of rowsOf(type)) table.add(row)
  table.finishParse()
  return table
}

/** The client's own table classes, for rules that client and server must apply alike. */
export const clientTables = {
  baoShiTemplateList: fillTable(new BaoShiTemplateList(), BaoShiTemplateInfo),
  baoShiEquipTemplateList: fillTable(new BaoShiEquipTemplateList(), BaoShiEquipTemplateInfo),
  dailyFirstRechargeTemplateList: fillTable(
    new DailyFirstRechargeTemplateList(),
    DailyFirstRechargeTemplateInfo,
  ),
  fashionTemplateList: fillTable(new FashionTemplateList(), FashionTemplateInfo),
  hunPoTemplateList: fillTable(new HunPoTemplateList(), HunPoTemplateInfo),
  marryOathTemplateList: fillTable(new MarryOathTemplateList(), MarryOathTemplateInfo),
  rongluTemplateList: fillTable(new RongluTemplateList(), RongluTemplateInfo),
  tuJianTemplateList: fillTable(new TuJianTemplateList(), TuJianTemplateInfo),
  wuhunTemplateList: fillTable(new WuhunTemplateList(), WuhunTemplateInfo),
}
