import { bondPage } from './kit/bond'
import { label } from './kit/notation'
import { styles } from './kit/styles'

export default bondPage({
  ever: 'everMarryView',
  never: 'neverMarryView',
  icon: 'ringIcon',
  name: 'ringNameLabel',
  applyBtn: 'marryApplyBtn',
  applyLabel: 'marryApplyBtnLabel',
  breakText: '解除仙缘',
  people: [
    label('desLabel', '', 282, 514, styles.heading, 'right'),
    label('marryTitleLabel', '', 288, 514, styles.heading),
  ],
})
