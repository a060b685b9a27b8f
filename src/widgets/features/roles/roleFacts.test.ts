/*
 * Checks that a role still gets a skin object when the tables lack its skin.
 */
import { expect, test } from 'vitest'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { fill } from '#tables/testing'
import { defaultSkinOf } from '#widgets/features/roles/roleFacts'

test('a role whose skin the tables lack has one without pictures', () => {
  // The role names skin 7 but the table holds only 8.
  fill('role', [{ id: 1, skinList: [7] }])
  fill('skin', [{ id: 8, imgRes: 'b' }])
  const skin = defaultSkinOf(RoleConfig.inst.getTypeData(1)!)
  expect([skin.smallIcon, skin.bigIcon, skin.roleBtnIcon]).toEqual(['', '', ''])
})
