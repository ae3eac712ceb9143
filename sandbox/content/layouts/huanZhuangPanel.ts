import { atlasPage } from './kit/atlasPage'
import { label } from './kit/notation'
import { styles } from './kit/styles'

export default atlasPage({ count: 6, firstY: 440 }, label('desLabel2', 708, 484, styles.heading))
