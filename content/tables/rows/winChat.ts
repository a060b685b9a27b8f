/*
 * Holds two chat lines about winning streaks, with placeholders for the count.
 */
import { sample } from '../sample'

export default sample('winChat', [
  { id: 1, content: '<数量>连胜，太厉害了！' },
  { id: 2, content: '带上我，一起冲<数量+1>连胜！' },
])
