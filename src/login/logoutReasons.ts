/** The known reasons for which the server ends a connection. */
export const LogoutReason = { otherLogin: 1, wrongLogin: 2 } as const

const TEXT_BY_REASON: Readonly<Record<number, string>> = {
  [LogoutReason.otherLogin]: '\n您的账号已在别处登录',
  [LogoutReason.wrongLogin]: '\n账号验证失败',
}

/** The end of the message about the lost connection. Unknown reasons appear as their number. */
export function describeLogoutReason(reason: number | null) {
  if (!reason) return ''
  return TEXT_BY_REASON[reason] ?? `(${reason})`
}
