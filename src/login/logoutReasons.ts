/** Why the server sends a player away, as far as its numbers are known. */
export const LogoutReason = { otherLogin: 1, wrongLogin: 2 } as const

/** In a line of their own, below what has happened. */
export const logoutReasons: Readonly<Record<number, string>> = {
  [LogoutReason.otherLogin]: '\n您的账号已在别处登录',
  [LogoutReason.wrongLogin]: '\n账号验证失败',
}
