/** The buttons of an alert. */
export const AlertKind = {
  ok: 1,
  okOrCancel: 2,
  yesOrNo: 3,
  teamOrAlone: 4,
  shopOrTraining: 5,
  goOrGiveUp: 6,
} as const
