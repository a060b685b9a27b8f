/** Rows of the table "music" that the battle's rows name. */
export const Sound = {
  // Skills
  flash: 5001,
  gather: 5002,
  heal: 5003,
  dash: 5004,
  throw: 5005,
  hit: 5006,
  shield: 5007,
  swing: 5008,
  haunt: 5009,
  seal: 5010,
  kill: 5011,
  vanish: 5012,
  fall: 5013,
  // Items
  use: 5101,
  bang: 5102,
  // Elements and grounds
  pond: 5201,
  rat: 5202,
  frog: 5203,
  bridge: 5204,
  chime: 5205,
  crank: 5206,
  switch: 5207,
  escape: 5208,
  grass: 5221,
  boards: 5222,
  boardsRun: 5223,
  crawl: 5224,
  // Statuses
  wade: 5301,
  rush: 5302,
}
