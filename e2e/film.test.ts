/*
 * Drives a real browser against a local server on a free port: the player page must loop the
 * sample film, and must leave the video without a source for an address on another host.
 */
import { expect, test } from 'vitest'
import { FILM_SECONDS } from '#content/films/film'
import { startLocalServer } from '#server/index'
import { launchBrowser } from './findBrowser'
import { openPage } from './Visitor'

test('the sample film plays to its end and starts again, in the player page of the local server', async () => {
  const server = await startLocalServer({ port: 0, host: '127.0.0.1', log: () => {} })
  const browser = await launchBrowser([])
  try {
    const page = await openPage(browser)
    const folder = `http://127.0.0.1:${server.ports.gate}/app_remote_assets/`
    await page.goto(`${folder}video.html?url=${encodeURIComponent(`${folder}skillVideo/any.mp4?ver=1`)}`)
    const video = "document.querySelector('video')"
    await page.waitForFunction(`${video}.currentTime > ${FILM_SECONDS - 2}`)
    // Within one pass the time grows, so a value below the mark just passed means that the film
    // began again.
    await page.waitForFunction(`${video}.currentTime < ${FILM_SECONDS - 2}`)
    expect(await page.evaluate(`[${video}.duration, ${video}.videoWidth]`)).toEqual([FILM_SECONDS, 640])

    await page.goto(`${folder}video.html?url=${encodeURIComponent('http://elsewhere.example.com/film.mp4')}`)
    expect(await page.evaluate(`${video}.src`)).toBe('')
  } finally {
    await browser.close()
    await server.close()
  }
})
