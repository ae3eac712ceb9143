import type { Size } from './geometry'

const PNG_SIGNATURE = 0x89504e47
const PNG_OFFSETS = { width: 16, height: 20 }
const PNG_HEADER_LENGTH = 24

const JPEG_SIGNATURE = 0xffd8
/** Where width and height lie, counted from the marker of the frame header. */
const JPEG_OFFSETS = { width: 7, height: 5 }
/** JPEG markers whose numbers lie between those of the frame headers, but which mean something else. */
const NON_FRAME_MARKERS = [0xffc4, 0xffc8, 0xffcc]

/** "WEBP", the third word of the file. */
const WEBP_SIGNATURE = 0x57454250
const WEBP_SIGNATURE_OFFSET = 8
/** The last letter of the first chunk's name: "VP8X" (extended), "VP8L" (lossless) or "VP8 " (lossy). */
const WEBP_FORMAT_OFFSET = 15
const WEBP_EXTENDED_OFFSETS = { width: 24, height: 27 }
const WEBP_LOSSLESS_OFFSET = 21
const WEBP_LOSSY_OFFSETS = { width: 26, height: 28 }
const WEBP_HEADER_LENGTH = 30

const LAST_14_BITS = 0x3fff
const LAST_24_BITS = 0xffffff

/** Reads the size of a PNG, JPEG or WebP picture from its header, without decoding it. */
export function readPictureSize(bytes: Uint8Array): Size {
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength)
  const { length } = bytes
  if (length > PNG_HEADER_LENGTH && view.getUint32(0) === PNG_SIGNATURE) return readPngSize(view)
  if (length > WEBP_HEADER_LENGTH && view.getUint32(WEBP_SIGNATURE_OFFSET) === WEBP_SIGNATURE) {
    return readWebpSize(view)
  }
  if (length > 4 && view.getUint16(0) === JPEG_SIGNATURE) return readJpegSize(view)
  throw new Error('neither a PNG nor a JPEG nor a WebP picture')
}

function readPngSize(view: DataView): Size {
  return { width: view.getUint32(PNG_OFFSETS.width), height: view.getUint32(PNG_OFFSETS.height) }
}

/** Skips segments up to the frame header, which holds the size. Each segment begins with a marker and its length. */
function readJpegSize(view: DataView): Size {
  let segment = 2
  while (segment + 9 < view.byteLength) {
    const marker = view.getUint16(segment)
    const isFrameHeader = marker >= 0xffc0 && marker <= 0xffcf && !NON_FRAME_MARKERS.includes(marker)
    if (isFrameHeader) {
      const width = view.getUint16(segment + JPEG_OFFSETS.width)
      const height = view.getUint16(segment + JPEG_OFFSETS.height)
      return { width, height }
    }
    const length = view.getUint16(segment + 2)
    segment += 2 + length
  }
  throw new Error('a JPEG picture without a size')
}

/** Each kind of WebP file stores the size differently. Extended and lossless files store width and height minus 1. */
function readWebpSize(view: DataView): Size {
  const readWord = (offset: number) => view.getUint32(offset, true)
  switch (String.fromCharCode(view.getUint8(WEBP_FORMAT_OFFSET))) {
    case 'X':
      return {
        width: (readWord(WEBP_EXTENDED_OFFSETS.width) & LAST_24_BITS) + 1,
        height: (readWord(WEBP_EXTENDED_OFFSETS.height) & LAST_24_BITS) + 1,
      }
    case 'L': {
      const both = readWord(WEBP_LOSSLESS_OFFSET)
      return { width: (both & LAST_14_BITS) + 1, height: ((both >> 14) & LAST_14_BITS) + 1 }
    }
    default:
      return {
        width: view.getUint16(WEBP_LOSSY_OFFSETS.width, true) & LAST_14_BITS,
        height: view.getUint16(WEBP_LOSSY_OFFSETS.height, true) & LAST_14_BITS,
      }
  }
}
