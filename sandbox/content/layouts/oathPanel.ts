import { bondPage } from './kit/bond'
import { label } from './kit/notation'
import { styles } from './kit/styles'

export default bondPage({
  boundView: 'everOathView',
  unboundView: 'neverOathView',
  icon: 'xinWuIcon',
  name: 'xinWuNameLabel',
  applyBtn: 'oathApplyBtn',
  applyLabel: 'applyBtnLabel',
  breakText: '解除结义',
  partners: [],
  members: [1, 2, 3].map(place => {
    const x = 268 + 178 * (place - 2)
    return [
      label(`brotherLabel${place}`, '', x, 500, styles.note, 'centre'),
      label(`nameLabel${place}`, '', x, 470, styles.heading, 'centre', { room: 170 }),
    ]
  }),
})
