import type { AllTemplates } from '../../../src/data/AllTemplates'
import type { WireRecord } from '../../../src/net/wire'

/**
 * The rows of every table, in the order of the file. Items come first: shops look theirs up while they are read.
 */
export const tables: Partial<Record<keyof AllTemplates, readonly WireRecord[]>> = {}
