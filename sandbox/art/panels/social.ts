import { ground, type Paintings } from '../paintings'

/** Behind the questions and the pages of marriage and oath. */
export default {
  'outPic/marry_bg1.png': ground(700, 460, 'dusk', 0.6),
  'outPic/marry_bg2.png': ground(864, 530, 'dusk', 0.45),
  'outPic/oath_bg1.png': ground(700, 460, 'jade', 0.6),
  'outPic/oath_bg2.png': ground(864, 530, 'jade', 0.45),
} satisfies Paintings
