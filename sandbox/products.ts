import { artProducts } from './art/products'
import { templateFile } from './content/templates/templateFile'
import { descriptionFile } from './content/texts/descriptionFile'
import type { Product } from './Product'

/** Everything that the content build makes. */
export const products: Product[] = [...artProducts, templateFile, descriptionFile]
