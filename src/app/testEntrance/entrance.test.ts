/*
 * Boots the entrance scene on headless ports, then drives it by writing to edit boxes and emitting
 * clicks. The steps depend on their order, since the stored choices and the typed password carry
 * over from one to the next.
 */
import { expect, test } from 'vitest'
import { WebTestEntrance } from '#app/testEntrance/WebTestEntrance'
import { Config } from '#common/Config'
import { app } from '#platform/engine/App'
import { registerScene } from '#platform/engine/scenes'
import { EditBox } from '#platform/engine/widgets/EditBox'
import { headlessPorts } from '#platform/headless/index'

const ports = headlessPorts()
registerScene('main', () => {})
registerScene('entrance', (root) => void root.addComponent(WebTestEntrance))

const node = (path: string) => app.scene.find(`sheet/${path}`)!
const box = (name: string) => node(`form/${name}Line/${name}`).getComponent(EditBox)!

test('the choices are kept and go into the run, but a password never to an unencrypted host', () => {
  // Presets count from zero, so 5 is the sixth; in the default list it has port 41100 and both
  // table addresses.
  ports.storage.setItem('SERVER_TOGGLE_CLICK', '5')
  app.boot(ports, 'entrance')
  ports.clock.frame()
  ports.clock.frame()
  expect([box('uid').string, box('port').string]).toEqual(['1000', '41100'])
  node('preset5/relConfigTog').emit('click')
  expect(['CONFIG_TOGGLE_CLICK', 'REL_CONFIG_TOGGLE_CLICK'].map((key) => ports.storage.getItem(key))).toEqual(['-1', '5'])

  box('pwd').string = 'secret'
  box('server').string = '10.0.0.1'
  node('form/btnLogin').emit('click')
  expect([Config.pwd, node('form/warning').active]).toEqual(['', true])
  // The password isn't typed again, so its box has to keep it through the first login for the
  // second one to pass it on.
  node('preset5/serverToggle').emit('click')
  node('form/btnLogin').emit('click')
  expect([Config.pwd, Config.serverPort, Config.remoteDataConfigUrl]).toEqual(['secret', 41100, expect.stringContaining('/rel/')])
})
