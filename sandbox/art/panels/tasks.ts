import { type Paintings, title } from '../paintings'

export default {
  'outPic/taskCompleteBg.png': title('任务完成', 54),
  'outPic/guideRiderArrow.png': ['interface', 'pictures/gifts', 'glowingIcon', 'upgrade', 'gold'],
} satisfies Paintings
