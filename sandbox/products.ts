import { artProducts } from './art/products'
import type { Product } from './Product'

/** Everything that the content build makes. */
export const products: Product[] = [...artProducts]
