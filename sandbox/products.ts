import { artProducts } from './art/products'
import { layoutFile } from './content/layouts/kit/layoutFile'
import { templateFile } from './content/templates/templateFile'
import { descriptionFile } from './content/texts/descriptionFile'
import type { Product } from './Product'

/** Everything that the content build makes. */
export const products: Product[] = [...artProducts, templateFile, descriptionFile, layoutFile]
