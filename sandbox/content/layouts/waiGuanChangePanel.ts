import { fashionWindow } from './kit/fashionWindow'

export default fashionWindow('upBtnLabel')
