/** The elements by number, with the one that each generates and the one that it restrains. */
export const elements = [
  { id: 1, name: '金', colour: 'metal', feeds: 3, restrains: 2 },
  { id: 2, name: '木', colour: 'wood', feeds: 4, restrains: 5 },
  { id: 3, name: '水', colour: 'water', feeds: 2, restrains: 4 },
  { id: 4, name: '火', colour: 'fire', feeds: 5, restrains: 1 },
  { id: 5, name: '土', colour: 'earth', feeds: 1, restrains: 3 },
] as const
