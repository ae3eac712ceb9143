import { button, group, imageSlot, label, panel, paragraph, text } from './kit/notation'
import { innerBoard, textButton } from './kit/parts'
import { styles } from './kit/styles'

export default panel(
  960,
  640,
  imageSlot('bgPic', 480, 320),
  group('moneyLayer', 270, 567, 552, 66),
  innerBoard(440, 60, 480, 470),
  paragraph('describeLabel', 464, 280, 432, 226, styles.text),
  text('活动剩余', 464, 246, styles.note),
  label('time', 590, 246, styles.heading),
  text('累计充值', 464, 206, styles.note),
  label('payNum', 590, 206, styles.heading),
  text('可返还', 464, 166, styles.note),
  label('getJewelNum', 590, 166, styles.heading),
  textButton('btnPay', 680, 108, { caption: '前往充值', width: 200, kind: 'main' }),
  button('closeBtn', 'btn/ui_closeBtn2', 920, 600),
)
