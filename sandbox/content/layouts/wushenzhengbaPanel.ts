import { captionsOf, columns, enterButton, eventPage, layerBoxes, ownPlace } from './kit/eventPage'

export default eventPage({
  captions: captionsOf(columns.gods),
  emptyName: 'delLabel',
  boxes: layerBoxes,
  foot: [ownPlace(12, '我的排名：', 'person_rank'), enterButton('OKBtnLabel')],
})
