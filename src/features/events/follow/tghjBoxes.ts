/** The two boxes among the illusions, as messages number them. */
export interface IllusionBox {
  readonly type: number
  readonly title: string
  readonly keyIcon: string
  /** The floor from which on it can be opened. */
  readonly floor: number
  /** By which number the follow panel's layout calls it. */
  readonly name: number
}

export const illusionBoxes: readonly IllusionBox[] = [
  { type: 1, title: '铜宝箱', keyIcon: 'icon/ui_keyIcon1.png', floor: 2, name: 1 },
  { type: 2, title: '金宝箱', keyIcon: 'icon/ui_keyIcon3.png', floor: 5, name: 3 },
]
