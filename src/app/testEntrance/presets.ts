import { settings } from '#common/settings'

/** A gate server with the addresses of its tables. Without an address, the tables of this build are used. */
export interface ServerPreset {
  name: string
  devIp: string
  devPort: string
  devConfig?: string
  relConfig?: string
}

/** The screen has room for twenty. */
export const configData: ServerPreset[] = settings.testServers ?? [
  { name: '测试服', devIp: settings.gateHost, devPort: String(settings.gatePort) },
  { name: '正式服', devIp: 'gate.wispwold.example.com', devPort: '2001' },
  { name: '外网测试', devIp: 'test.wispwold.example.com', devPort: '1100' },
  { name: 'H5测试', devIp: 'h5test.wispwold.example.com', devPort: '1100' },
  { name: 'H5正式', devIp: 'h5.wispwold.example.com', devPort: '2002' },
  {
    name: '日志服',
    devIp: 'log.wispwold.example.com',
    devPort: '41100',
    devConfig: 'https://log.wispwold.example.com/tables/dev/',
    relConfig: 'https://log.wispwold.example.com/tables/rel/',
  },
]
