import { sample } from '../sample'

export default sample('fanLight', [
  { id: 1, range: 470, centerRange: 230, intensity: 1, color: 'FFD472' },
  // Deeper than the ghost's own colour, in which warm stone would look grey.
  { id: 2, range: 520, centerRange: 260, intensity: 1, color: '6B80CC' },
])
