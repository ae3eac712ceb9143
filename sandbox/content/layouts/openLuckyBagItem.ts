import { discountTile } from './kit/discountTile'

export default discountTile('flag/ui_huoFlag')
