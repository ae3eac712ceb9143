import type { music } from '../../content/ids'
import {
  bell,
  choir,
  drum,
  flute,
  mixSounds,
  pluckedString,
  type Sound,
  type TimedSound,
  withReverb,
} from './instruments'

type Instrument = (midi: number, seconds: number) => Sound

/**
 * A tune in a scale of five notes. The melody lists steps of the scale, 0 being the lowest, each with its length in
 * beats: `5:1.5 6:.5 -:2`. A `-` is a rest. Four beats make a bar; `barRoots` has the root note of each bar.
 */
interface Tune {
  /** Beats per minute. */
  tempo: number
  /**
   * The MIDI number of the lowest step. The tunes of maps use white keys only, like all sound effects: otherwise each
   * chime would sound out of tune.
   */
  root: number
  /** The steps of the scale, in semitones above the lowest one. */
  scale: readonly number[]
  melody: string
  barRoots: readonly number[]
  /** The instrument that plays the melody, verse by verse. Maps have two verses, since players stay there for hours. */
  leads: readonly Instrument[]
  /** The instrument that answers the long notes of the melody. */
  second: Instrument
  /**
   * The accompaniment of a bar: a note for each half beat, in steps above the root note. Negative numbers are rests.
   */
  run: readonly number[]
  drums?: boolean
  /** The loudness of the reverb. */
  reverb: number
}

/** The lengths of the echoes, in seconds. */
const ECHO_LENGTHS = [0.0371, 0.0389, 0.0437, 0.0461, 0.0511, 0.0547, 0.0613, 0.0643] as const

const brightScale = [0, 2, 4, 7, 9] as const
const darkScale = [0, 3, 5, 7, 10] as const

/** Two strings, an octave apart. They ring on after the note. */
const zither: Instrument = (midi, seconds) => {
  const length = Math.max(1.8, seconds * 2.4)
  return mixSounds(length, [
    [0, pluckedString(midi, length, 0.55), 1.5],
    [0.012, pluckedString(midi + 12, length * 0.6, 0.4), 0.4],
  ])
}
const chime: Instrument = midi => bell(midi + 12, 2.6)
/** A flute holds its notes and would drown the strings at full volume. */
const pipe: Instrument = (midi, seconds) => flute(midi, seconds).map(value => value * 0.5)

export const tunes: Readonly<Record<keyof typeof music, Tune>> = {
  login: {
    tempo: 66,
    root: 50,
    scale: brightScale,
    melody: `
      5:1.5 6:.5 7:1 9:1   8:2 7:1 6:1   5:1 7:1 6:1 4:1   5:3 -:1
      9:1.5 10:.5 9:1 8:1  7:2 8:1 9:1   7:1 6:1 5:.5 6:.5 4:1  5:4
      10:1 12:1 11:1 9:1   10:3 9:1   8:1 9:.5 8:.5 7:1 6:1   7:4
      5:1 6:1 7:1 9:1   8:1.5 7:.5 6:1 4:1   5:1 6:1 4:.5 3:.5 4:1   5:4`,
    barRoots: [0, 3, 1, 0, 3, 4, 1, 0, 0, 3, 1, 4, 0, 3, 1, 0],
    leads: [pipe],
    second: zither,
    run: [0, 2, 4, 5, 7, 5, 4, 2],
    reverb: 0.55,
  },
  city: {
    tempo: 92,
    root: 55,
    scale: brightScale,
    melody: `
      5:1 5:.5 6:.5 7:1 5:1   8:1 7:.5 6:.5 5:2   7:1 7:.5 8:.5 9:1 8:1   7:3 -:1
      10:1 9:.5 8:.5 9:1 7:1  8:1 7:.5 6:.5 7:2   5:.5 6:.5 7:1 6:1 4:1   5:3 -:1
      9:1 9:.5 10:.5 11:1 10:1  9:1 8:.5 7:.5 8:2   10:1 9:1 8:1 7:1   6:3 -:1
      5:1 5:.5 6:.5 7:1 9:1   8:1 7:.5 6:.5 7:2   5:1 6:.5 5:.5 4:1 3:1   5:3 -:1`,
    barRoots: [0, 0, 3, 3, 4, 1, 1, 0, 3, 4, 1, 3, 0, 4, 1, 0],
    leads: [zither, pipe],
    second: chime,
    run: [0, 2, 5, 2, 4, 2, 5, 4],
    drums: true,
    reverb: 0.35,
  },
  valley: {
    tempo: 74,
    root: 53,
    scale: brightScale,
    melody: `
      7:2 9:1 8:1   7:3 5:1   6:1.5 7:.5 6:1 5:1   4:4
      5:2 7:1 6:1   9:3 8:1   7:1.5 8:.5 7:1 5:1   6:4
      10:2 9:1 7:1  8:3 9:1   7:1 6:1 5:1 6:1   7:4
      9:1 8:1 7:1 5:1  6:2 4:1 5:1   7:1.5 6:.5 4:1 3:1   5:4`,
    barRoots: [0, 3, 1, 4, 0, 3, 4, 1, 3, 4, 1, 3, 0, 1, 4, 0],
    leads: [pipe, zither],
    second: chime,
    run: [0, 4, 5, 7, 9, 7, 5, 4],
    reverb: 0.6,
  },
  cave: {
    tempo: 58,
    root: 45,
    scale: darkScale,
    melody: `
      5:3 6:1   4:4   5:1 7:1 6:2   4:3 -:1
      8:2 7:2   5:4   6:1 5:1 3:2   4:4
      5:3 8:1   7:4   6:1 7:1 5:2   3:3 -:1`,
    barRoots: [0, 1, 0, 3, 4, 0, 1, 3, 0, 4, 1, 0],
    leads: [chime, pipe],
    second: pipe,
    run: [0, -1, 4, -1, 2, -1, 5, -1],
    drums: true,
    reverb: 0.8,
  },
}

/** The MIDI number of a step of the scale. Every fifth step is an octave higher. */
function noteOf({ root, scale }: Tune, step: number) {
  const octave = Math.floor(step / scale.length)
  return root + octave * 12 + scale[step - octave * scale.length]!
}

const BEATS_PER_BAR = 4

/** Tunes are mono: phones have one small speaker, and a second channel would take as much space as a second verse. */
export function playTune(name: keyof typeof music): Sound {
  const tune = tunes[name]
  const beat = 60 / tune.tempo
  const verseLength = tune.barRoots.length * BEATS_PER_BAR * beat
  // The last notes ring out before the tune starts again.
  const seconds = tune.leads.length * verseLength + 2.5
  const parts = tune.leads.flatMap((lead, verse) => {
    const start = verse * verseLength
    return [...playMelody(tune, lead, start), ...playAccompaniment(tune, start)]
  })
  return withReverb(mixSounds(seconds, parts), tune.reverb, ECHO_LENGTHS)
}

/** The melody, and a second voice that answers long notes, two steps above them. */
function playMelody(tune: Tune, lead: Instrument, verseStart: number) {
  const beat = 60 / tune.tempo
  const sounds: TimedSound[] = []
  let start = verseStart
  for (const note of tune.melody.trim().split(/\s+/)) {
    const [step, beats] = note.split(':') as [string, string]
    const length = Number(beats) * beat
    const isRest = step === '-'
    if (!isRest) {
      sounds.push([start, lead(noteOf(tune, Number(step)), length * 0.96), 0.45])
      const answer = noteOf(tune, Number(step) + 2)
      if (Number(beats) >= 2) sounds.push([start + beat, tune.second(answer, length * 0.5), 0.16])
    }
    start += length
  }
  return sounds
}

/** The run of the plucked string in one bar, above the bar's root note. */
function playRun(tune: Tune, rootStep: number, barStart: number) {
  const halfBeat = 30 / tune.tempo
  return tune.run.flatMap((above, index): TimedSound[] => {
    const isRest = above < 0
    if (isRest) return []
    const isStressed = index % 4 === 0
    const string = pluckedString(noteOf(tune, rootStep + above), 1.8, 0.4)
    return [[barStart + index * halfBeat, string, isStressed ? 0.25 : 0.17]]
  })
}

/** Choir and bass hold the root note of each bar, while a plucked string runs above it. */
function playAccompaniment(tune: Tune, verseStart: number) {
  const beat = 60 / tune.tempo
  return tune.barRoots.flatMap((rootStep, bar): TimedSound[] => {
    const start = verseStart + bar * BEATS_PER_BAR * beat
    const bass = noteOf(tune, rootStep) - 12
    const barLength = BEATS_PER_BAR * beat
    const drums: TimedSound[] = [
      [start, drum(0.7, 150, 62), 0.26],
      [start + 2.5 * beat, drum(0.4, 190, 92), 0.13],
    ]
    return [
      [start, choir(bass, barLength + 1), 0.29],
      [start, pluckedString(bass, barLength + 0.1, 0.25), 0.4],
      ...playRun(tune, rootStep, start),
      ...(tune.drums ? drums : []),
    ]
  })
}
