import { expect, it } from 'vitest'
import { startClient } from '#app/testing'

it('starts', async () => {
  const { errors } = await startClient()
  expect(errors).toEqual([])
})
