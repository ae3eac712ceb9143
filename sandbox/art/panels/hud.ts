import { type Paintings, title } from '../paintings'

export default {
  'outPic/comeBackIcon.png': ['interface', 'pictures/menu', 'comeBackIcon'],
  'outPic/open_level.png': title('级开放', 17),
  'outPic/ui_newlyFollowBg.png': ['interface', 'pictures/menu', 'previewBoard'],
  'outPic/xianWeiUpLevelBg.png': ['interface', 'pictures/menu', 'rankUpBanner'],
} satisfies Paintings
