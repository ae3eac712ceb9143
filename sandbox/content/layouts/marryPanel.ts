import { bondPage } from './kit/bond'
import { label } from './kit/notation'
import { styles } from './kit/styles'

export default bondPage({
  boundView: 'everMarryView',
  unboundView: 'neverMarryView',
  icon: 'ringIcon',
  name: 'ringNameLabel',
  applyBtn: 'marryApplyBtn',
  applyLabel: 'marryApplyBtnLabel',
  breakText: '解除仙缘',
  partners: [
    label('desLabel', '', 282, 514, styles.heading, 'right'),
    label('marryTitleLabel', '', 288, 514, styles.heading),
  ],
})
