/** Makes a recorded battle out of a script of pushes, as a battle server writes it while it plays. */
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

const FRAME_MS = 34
const FILE_MS = 30_000

/** The downloads, the first for "&id=1". */
export function recordBattle(script: BattleScript, wire?: Wire): Uint8Array[] {
  return writeSubFiles(script, wire).map((bytes, i) => zipSync({ [`${i + 1}.bin`]: bytes }))
}

export function writeSubFiles(script: BattleScript, wire = new Wire({})): Uint8Array[] {
  const { frames, loadData, endTime = 0, framesPerFile = Math.round(FILE_MS / FRAME_MS) } = script
  const files: Uint8Array[] = []
  for (let first = 1; first <= frames; first += framesPerFile) {
    const last = Math.min(frames, first + framesPerFile - 1)
    const parts = [whole(last === frames ? 1 : 0, 1), whole(endTime, 4), block(loadData), block(script.battleData(first))]
    for (let frameId = first; frameId <= last; frameId++) {
      const pushes: Push[] = [...script.pushes(frameId), [BattleServerRoute.BATTLE_BRO_FRAME, { frameId }]]
      parts.push(...pushes.map((push) => counted(encode(push, wire), 4)))
    }
    files.push(Buffer.concat(parts))
  }
  return files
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
