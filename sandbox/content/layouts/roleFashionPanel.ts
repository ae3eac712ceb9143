import { fashionWindow } from './kit/fashionWindow'

export default fashionWindow('btnLabel')
