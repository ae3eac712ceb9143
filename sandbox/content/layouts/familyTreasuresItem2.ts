import { treasureRow } from './kit/treasureRow'

export default treasureRow('nameLabel_Copy0')
