import { StatusDefine } from '#common/define/StatusDefine'
import { sample } from '../sample'

const shown = { showArea: 1 }

/** A status has the id of the skill that gives it. An `icon` is a meaning of `ui/kit/icons.ts`. */
export default sample(
  'status',
  [
    { ...shown, id: 1011, name: '失明', icon: 'blind', desc: '什么也看不见，还剩{0}秒', keepTime: 2000, clientRule: [StatusDefine.STATUS_TYPE_VIEW] },
    { ...shown, id: 1031, name: '踏浪', icon: 'fast', desc: '跑得更快，还剩{0}秒', keepTime: 3000, startEffect: 1031 },
    { ...shown, id: 1041, name: '灼伤', icon: 'slow', desc: '脚步变慢，还剩{0}秒', keepTime: 3000 },
    { ...shown, id: 1051, name: '护身', icon: 'shield', desc: '抵挡一次攻击，还剩{0}秒', keepTime: 4000, startEffect: 1051 },
    { ...shown, id: 2011, name: '定身', icon: 'root', desc: '无法移动，还剩{0}秒', keepTime: 1500, clientRule: [StatusDefine.STATUS_TYPE_NO_MOVE] },
  ],
  { effect: (row) => [row.startEffect] },
)
