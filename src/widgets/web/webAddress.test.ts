/*
 * Only a path with a single leading slash gets the host; full addresses, those beginning with two
 * slashes and empty ones stay as they are.
 */
import { expect, it, vi } from 'vitest'
import { netSettings } from '#net/netSettings'
import { webAddress } from '#widgets/web/webAddress'

it('adds the host of this build to addresses without one', () => {
  vi.spyOn(netSettings, 'webResourceHost', 'get').mockReturnValue('http://192.0.2.7:2001')
  const others = ['https://res.example.com/a.png', '//res.example.com/a.png', '']
  expect(['/avatar?skin=10101', ...others].map(webAddress)).toEqual(['http://192.0.2.7:2001/avatar?skin=10101', ...others])
})
