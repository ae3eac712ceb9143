import { bondPage } from './kit/bond'
import { label } from './kit/notation'
import { styles } from './kit/styles'

export default bondPage({
  names: {
    boundView: 'everMarryView',
    unboundView: 'neverMarryView',
    pledgeIcon: 'ringIcon',
    pledgeName: 'ringNameLabel',
    applyBtn: 'marryApplyBtn',
    applyCaption: 'marryApplyBtnLabel',
  },
  breakCaption: '解除仙缘',
  partners: [
    label('desLabel', 282, 514, styles.heading, 'right'),
    label('marryTitleLabel', 288, 514, styles.heading),
  ],
})
