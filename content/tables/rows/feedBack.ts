/*
 * Lists the topics of feedback after a row of settings. Ids are strings throughout, because that
 * row is called 'config'; the topics are '1' to '6'.
 */
import { sample } from '../sample'

const problems = ['登录问题', '卡顿掉线', '对战异常', '充值问题', '玩法建议', '其他']

export default sample('feedBack', [{ id: 'config', args: { lmtDay: 3 } }, ...problems.map((title, i) => ({ id: String(i + 1), title }))])
