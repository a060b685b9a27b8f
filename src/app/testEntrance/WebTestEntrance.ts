import { addBackground, addNode, addPanel, addText, colors, makeButton } from '#app/entranceViews'
import { addToggle, Field } from '#app/testEntrance/controls'
import { configData } from '#app/testEntrance/presets'
import { Config } from '#common/Config'
import { isSecureHost } from '#common/hosts'
import { app } from '#platform/engine/App'
import { NodeComponent } from '#platform/engine/NodeComponent'
import type { SceneNode } from '#platform/engine/SceneNode'
import { storage } from '#platform/engine/storage'

const FIELDS = {
  uid: 'UID：',
  server: 'Server：',
  port: 'Port：',
  remoteConfig: '配置目录：',
  pwd: '接管密码：',
  pid: 'PID：',
  wss: 'accountID：',
  scoketType: '协议：',
}

/** Columns of toggles. `key`: where the chosen row is stored on the device. */
const SERVER = 'SERVER_TOGGLE_CLICK'
const DEV_TABLES = 'CONFIG_TOGGLE_CLICK'
const REL_TABLES = 'REL_CONFIG_TOGGLE_CLICK'
const COLUMNS = [
  { key: SERVER, name: 'serverToggle', title: '服务器 Dev', x: -210 },
  { key: DEV_TABLES, name: 'configToggle', title: '配置表 Dev', x: -100 },
  { key: REL_TABLES, name: 'relConfigTog', title: '配置表 rel', x: 10 },
]

/** The chosen row of a column; -1: none. */
function chosen(key: string): number {
  const index = Number.parseInt(storage.getItem(key) ?? '', 10)
  return configData[index] ? index : -1
}

/** Testers choose server and account here before the game starts. */
export class WebTestEntrance extends NodeComponent {
  private readonly fields = {} as Record<keyof typeof FIELDS, Field>
  private readonly ticks: { key: string; index: number; tick: SceneNode }[] = []
  declare private warning: SceneNode

  override start(): void {
    addBackground(this.node)
    const sheet = addPanel(this.node, 'sheet', 1240, 690, colors.paper)
    this.addForm(sheet)
    this.addPresets(sheet)
    this.fields.uid.text = app.ports.page?.query('uid') || storage.getItem('dev_uid') || '1000'
    this.fields.pid.text = Config.pid
    this.choose(SERVER, Math.max(0, chosen(SERVER)))
    if (chosen(REL_TABLES) >= 0) this.choose(REL_TABLES, chosen(REL_TABLES))
    else this.choose(DEV_TABLES, Math.max(0, chosen(DEV_TABLES)))
  }

  private addForm(sheet: SceneNode): void {
    const form = addNode(sheet, 'form')
    form.x = 420
    for (const [i, name] of (Object.keys(FIELDS) as (keyof typeof FIELDS)[]).entries()) this.fields[name] = new Field(form, name, FIELDS[name], 290 - i * 62)
    this.warning = addText(form, 'warning', '接管密码只能经加密连接发送', 20, colors.ink, -200)
    this.warning.active = false
    const login = makeButton(colors.lamp, 'Login v3')
    login.name = 'btnLogin'
    login.y = -270
    login.on('click', () => this.logIn())
    form.addChild(login)
  }

  private addPresets(sheet: SceneNode): void {
    const step = Math.min(62, 610 / configData.length)
    for (const { title, x } of COLUMNS) addText(sheet, 'heading', title, 18, colors.ink, 310).x = x
    for (const [index, { name, devIp }] of configData.entries()) {
      const row = addNode(sheet, `preset${index}`, 290 - step * (index + 0.5))
      addText(row, 'nameLab', name, 20, colors.ink).x = -555
      addText(row, 'ipLab', devIp, 16, colors.ink).x = -375
      for (const { key, name, x } of COLUMNS)
        this.ticks.push({ key, index, tick: addToggle(row, name, x, Math.min(44, step - 4), () => this.choose(key, index)) })
    }
  }

  private choose(column: string, row: number): void {
    const { devIp, devPort, devConfig, relConfig } = configData[row]
    const { server, port, remoteConfig } = this.fields
    storage.setItem(column, String(row))
    if (column === SERVER) {
      server.text = devIp
      port.text = devPort
    } else {
      storage.setItem(column === DEV_TABLES ? REL_TABLES : DEV_TABLES, '-1')
      remoteConfig.text = (column === DEV_TABLES ? devConfig : relConfig) ?? ''
    }
    for (const { key, index, tick } of this.ticks) tick.active = chosen(key) === index
  }

  private logIn(): void {
    const { uid, server, port, remoteConfig, pid, pwd, wss, scoketType } = this.fields
    // The password gives access to other people's accounts, so it is only sent over an encrypted connection.
    this.warning.active = !!pwd.text && !isSecureHost(server.text) && !['localhost', '127.0.0.1'].includes(server.text)
    if (this.warning.active) return
    storage.setItem('dev_uid', uid.text)
    Config.uid = uid.text
    Config.serverHost = server.text
    Config.serverPort = Number.parseInt(port.text, 10)
    Config.remoteDataConfigUrl = remoteConfig.text.trim()
    Config.pid = pid.text
    Config.pwd = pwd.text
    Config.wss = wss.text
    Config.accountID = Number(wss.text) || 0
    Config.scoketType = scoketType.text
    app.loadScene('main')
  }
}
