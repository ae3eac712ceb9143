import { bondPage } from './kit/bond'
import { label } from './kit/notation'
import { styles } from './kit/styles'

export default bondPage({
  names: {
    boundView: 'everOathView',
    unboundView: 'neverOathView',
    pledgeIcon: 'xinWuIcon',
    pledgeName: 'xinWuNameLabel',
    applyBtn: 'oathApplyBtn',
    applyCaption: 'applyBtnLabel',
  },
  breakCaption: '解除结义',
  boundPartners: [1, 2, 3].map(place => {
    const x = 268 + 178 * (place - 2)
    return [
      label(`brotherLabel${place}`, x, 500, styles.note, 'centre'),
      label(`nameLabel${place}`, x, 470, styles.heading, 'centre', { room: 170 }),
    ]
  }),
})
