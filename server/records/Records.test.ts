/*
 * Plays matches of bots into a `Records` and checks what it hands out. `read` takes a download
 * apart again, so that the first test can follow the battle from sub-file to sub-file; the second
 * fills the memory limit to see what is dropped.
 */
import { unzipSync } from 'fflate'
import { expect, test } from 'vitest'
import { Message } from '#net/Message'
import type { Body } from '#server/answers'
import { botsPlan } from '#server/records/pastBattles'
import { Records } from '#server/records/Records'
import { Wire } from '#server/Wire'

function read(download: Uint8Array): { isLast: boolean; battleData: Body; pushes: [string, Body][] } {
  const bytes = Buffer.from(Object.values(unzipSync(download))[0])
  const blocks: Buffer[] = []
  // Byte 0 is the flag and bytes 1 to 4 are the end time, so the blocks begin at 5. The step uses
  // the block just pushed: one of 10 bytes at 5 fills 9 to 18, and the next begins at 19.
  for (let at = 5; at < bytes.length; at += 4 + blocks.at(-1)!.length) blocks.push(bytes.subarray(at + 4, at + 4 + bytes.readUInt32BE(at)))
  const pushes = blocks.slice(2).map((block) => Message.decode(block))
  return {
    isLast: bytes[0] === 1,
    battleData: JSON.parse(blocks[1].subarray(2).toString()),
    pushes: pushes.map(({ route, body }) => [String(route), JSON.parse(Buffer.from(body).toString())]),
  }
}

test('each sub-file goes on from its own snapshot, and the last ends as the match did', () => {
  const records = new Records(new Wire({}))
  const match = records.play('one', botsPlan(1, []), 1e12)
  const files = records.get('one')!.map(read)
  expect(files.map(({ isLast }) => isLast)).toEqual(files.map((_, i) => i + 1 === files.length))
  for (const [i, { battleData, pushes }] of files.entries()) {
    const frames = pushes.filter(([name]) => /FRAME|SETTLEMENT/.test(name)).map(([, { frameId }]) => frameId)
    // A snapshot bears the number of the frame before it: the second file has 882 and goes on with
    // 883.
    expect([battleData.frameId, frames]).toEqual([882 * i, frames.map((_, j) => 882 * i + j + 1)])
    const hp = new Map<number, number>(battleData.heroList.map(({ uid, attribs }: Body) => [uid, attribs.hp]))
    for (const [, body] of pushes.filter(([name, { hp }]) => name === 'BATTLE_ATTRIBS_UPDATE' && hp !== undefined)) hp.set(body.heroUid, body.hp)
    const players = (files[i + 1]?.battleData ?? match.snapshot()).heroList.slice(0, 6)
    expect(players.map(({ uid }: Body) => hp.get(uid))).toEqual(players.map(({ attribs }: Body) => attribs.hp))
  }
  expect(files.at(-1)?.pushes.at(-1)).toMatchObject(['BATTLE_SETTLEMENT', { frameId: match.frameId, teamResult: match.outcome?.teamResult }])
})

test('only the latest are kept, but those of running matches, too, and a promised one comes back', () => {
  const records = new Records(new Wire({}))
  records.promise('promised', () => botsPlan(1, []), 1e12)
  const { length } = records.get('promised')!
  records.append('running', { isLast: false, endTime: 0, loadData: {}, battleData: {}, pushes: [] })
  // Each is a quarter of the limit, so '3' pushes out the small promised record and '4' pushes out
  // '0'.
  for (let i = 0; i <= 4; i++) records.set(String(i), [new Uint8Array(1 << 25)])
  // 'promised' must come last: it is played anew, and storing it pushes out '1'.
  expect(['0', '1', 'running', 'promised'].map((name) => records.get(name)?.length)).toEqual([undefined, 1, 1, length])
})
