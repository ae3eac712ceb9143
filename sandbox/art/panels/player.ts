import { backdrop, type Paintings, title } from '../paintings'

/** Backgrounds of the role window and of the workshop's pages. */
export default {
  'outPic/role_bg.png': backdrop(420, 530, 'dawn', 0.25),
  'outPic/ui_bagBg.png': backdrop(432, 464, 'night', 0.5),
  'outPic/strength_bg1.png': backdrop(590, 530, 'dusk', 0.5),
  'outPic/strength_bg2.png': backdrop(590, 530, 'dawn', 0.5),
  'outPic/strength_bg3.png': backdrop(864, 530, 'dusk', 0.55),
  'outPic/strength_bg5.png': backdrop(864, 530, 'night', 0.45),
  'outPic/ui_wenHaoIcon.png': title('？', 90, 'ash'),
} satisfies Paintings
