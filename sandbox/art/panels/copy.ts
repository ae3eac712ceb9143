import { cast } from '../figures/cast'
import { backdrop, type Painting, type Paintings, title } from '../paintings'

const bossHead = (name: keyof typeof cast): Painting => [
  'figure',
  'pictures/portraits',
  'monsterHead',
  cast[name],
]

const emblem = (...look: readonly unknown[]): Painting => [
  'painting',
  'pictures/copies',
  'emblem',
  340,
  312,
  ...look,
]

export default {
  // The pages of the copy window
  'outPic/ui_copyBg1.png': backdrop(428, 212, 'night', 0.3),
  'outPic/ui_copyBg2.png': backdrop(692, 290, 'jade', 0.2),
  'outPic/ui_copyBg3_1.png': emblem('dusk', 'hearts', 'cinnabar'),
  'outPic/ui_copyBg3_2.png': emblem('dawn', 'crossed-swords', 'gold'),
  'outPic/ui_copyBg4.png': backdrop(692, 352, 'dusk', 0.35),
  'outPic/ui_copyFlag.png': title('已通关', 40),

  // Bosses
  'outPic/ui_bossBg1.png': backdrop(864, 244, 'night', 0.35),
  'outPic/ui_bossItemBg.png': backdrop(281, 236, 'night', 0.35),
  'outPic/clubBossIcon1.png': bossHead('silverHorn'),
  'outPic/clubBossIcon2.png': bossHead('goldHorn'),
  'outPic/clubBossIcon3.png': bossHead('bullKing'),

  // The rewards of the newcomers' copy
  'outPic/pass_award.png': title('通关奖励', 18),
} satisfies Paintings
