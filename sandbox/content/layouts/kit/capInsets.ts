/** The pixel at which each frame is stretched, from its upper left corner. `sandbox/art/README.md` lists the frames. */
const STRETCHED_PIXELS: Readonly<Record<string, readonly [x: number, y: number]>> = {
  'board/ui_panelBoard': [60, 60],
  'board/ui_plainBoard': [60, 60],
  'board/ui_innerBoard': [30, 30],
  'board/ui_board3': [20, 20],
  'board/ui_board6': [40, 40],
  'board/ui_board7': [30, 30],
  'board/ui_board8': [30, 30],
  'board/ui_board9': [20, 20],
  'board/ui_board11': [51, 18],
  'board/ui_board15': [15, 15],
  'board/ui_paperBoard': [40, 40],
  'board/ui_blackBoard': [4, 4],
  'board/ui_nightBoard': [4, 160],
  'board/ui_shadeBoard': [4, 40],
  'board/ui_alphaBoard': [4, 4],
  'board/ui_chatBoard': [10, 38],
  'board/ui_chatBoard1': [30, 38],
  'board/ui_chatBoard2': [30, 38],
  'board/ui_voiceBoard1': [30, 22],
  'board/ui_voiceBoard2': [10, 22],
  'btn/ui_btn1_1': [20, 27],
  'btn/ui_btn1_2': [20, 27],
  'btn/ui_btn1_3': [20, 27],
  'btn/ui_btn1_4': [20, 27],
  'bar/ui_bar17': [65, 16],
  'bar/ui_bar22': [158, 21],
  'bar/ui_barBg': [40, 10],
  'bar/ui_newlyBar1': [10, 43],
  'bar/ui_newlyBar2': [30, 16],
}

export function capInsets(frame: string) {
  const place = STRETCHED_PIXELS[frame]
  if (!place) throw new Error(`The frame "${frame}" cannot be stretched`)
  return place
}
