/*
 * Explanations for entries of the settings. The ids skip 4, so they are written out and can't be
 * taken from the position.
 */
import { sample } from '../sample'

export default sample('settingTip', [
  { id: 1, name: '高帧率', tips: '60帧更流畅，也更耗电。设备发热时建议选择30帧。' },
  { id: 2, name: '抗锯齿', tips: '让灯光和影子的边缘更柔和，会略微增加耗电。' },
  { id: 3, name: '点赞音效', tips: '关闭后，对战中的点赞和感谢不再发出声音。' },
  { id: 5, name: '操作模式', tips: '选择摇杆是固定不动，还是出现在手指按下的地方。' },
  { id: 6, name: '画质', tips: '画面卡顿时，可以调低画质，下一局生效。' },
  { id: 7, name: '网络加速', tips: '无线网络不稳定时，同时使用移动数据来降低延迟，会消耗少量流量。' },
])
