import { captionsOf, columns, enterButton, eventPage, layerBoxes, ownValue } from './kit/eventPage'

export default eventPage({
  captions: captionsOf(columns.gods),
  emptyName: 'delLabel',
  boxes: layerBoxes,
  foot: [ownValue(12, '我的排名：', 'person_rank'), enterButton('OKBtnLabel')],
})
