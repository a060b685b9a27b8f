/** The page's way into the client. */
import '#app/client'
import { browserPorts } from '#platform/browser/index'
import { app } from '#platform/engine/App'

// biome-ignore lint/style/noRestrictedGlobals: the page hands its canvas over here
const page = document
const canvas = page.getElementById('game') as HTMLCanvasElement

browserPorts(canvas).then(
  (ports) => app.boot(ports, 'gameEntrance'),
  (error) => {
    console.error(error)
    // Without a renderer there is nothing of our own to say it with.
    const words = page.createElement('p')
    words.textContent = '浏览器无法显示游戏画面，请更新浏览器或换一个浏览器再试。'
    words.style.cssText = 'margin:40vh auto;text-align:center;color:#fbf0d8;font:22px sans-serif'
    canvas.replaceWith(words)
  },
)
