import { sample } from '../sample'

export default sample(
  'battleItemDropGroup',
  [
    {
      dropGroupId: 1,
      mayDropGroups: [
        [1, 60],
        [2, 30],
        [3, 10],
      ],
    },
  ],
  {
    battleItemBoxDrop: (row) => row.mayDropGroups.map(([id]: number[]) => id),
  },
)
