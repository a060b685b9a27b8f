/*
 * Checks the calls from the page to the phone's app, with a function in place of the app. Requests
 * and answers still pass through JSON both ways, and HostFiles runs on the same WebViewHost, so
 * its Base64 and its handling of absent values are covered too.
 */
import { expect, it } from 'vitest'
import { current } from '#platform/engine/current'
import { HostFiles } from '#platform/host/HostFiles'
import type { HostRequest } from '#platform/host/WebViewHost'
import { WebViewHost } from '#platform/host/WebViewHost'

const app = (answer: (request: HostRequest) => object) => new WebViewHost({ call: (text) => JSON.stringify(answer(JSON.parse(text))) })

it('tells the app the types of a call', () => {
  const echo = app((request) => ({ value: JSON.stringify(request.args) }))
  expect(JSON.parse(String(echo.call('AppActivity', 'any', 'text', '7', 7.9, true)))).toEqual([
    { type: 'text', value: '7' },
    { type: 'int', value: 7 },
    { type: 'bool', value: true },
  ])
})

it('reports a method that the app lacks, without its arguments, and goes on', () => {
  const errors: unknown[] = []
  current.report = (error) => errors.push(error)
  expect(app(() => ({ error: 'no such method' })).call('Voice', 'login', 'void', 'secret')).toBeNull()
  expect(errors.map(String)).toEqual(['Error: the host has no answer to Voice.login'])
})

it('carries large files of any bytes there and back', () => {
  const disk = new Map<unknown, unknown>()
  const files = new HostFiles(
    app(({ method, args: [path, data] }) => ({ value: method === 'write' ? !!disk.set(path.value, data.value) : disk.get(path.value) })),
  )
  // The values wrap at 256, and as 7 is odd, all 256 byte values occur. 200,000 bytes take seven
  // chunks of at most 32,768.
  const bytes = Uint8Array.from({ length: 200_000 }, (_, i) => i * 7)
  expect([files.writeBytes('/a', bytes), files.writeText('/b', '灯火'), files.writeText('/empty', '')]).toEqual([true, true, true])
  expect(Buffer.from(files.readBytes('/a')!).equals(bytes)).toBe(true)
  // An absent path gives undefined, which JSON leaves out, so it becomes null and stays distinct
  // from the empty text.
  expect([files.readText('/b'), files.readText('/empty'), files.readText('/missing')]).toEqual(['灯火', '', null])
})
