import { backdrop, type Paintings } from '../paintings'

/** Backgrounds of the dialogs and the windows for marriages and oaths. */
export default {
  'outPic/marry_bg1.png': backdrop(676, 440, 'dusk', 0.6),
  'outPic/marry_bg2.png': backdrop(864, 530, 'dusk', 0.45),
  'outPic/oath_bg1.png': backdrop(676, 440, 'jade', 0.6),
  'outPic/oath_bg2.png': backdrop(864, 530, 'jade', 0.45),
} satisfies Paintings
