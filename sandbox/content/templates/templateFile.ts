import type { AllTemplates } from '../../../src/data/AllTemplates'
import {
  RANDOM_NAMES_SECTION,
  TEMPLATE_SECTIONS,
  WORD_FILTERS_SECTION,
} from '../../../src/data/templateSections'
import type { ByteArray } from '../../../src/net/ByteArray'
import { longStr, type WireRecord } from '../../../src/net/wire'
import type { Product } from '../../Product'
import { deflated } from '../packed'
import { randomNames } from '../texts/randomNames'
import { wordFilters } from '../texts/wordFilters'
import { tables } from './tables'

/** One table in the packed file. The client recognises the table by its code. */
export interface Section {
  code: number
  write(out: ByteArray): void
}

type Rows = readonly WireRecord[]

export function tableSection(member: keyof AllTemplates, rows: Rows): Section {
  const code = Object.keys(TEMPLATE_SECTIONS).find(key => TEMPLATE_SECTIONS[Number(key)] === member)
  return {
    code: Number(code),
    write(out) {
      out.writeInt(rows.length)
      for (const row of rows) row.writeTo(out)
    },
  }
}

function textSection(code: number, texts: readonly string[]): Section {
  return {
    code,
    write(out) {
      const unusedNumber = 0
      out.writeInt(unusedNumber)
      for (const text of texts) longStr.write(out, text)
    },
  }
}

export function packSections(sections: readonly Section[]) {
  return deflated(out => {
    const unusedNumber = 0
    out.writeInt(unusedNumber)
    out.writeByte(sections.length)
    for (const section of sections) writeSection(out, section)
  })
}

/** Writes the code, the length and the content of a section. The length is filled in after the content. */
function writeSection(out: ByteArray, section: Section) {
  out.writeByte(section.code)
  const lengthPosition = out.getPosition()
  const placeholder = 0
  out.writeInt(placeholder)
  const start = out.getPosition()
  section.write(out)
  const end = out.getPosition()
  out.setPosition(lengthPosition)
  out.writeInt(end - start)
  out.setPosition(end)
}

export const templateFile: Product = {
  name: 'templates',
  sources: ['sandbox/content', 'sandbox/art/figures/cast.ts', 'src/data', 'src/net/wire.ts'],
  async make() {
    const sections = [
      textSection(WORD_FILTERS_SECTION, wordFilters),
      textSection(RANDOM_NAMES_SECTION, randomNames),
      ...Object.entries(tables).map(([member, rows]) => tableSection(member as keyof AllTemplates, rows)),
    ]
    return new Map([['data/wubo5.txt', packSections(sections)]])
  },
}
