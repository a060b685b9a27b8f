/*
 * Feeds one variable at a time to the check of build settings.
 */
import { expect, it } from 'vitest'
import { settingsFault } from './settingsFault'

it.each([
  ['VITE_GATE_HOST', 'gate.example.com', 'gate.example.com:2001'],
  ['VITE_GATE_HOST', '[2001:db8::7]', 'https://gate.example.com'],
  ['VITE_WORD_SERVICE', 'https://words.example.com', 'words.example.com'],
  ['VITE_TEST_ACCOUNT_IOS', '{"uid":"1"}', 'uid=1'],
])('%s: a build accepts "%s" and refuses "%s" with a sentence', (name, good, bad) => {
  expect(settingsFault({ [name]: good })).toBeUndefined()
  // The sentence has to begin with the variable's full name and quote the refused value, so that
  // whoever builds can find it.
  expect(settingsFault({ [name]: bad })).toMatch(new RegExp(`^${name} has to be .*"${bad}"`))
})
