import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { LogoutReason } from '../../../src/login/logoutReasons'
import { MAX_ROLES, RoleSummary, UNDELETABLE_FROM_LEVEL } from '../../../src/login/RoleSummary'
import type { ByteArray } from '../../../src/net/ByteArray'
import { message } from '../../../src/net/message'
import { filled, i8, i16, i32, num64, str } from '../../../src/net/wire'
import { sendDate, TIME_ZONE } from '../Calendar'
import { findServer } from '../gameServers'
import { findNickRefusal } from '../names'
import type { Player } from '../Player'
import { isSigned, nameWithoutPrefix } from '../platformLogin'
import type { Role } from '../Role'
import type { World } from '../World'

const PROTOCOL_VERSION = 46
const CAREERS = [1, 2]

export const loginRequest = message(ProtocolCodes.ACCOUNT_LOGIN, {
  serverId: i16,
  time: i32,
  // The sandbox ignores the next four fields.
  cm: i8,
  roleId: num64,
  isImei: i8,
  orderMD5Type: i8,
  account: str,
  sign: str,
})
export const roleCreationRequest = message(ProtocolCodes.ACCOUNT_CREATE, {
  career: i8,
  serverId: i32,
  nick: str,
})

/** Login, and the roles of an account. */
export default function addAccounts(world: World) {
  world.register(ProtocolCodes.ACCOUNT_LOGIN, (player, input) => login(world, player, input))
  world.register(ProtocolCodes.ACCOUNT_CREATE, (player, input) => createRole(world, player, input))
  world.register(ProtocolCodes.ACCOUNT_SELECT, (player, input) => selectRole(world, player, input))
  world.register(ProtocolCodes.ACCOUNT_DELETE, (player, input) => deleteRole(world, player, input))
  world.register(ProtocolCodes.LOGOUT, player => player.close())
}

function login(world: World, player: Player, input: ByteArray) {
  const { serverId, time, account, sign } = loginRequest.read(input)
  if (account === '' || !isSigned(account, time, sign)) return kick(player, LogoutReason.wrongLogin)
  if (findServer(serverId)?.trouble === 'silent') return
  player.account = account
  player.serverId = serverId
  sendRoles(world, player)
}

function createRole(world: World, player: Player, input: ByteArray) {
  const { career, nick: typedNick } = roleCreationRequest.read(input)
  const nick = typedNick.trim()
  const refusal = findCreationRefusal(world, player, career, nick)
  if (refusal) return answerRoleCreation(player, refusal)
  const { id } = world.addRole(player.account, player.serverId, nick, career)
  answerRoleCreation(player, '', id)
}

function findCreationRefusal(world: World, player: Player, career: number, nick: string) {
  if (player.account === '' || !CAREERS.includes(career)) return '创建角色失败'
  if (rolesOf(world, player).length >= MAX_ROLES) return '角色数量已满'
  return findNickRefusal(world, nick)
}

function answerRoleCreation(player: Player, refusal: string, roleId = 0) {
  player.send(ProtocolCodes.ACCOUNT_CREATE, out => {
    out.writeBoolean(refusal === '')
    out.writeString(refusal)
    out.writeNumber(roleId)
  })
}

function selectRole(world: World, player: Player, input: ByteArray) {
  const role = findOwnRole(world, player, input.readNumber())
  if (!role || player.role) return
  const formerSession = world.findPlayer(role.id)
  if (formerSession) {
    kick(formerSession, LogoutReason.otherLogin)
    // Ends the former session now instead of waiting until its connection closes: features have to save it before the
    // role enters again.
    world.disconnect(formerSession)
  }
  player.send(ProtocolCodes.LOGIN, out => {
    out.writeShort(PROTOCOL_VERSION)
    out.writeInt(world.openTime)
    out.writeByte(TIME_ZONE)
    // The length of a list that the client skips.
    out.writeShort(0)
    out.writeNumber(role.id)
    role.self.writeTo(out)
    out.writeInt(role.mapId)
    out.writeInt(role.createTime)
    out.writeInt(role.levelUpTime)
    // The time at which the server was merged with another one: never.
    out.writeInt(0)
  })
  sendDate(world, player)
  world.enter(player, role)
}

function deleteRole(world: World, player: Player, input: ByteArray) {
  const role = findOwnRole(world, player, input.readNumber())
  if (!role) return
  const refusal = findDeletionRefusal(role)
  if (!refusal) return world.deleteRole(role)
  player.tip(refusal)
  // The client has already removed the role from its list. This reply brings it back.
  sendRoles(world, player)
}

function findDeletionRefusal({ id, self, world }: Role) {
  if (world.findPlayer(id)) return '该角色正在游戏中，无法删除'
  return self.level >= UNDELETABLE_FROM_LEVEL ? `${UNDELETABLE_FROM_LEVEL}级以上的角色无法删除` : undefined
}

function sendRoles(world: World, player: Player) {
  const roles = rolesOf(world, player)
  const needsNewerClient = findServer(player.serverId)?.trouble === 'version'
  player.send(ProtocolCodes.ACCOUNT_USER, out => {
    out.writeShort(needsNewerClient ? PROTOCOL_VERSION + 1 : PROTOCOL_VERSION)
    out.writeShort(roles.length)
    for (const role of roles) describeRole(role).writeTo(out)
  })
}

function describeRole({ id, account, self }: Role) {
  return filled(RoleSummary, {
    userId: id,
    level: self.level,
    userName: account,
    nickName: self.nick,
    serverId: self.serverId,
    career: self.career,
    xianwei: self.xianwei,
  })
}

function rolesOf(world: World, { account, serverId }: Player) {
  // A player who logs in through the platform also gets the roles that were created under the same name without it.
  const accounts = [account, nameWithoutPrefix(account)]
  return [...world.roles.values()].filter(
    role => accounts.includes(role.account) && role.self.serverId === serverId,
  )
}

function findOwnRole(world: World, player: Player, roleId: number) {
  return rolesOf(world, player).find(role => role.id === roleId)
}

function kick(player: Player, reason: number) {
  player.send(ProtocolCodes.LOGOUT, out => out.writeByte(reason))
  player.close()
}
