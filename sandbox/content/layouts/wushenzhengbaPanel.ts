import { captionsOf, enterButton, eventColumns, eventPage, layerBoxes, ownValue } from './kit/eventPage'

export default eventPage({
  captions: captionsOf(eventColumns.gods),
  emptyName: 'delLabel',
  boxes: layerBoxes,
  foot: [ownValue(12, '我的排名：', 'person_rank'), enterButton('OKBtnLabel')],
})
