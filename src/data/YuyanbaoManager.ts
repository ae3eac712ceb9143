import { facade } from '../core/roots'
import { NameType } from './NameType'
import { TEXTS } from './texts'

/** The language pack (语言包): finds the client's fixed texts by key and fills in their placeholders. */
export class YuyanbaoManager {
  readonly list: Readonly<Record<string, string>> = TEXTS

  constructor() {
    Object.assign(NameType, NAMES)
  }

  /** Without values the text keeps its placeholders, so that the caller can fill them in. */
  getYuyanbao(id?: string | null, ...values: readonly unknown[]) {
    if (!id) return ''
    const text = this.list[id]
    if (text === undefined) {
      console.log(`------语言包中未找到${id}对应信息-------`)
      return ''
    }
    return values.length > 0 ? facade.stringUtils.format(text, values) : text
  }
}

/** Names by number. Lists whose numbers begin with 1 have an empty name, or "无仙位" (no immortal rank), at index 0. */
export const NAMES = {
  xianweiList: ['无仙位', '散仙', '游仙', '上仙', '星君', '灵君', '真君', '大帝', '圣祖', '天尊'],
  qualityName: ['优秀', '传说', '史诗'],
  weekList: ['星期一', '星期二', '星期三', '星期四', '星期五', '星期六', '星期天'],
  numberList: ['', '一', '二', '三', '四', '五', '六', '七', '八', '九', '十'],
  advanceName: ['坐骑', '仙宠', '飞羽', '足迹', '法宝', '阵灵', '神剑'],
  careerName: ['逍遥', '玄女'],
  baoshiName: ['', '攻击宝石', '暴击宝石', '命中宝石', '防御宝石', '闪避宝石', '坚韧宝石'],
  compareNameList: [
    ['外观', '坐骑', '仙宠', '飞羽', '足迹', '法宝', '阵灵', '神剑'],
    ['魂魄', '坐骑', '仙宠', '飞羽', '足迹', '法宝', '阵灵', '神剑'],
    ['幻装', '幻骑', '幻宠', '幻羽', '时装'],
    ['神兵', '神兵', '强化', '宝石', '武魂', '熔炼'],
    ['图鉴', '图鉴', '幻装', '妖精'],
    ['其他', 'VIP', '历练', '心法', '称号'],
  ],
}
