/**
 * Runs in the pages of `npm start`. When Vite's client loses its connection, it loads the page anew: whose phone has slept or changed its network would
 * stand before the login, and a bot would play his match. So it is kept waiting until there is something new to load.
 */

import type { HotPayload } from 'vite/types/hmrPayload.js'

const PAUSE_MS = 1000

const generation = document.querySelector<HTMLMetaElement>('meta[name="vite-bundled-dev-generation"]')?.content

import.meta.hot?.on('vite:ws:disconnect', ({ webSocket }) => somethingNew(webSocket.url))

async function somethingNew(url: string): Promise<void> {
  const token = new URL(url).searchParams.get('token')
  while (!(await hearsOfChange(url))) {
    // Another start of the server has another token, and refuses the connection; without a network nobody answers.
    const reply = await fetch(`/running/${token}`).catch(() => null)
    if ((await reply?.text()) === 'false') return
    await new Promise((resolve) => setTimeout(resolve, PAUSE_MS))
  }
}

/** Whether the code or the content has changed before this connection ends, too. */
function hearsOfChange(url: string): Promise<boolean> {
  const socket = new WebSocket(url, 'vite-hmr')
  // Asks what has changed meanwhile.
  socket.onopen = () => socket.send(JSON.stringify({ type: 'custom', event: 'vite:client-connected', data: {} }))
  return new Promise((resolve) => {
    socket.onclose = () => resolve(false)
    socket.onmessage = ({ data }) => {
      const news: HotPayload = JSON.parse(data)
      if (news.type === 'full-reload' || ('gen' in news && news.gen > Number(generation))) resolve(true)
    }
  })
}
