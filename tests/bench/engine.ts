import { compare } from './compare'

await compare('/tests/bench/enginePage.ts', 'A hundred layered figures with names')
