/** A box of the palace of illusions. */
export interface IllusionBox {
  /** The number of the box in messages. */
  readonly type: number
  readonly title: string
  readonly keyIcon: string
  /** The lowest floor on which it can be opened. */
  readonly floor: number
  /** The number of the box in the layout of the follow panel. */
  readonly layoutNumber: number
}

export const illusionBoxes: readonly IllusionBox[] = [
  { type: 1, title: '铜宝箱', keyIcon: 'icon/ui_keyIcon1.png', floor: 2, layoutNumber: 1 },
  { type: 2, title: '金宝箱', keyIcon: 'icon/ui_keyIcon3.png', floor: 5, layoutNumber: 3 },
]
