/** The format of recorded battles, and records made out of a script of pushes. */
import { zipSync } from 'fflate'
import { BattleServerRoute } from '#common/define/BattleServerRoute'
import { Message } from '#net/Message'
import { MessageType, Protocol } from '#net/Protocol'
import type { Body } from '#server/answers'
import { Wire } from '#server/Wire'

export type Push = [route: string, body: Body]

export interface BattleScript {
  frames: number
  loadData: Body
  /** The battle as it stands before that frame: playing can begin at every sub-file. */
  battleData(frameId: number): Body
  /** What happens in that frame; the push that closes it is added. Frames count from 1. */
  pushes(frameId: number): Push[]
  /** Seconds of the servers' clock. */
  endTime?: number
  /** At first those of half a minute. */
  framesPerFile?: number
}

export interface SubFile {
  isLast: boolean
  /** Seconds of the servers' clock; 0 while the battle runs. */
  endTime: number
  loadData: Body
  /** The battle as it stands before the first push. */
  battleData: Body
  pushes: readonly Push[]
}

/** Half a minute. */
export const FRAMES_PER_FILE = 882

/** The downloads, the first for "&id=1". */
export function recordBattle(script: BattleScript): Uint8Array[] {
  return writeSubFiles(script).map(zipSubFile)
}

/** `index` counts from 0. */
export function zipSubFile(bytes: Uint8Array, index: number): Uint8Array {
  return zipSync({ [`${index + 1}.bin`]: bytes }, { level: 3 })
}

export function writeSubFiles(script: BattleScript): Uint8Array[] {
  const wire = new Wire({})
  const { frames, loadData, endTime = 0, framesPerFile = FRAMES_PER_FILE } = script
  const files: Uint8Array[] = []
  for (let first = 1; first <= frames; first += framesPerFile) {
    const last = Math.min(frames, first + framesPerFile - 1)
    const file = { isLast: last === frames, endTime, loadData, battleData: script.battleData(first), pushes: [] as Push[] }
    for (let frameId = first; frameId <= last; frameId++) file.pushes.push(...script.pushes(frameId), [BattleServerRoute.BATTLE_BRO_FRAME, { frameId }])
    files.push(writeSubFile(file, wire))
  }
  return files
}

export function writeSubFile({ isLast, endTime, loadData, battleData, pushes }: SubFile, wire: Wire): Uint8Array {
  const header = [whole(Number(isLast), 1), whole(endTime, 4), block(loadData), block(battleData)]
  return Buffer.concat([...header, ...pushes.map((push) => counted(encode(push, wire), 4))])
}

function encode([route, body]: Push, wire: Wire): Uint8Array {
  const code = wire.codeOf(route)
  return Message.encode(0, MessageType.TYPE_PUSH, code !== undefined, code ?? route, wire.write(route, body))
}

function block(record: Body): Buffer {
  return counted(counted(Protocol.strencode(JSON.stringify(record)), 2), 4)
}

function counted(bytes: Uint8Array, width: number): Buffer {
  return Buffer.concat([whole(bytes.length, width), bytes])
}

/** Throws for a number that doesn't fit. */
function whole(value: number, width: number): Buffer {
  const bytes = Buffer.alloc(width)
  bytes.writeUIntBE(value, 0, width)
  return bytes
}
