import { ground, type Paintings, title } from '../paintings'

/** What lies behind the figure in the role window, and behind each page of the workshop. */
export default {
  'outPic/role_bg.png': ground(420, 530, 'dawn', 0.25),
  'outPic/ui_bagBg.png': ground(432, 464, 'night', 0.5),
  'outPic/strength_bg1.png': ground(590, 530, 'dusk', 0.5),
  'outPic/strength_bg2.png': ground(590, 530, 'dawn', 0.5),
  'outPic/strength_bg3.png': ground(864, 530, 'dusk', 0.55),
  'outPic/strength_bg5.png': ground(864, 530, 'night', 0.45),
  'outPic/ui_wenHaoIcon.png': title('？', 90, 'ash'),
} satisfies Paintings
