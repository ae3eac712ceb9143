import { ground, type Paintings } from '../paintings'

export default {
  'outPic/role_fasionBg.png': ground(560, 520, 'dawn', 0.1),
  'outPic/strength_bg4.png': ground(900, 500, 'night', 0.45),
} satisfies Paintings
