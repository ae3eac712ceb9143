import { TEXTS } from '../../src/data/texts'
import { NAMES } from '../../src/data/YuyanbaoManager'
import calendar from './templates/events/calendar'

/** Titles that are shortened to their first two characters; all others to their last two. */
const titlesShortenedToStart: readonly string[] = [
  '排行榜',
  '冲榜活动',
  '飞仙成尊',
  '登录有礼',
  '武神争霸',
  '王者之战',
  '预充福利',
]

const shorten = (title: string) =>
  titlesShortenedToStart.includes(title) ? title.slice(0, 2) : title.slice(-2)

/** The titles of what the main screen's icons open, by the icon's frame. */
const titlesByFrame: Readonly<Record<string, string>> = {
  'sceneIcon/mainmenu_btn1_1.png': '角色',
  'sceneIcon/mainmenu_btn1_2.png': '角色',
  'sceneIcon/mainmenu_btn2.png': TEXTS['uiPanel.typeTitle19'],
  'sceneIcon/mainmenu_btn3.png': TEXTS['uiPanel.typeTitle8'],
  'sceneIcon/mainmenu_btn4.png': '仙园',
  'sceneIcon/mainmenu_btn6.png': '社交',
  'sceneIcon/mainmenu_btn7.png': TEXTS['uiPanel.typeTitle33'],
  'sceneIcon/mainmenu_btn8.png': TEXTS['uiPanel.typeTitle42'],
  'sceneIcon/mainmenu_btn11.png': TEXTS['uiPanel.typeTitle32'],
  'sceneIcon/mainmenu_btn12.png': TEXTS['uiPanel.typeTitle14'],
  'sceneIcon/mainmenu_btn13.png': TEXTS['uiPanel.typeTitle29'],
  'sceneIcon/mainmenu_btn21.png': TEXTS['uiPanel.typeTitle6'],
  'sceneIcon/mainmenu_btn22.png': TEXTS['uiPanel.typeTitle31'],
  'sceneIcon/mainmenu_btn23.png': '在线',
  'sceneIcon/mainmenu_btn24.png': '首充',
  'sceneIcon/mainmenu_btn25.png': '国庆',
  'sceneIcon/mainmeun_btn25.png': '冲阶',
  'sceneIcon/mainmenu_btn31.png': TEXTS['uiPanel.typeTitle7'],
  'sceneIcon/mainmenu_btn32.png': '私聊',
  'sceneIcon/mainmenu_btn33.png': TEXTS['uiPanel.typeTitle28'],
  'sceneIcon/mainmenu_btn34.png': '资源',
  'sceneIcon/ui_chargeIcon.png': '充值',
  'sceneIcon/ui_settingIcon.png': '设置',
  'sceneIcon/ui_chatIcon.png': '聊天',
  'icon/ui_hangupBtn.png': '挂机',
  'icon/ui_hanguping.png': '停止',
  'activity/101.png': TEXTS['uiPanel.typeTitle40'],
  'activity/102.png': TEXTS['uiPanel.typeTitle44'],
  'activity/103.png': TEXTS['uiPanel.typeTitle41'],
  'activity/104.png': TEXTS['uiPanel.typeTitle45'],
  'activity/105.png': TEXTS['ClubPanel.text5'],
  // If two events share an icon, the later one names it.
  ...Object.fromEntries(
    calendar.timingActivityTemplateList.map(({ path, name }) => [`activity/${path}.png`, name]),
  ),
}

/** The caption of each icon on the main screen, by the icon's frame: two characters, except for "BOSS". */
export const iconCaptions: Readonly<Record<string, string>> = {
  ...Object.fromEntries(Object.entries(titlesByFrame).map(([frame, title]) => [frame, shorten(title)])),
  // Differs from the caption of the lucky treasure hunt (幸运寻宝), which is open at the same time as this hunt of the
  // clubs (家族寻宝).
  'activity/familyTreasure.png': '挖宝',
  'sceneIcon/mainmenu_btn14.png': 'BOSS',
  // The player's immortal rank
  ...Object.fromEntries(NAMES.xianweiList.map((name, i) => [`sceneIcon/ui_xianweiIcon${i + 1}.png`, name])),
}
