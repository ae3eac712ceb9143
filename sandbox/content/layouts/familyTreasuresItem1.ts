import { treasureRow } from './kit/treasureRow'

export default treasureRow()
