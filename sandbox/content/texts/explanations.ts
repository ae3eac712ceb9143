import { describe } from './describe'

/** The loading screen shows one of them by chance. */
describe(
  'loading_descript',
  [
    '向上滑动屏幕即可召唤坐骑，赶路快人一步。',
    '装备别急着卖，放进熔炉能换回不少好处。',
    '家族里的神树每天零点重新生长，记得去浇水。',
    '仙位越高，能挑战的副本难度越大，奖励也越丰厚。',
    '打坐修炼之余，不妨去仙园看看灵草是否成熟。',
    '组队挑战副本，掉落不减，速度翻倍。',
    '世界BOSS即将降临时，主界面会亮起提示。',
  ].join('##'),
)
