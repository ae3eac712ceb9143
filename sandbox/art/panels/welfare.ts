import { heroes } from '../figures/heroes'
import { backdrop, banner, type Painting, type Paintings, poster, title } from '../paintings'
import type { Hue } from '../palette'
import type { Weather } from '../pictures/backgrounds'

const glowingIcon = (glyph: string, hue: Hue): Painting => [
  'interface',
  'pictures/gifts',
  'glowingIcon',
  glyph,
  hue,
]
const buttonFace = (text: string, hue: Hue): Painting => [
  'interface',
  'pictures/gifts',
  'buttonFace',
  text,
  hue,
]

/** The width of a page beside the column of tabs. */
const PAGE_WIDTH = 692
const pageBanner = (text: string, weather: Weather, glyph: string) =>
  banner(PAGE_WIDTH, 92, text, weather, glyph)

const relic = (glyph: string, hue: Hue): Painting => ['interface', 'pictures/cards', 'relic', glyph, hue]

export default {
  // The welfare window
  'outPic/ui_welfareZhuanShuTitleBg.png': pageBanner('专属好礼 每日更新', 'dusk', 'present'),
  'outPic/ui_welfareLimitBuyTitleBg.png': pageBanner('每日特惠 每人限量', 'dawn', 'price-tag'),
  'outPic/ui_welfareMonthCardTitleBg.png': pageBanner('至尊好礼 日日相伴', 'night', 'imperial-crown'),
  'outPic/ui_welfareMonthCardBg.png': poster(PAGE_WIDTH, 420, 'night', 0.35),
  'outPic/ui_welfareSignTitleBg.png': pageBanner('每周签到 天天有礼', 'jade', 'calendar'),
  'outPic/ui_welfareGetBackTitleBg.png': pageBanner('资源找回 失而复得', 'dusk', 'clockwise-rotation'),
  'outPic/ui_welfareGiftTitleBg.png': pageBanner('礼包兑换', 'dawn', 'swap-bag'),
  'outPic/ui_welfareNoticeTitleBg.png': pageBanner('更新公告', 'jade', 'megaphone'),
  'outPic/ui_welfareGiftIcon1.png': glowingIcon('present', 'jade'),
  'outPic/ui_welfareGiftIcon2.png': glowingIcon('locked-chest', 'azure'),
  'outPic/ui_welfareGiftIcon3.png': glowingIcon('open-treasure-chest', 'gold'),

  // Events of a new server's first days
  'outPic/commonBarBg.png': poster(864, 56, 'night', 0.7),
  'outPic/ui_fightPlaceBg1.png': ['painting', 'pictures/gifts', 'podium', PAGE_WIDTH, 236],
  'outPic/openLuckyBagTabImg.png': pageBanner('开服福袋 每日限量', 'dawn', 'swap-bag'),
  'outPic/openFreeGoldTabImg.png': pageBanner('每档首充 钻石双倍', 'night', 'cut-diamond'),
  'outPic/openFreeGoldView.png': poster(
    PAGE_WIDTH,
    330,
    'night',
    0.2,
    { glyph: 'cut-diamond', hue: 'azure', x: 222, y: 165, size: 190 },
    { glyph: 'open-treasure-chest', hue: 'gold', x: 470, y: 165, size: 200 },
  ),
  'outPic/openLeiChongBg.png': poster(864, 524, 'dusk', 0.3),
  'outPic/dailyFR_btnBg.png': buttonFace('前往充值', 'jade'),
  'outPic/dailyFR_btnBg2.png': buttonFace('领取奖励', 'cinnabar'),
  'outPic/loginGiftCharacterBg.png': poster(206, 240, 'dawn', 0.05),

  // Holiday events
  'outPic/holidayTitleBg1.png': pageBanner('集福换礼 欢度佳节', 'dusk', 'lantern-flame'),
  'outPic/holidayTitleBg3.png': pageBanner('国庆欢乐七日行', 'dawn', 'party-popper'),
  'outPic/holidayDoubleBg.png': poster(
    PAGE_WIDTH,
    420,
    'dusk',
    0.25,
    { glyph: 'fairy', hue: 'violet', x: 190, y: 152, size: 170 },
    { glyph: 'two-coins', hue: 'gold', x: 500, y: 152, size: 170 },
  ),
  'outPic/qmzt.png': title('全民征讨', 64, 'cinnabar'),
  'outPic/activeProNoticeBg.png': poster(PAGE_WIDTH, 420, 'night', 0.35, {
    glyph: 'bull-horns',
    hue: 'cinnabar',
    x: 560,
    y: 190,
    size: 210,
  }),
  'outPic/holidayRechangerBg.png': poster(PAGE_WIDTH, 420, 'dawn', 0.3),
  'outPic/holidayPic1.png': relic('fairy', 'violet'),
  'outPic/holidayPic2.png': relic('potion-ball', 'cinnabar'),

  // Windows that open over the scene
  'outPic/luckyTreasureBg.png': ['painting', 'pictures/gifts', 'treasureBoard', 880, 536],
  'outPic/dailyFirstRechargeBg1.png': backdrop(792, 512, 'night', 0.4),
  'outPic/dailyFirstRechargeBg2.png': relic('open-treasure-chest', 'gold'),
  'outPic/ui_payPanelBg2.png': poster(520, 60, 'dusk', 0.3),
  'outPic/welcomeBeautyBg.png': ['figure', 'pictures/portraits', 'hero', heroes[1]],
  'outPic/ui_comeBack.png': title('欢迎回归', 44),
  'outPic/ui_award100.png': title('回归好礼', 34, 'jade'),
  'outPic/ui_award200.png': title('双倍好礼', 34, 'cinnabar'),
  'outPic/ui_waiguanchongjieTitle.png': title('外观冲阶', 44),
} satisfies Paintings
