import { sample } from '../sample'

/** What the old woman at the altar can be asked. */
export default sample(
  'sceneGongStationItem',
  ['我是什么五行？', '审判者在哪里？', '哪里有钥匙？'].map((desc, i) => ({ id: i + 1, desc })),
)
