/*
 * Guards the shared constants against clashing values: one test collects duplicates within each
 * vocabulary, the other checks that flag values occupy separate bits.
 */
import { expect, test } from 'vitest'
import { BattleServerRoute } from '#common/define/BattleServerRoute'
import * as Enums from '#common/define/Enums'
import { GuideClientBattleRoute } from '#common/define/GuideClientBattleRoute'
import { GuideDefine } from '#common/define/GuideDefine'
import { MainNotes } from '#common/define/MainNotes'
import { SoundEnum } from '#common/define/SoundEnum'
import { StatusDefine } from '#common/define/StatusDefine'
import { UIDefine } from '#common/define/UIDefine'

/** Members that mean the same as another one. */
const SAME_ON_PURPOSE = new Set(['DISPLAY_TYPE.BATTLEGROUND'])

test('no two members of a vocabulary share a value, so that a listener never hears the wrong one', () => {
  const vocabularies = { ...Enums, BattleServerRoute, GuideClientBattleRoute, GuideDefine, MainNotes, SoundEnum, StatusDefine, UIDefine }
  // Clashes are gathered first, so one failing run names them all.
  const shared: string[] = []
  for (const [name, members] of Object.entries(vocabularies)) {
    // A fresh map per vocabulary lets different ones reuse a number, as `SURE` and `H_LEFT` both
    // do with 1.
    const owner = new Map<unknown, string>()
    for (const [member, value] of Object.entries(members)) {
      // Numeric enumerations also hold their names by number.
      if (/^-?\d+$/.test(member) || SAME_ON_PURPOSE.has(`${name}.${member}`)) continue
      if (owner.has(value)) shared.push(`${name}: ${owner.get(value)} and ${member}`)
      // Overwrites the earlier owner, so a third member with the same value is reported against
      // the second.
      owner.set(value, member)
    }
  }
  expect(shared).toEqual([])
})

test('bits of alerts and alignments combine without touching each other', () => {
  const { AlertBtnType, AlignType } = Enums
  expect(AlertBtnType.SURE | AlertBtnType.CANCEL).toBe(3)
  const sides = [AlignType.H_LEFT, AlignType.H_RIGHT, AlignType.V_TOP, AlignType.V_BOTTOM, AlignType.H_CENTER, AlignType.CENTER]
  // OR equals the sum only while no bit repeats: here both give 31, whereas two members of 4 would
  // add 8 but OR to 4. `CENTER` is 0 and changes neither side.
  expect(sides.reduce((all, bit) => all | bit)).toBe(sides.reduce((all, bit) => all + bit))
})
