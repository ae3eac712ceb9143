import { awardBox, captionsOf, columns, enterButton, eventPage, ownPlace } from './kit/eventPage'

export default eventPage({
  captions: captionsOf(columns.common),
  emptyName: 'delLabel',
  boxes: awardBox,
  foot: [
    ownPlace(12, '我的排名：', 'person_rank'),
    ownPlace(230, '我的积分：', 'jifenLabel'),
    enterButton('OKBtnLabel'),
  ],
})
