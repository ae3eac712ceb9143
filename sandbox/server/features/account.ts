import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { LogoutReason } from '../../../src/login/logoutReasons'
import { MAX_ROLES, RoleSummary, UNDELETABLE_FROM_LEVEL } from '../../../src/login/RoleSummary'
import type { ByteArray } from '../../../src/net/ByteArray'
import { filled } from '../../../src/net/wire'
import { sendDate, TIME_ZONE } from '../Calendar'
import { findServer } from '../gameServers'
import { findNickRefusal } from '../names'
import type { Player } from '../Player'
import { isSigned, typedName } from '../platformLogin'
import type { Role } from '../Role'
import type { World } from '../World'

const PROTOCOL_VERSION = 46
const CAREERS = [1, 2]

/** Login, and the roles of an account. */
export default function addAccounts(world: World) {
  world.register(ProtocolCodes.ACCOUNT_LOGIN, (player, input) => login(world, player, input))
  world.register(ProtocolCodes.ACCOUNT_CREATE, (player, input) => createRole(world, player, input))
  world.register(ProtocolCodes.ACCOUNT_SELECT, (player, input) => selectRole(world, player, input))
  world.register(ProtocolCodes.ACCOUNT_DELETE, (player, input) => deleteRole(world, player, input))
  world.register(ProtocolCodes.LOGOUT, player => player.close())
}

function login(world: World, player: Player, input: ByteArray) {
  const serverId = input.readShort()
  const time = input.readInt()
  // Not needed: `cm`, the role's id, `isImei` and `orderMD5Type`.
  input.readByte()
  input.readNumber()
  input.readByte()
  input.readByte()
  const account = input.readString()
  const sign = input.readString()
  if (account === '' || !isSigned(account, time, sign)) return kick(player, LogoutReason.wrongLogin)
  if (findServer(serverId)?.trouble === 'silent') return
  player.account = account
  player.serverId = serverId
  sendRoles(world, player)
}

function createRole(world: World, player: Player, input: ByteArray) {
  const career = input.readByte()
  // The server is known since the login.
  input.readInt()
  const nick = input.readString().trim()
  const refusal = refuseRole(world, player, career, nick)
  if (refusal) return answerCreation(player, refusal)
  const { id } = world.addRole(player.account, player.serverId, nick, career)
  answerCreation(player, '', id)
}

function refuseRole(world: World, player: Player, career: number, nick: string) {
  if (player.account === '' || !CAREERS.includes(career)) return '创建角色失败'
  if (rolesOf(world, player).length >= MAX_ROLES) return '角色数量已满'
  return findNickRefusal(world, nick)
}

function answerCreation(player: Player, refusal: string, roleId = 0) {
  player.send(ProtocolCodes.ACCOUNT_CREATE, out => {
    out.writeBoolean(refusal === '')
    out.writeString(refusal)
    out.writeNumber(roleId)
  })
}

function selectRole(world: World, player: Player, input: ByteArray) {
  const role = findOwnRole(world, player, input.readNumber())
  if (!role || player.role) return
  const other = world.findPlayer(role.id)
  if (other) {
    kick(other, LogoutReason.otherLogin)
    // Ends the former session first, so that what it leaves behind is saved before the role enters again.
    world.disconnect(other)
  }
  player.send(ProtocolCodes.LOGIN, out => {
    out.writeShort(PROTOCOL_VERSION)
    out.writeInt(world.openTime)
    out.writeByte(TIME_ZONE)
    // An empty list that the client skips
    out.writeShort(0)
    out.writeNumber(role.id)
    role.self.writeTo(out)
    out.writeInt(role.mapId)
    out.writeInt(role.createTime)
    out.writeInt(role.levelUpTime)
    // When the server was merged with another one: never
    out.writeInt(0)
  })
  sendDate(world, player)
  world.enter(player, role)
}

/** The client has already removed the role from its list, so it only needs a new one after a refusal. */
function deleteRole(world: World, player: Player, input: ByteArray) {
  const role = findOwnRole(world, player, input.readNumber())
  if (!role) return
  const isPlayed = world.findPlayer(role.id) !== undefined
  if (!isPlayed && role.self.level < UNDELETABLE_FROM_LEVEL) return world.deleteRole(role)
  player.tip(isPlayed ? '该角色正在游戏中，无法删除' : `${UNDELETABLE_FROM_LEVEL}级以上的角色无法删除`)
  sendRoles(world, player)
}

function sendRoles(world: World, player: Player) {
  const isOld = findServer(player.serverId)?.trouble === 'version'
  player.send(ProtocolCodes.ACCOUNT_USER, out => {
    out.writeShort(isOld ? PROTOCOL_VERSION + 1 : PROTOCOL_VERSION)
    const roles = rolesOf(world, player)
    out.writeShort(roles.length)
    for (const role of roles) summaryOf(role).writeTo(out)
  })
}

function summaryOf({ id, account, self }: Role) {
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
  // A player who logs in through the platform also finds the roles that were made under the same typed name.
  const accounts = [account, typedName(account)]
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
