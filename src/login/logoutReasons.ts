/** The known reasons for which the server ends a connection. */
export const LogoutReason = { otherLogin: 1, wrongLogin: 2 } as const

/** Texts that follow the message about the lost connection, in a line of their own. */
export const logoutReasonTexts: Readonly<Record<number, string>> = {
  [LogoutReason.otherLogin]: '\n您的账号已在别处登录',
  [LogoutReason.wrongLogin]: '\n账号验证失败',
}
