/** The icons by what they mean here, as names of the icon set. */
export const icons = {
  // Currency and values
  money: 'coin-square',
  smoney: 'rupee',
  emoney: 'cut-diamond',
  star: 'round-star',
  stone: 'crystal-growth',
  jingcui: 'concentration-orb', // 铜钱 青玉 夜明钻 星币 灵石 精粹
  rmbTicket: 'wax-seal',
  passTicket: 'ticket',
  coupon: 'price-tag',
  exp: 'upgrade',
  credit: 'checked-shield',
  charm: 'hearts', // 代金券 通行券 折扣券 经验 信誉分 魅力值
  // Elements and camps
  metal: 'plain-dagger',
  wood: 'three-leaves',
  water: 'drop',
  fire: 'fire',
  earth: 'peaks',
  elementCycle: 'cycle', // 金 木 水 火 土 五行轮
  human: 'lantern-flame',
  ghost: 'ghost',
  spectator: 'spyglass', // 五行者 审判者 旁观者
  // Keys, coffers, boxes
  key: 'key',
  keyAll: 'skeleton-key',
  keyRing: 'house-keys',
  keyGate: 'boss-key',
  lock: 'padlock',
  unlock: 'padlock-open', // 钥匙 万能匙 钥匙串 玄关匙 上锁 开锁
  coffer: 'locked-chest',
  cofferOpen: 'open-treasure-chest',
  cofferTrap: 'mimic-chest',
  crate: 'wooden-crate',
  boxSafe: 'strongbox',
  gift: 'present', // 宝箱 空宝箱 怪宝箱 木箱 铁箱 礼包
  // Things on the map
  door: 'wooden-door',
  gate: 'temple-gate',
  altar: 'brasero',
  coffin: 'coffin',
  candle: 'candle-flame',
  lamp: 'old-lantern', // 门 玄关 祭坛 棺材 蜡烛 街灯
  well: 'well',
  bridge: 'stone-bridge',
  gong: 'gong',
  portal: 'portal',
  trap: 'mantrap',
  grass: 'high-grass', // 水井 桥 锣 传送点 陷阱 草丛
  statue: 'stone-bust',
  tomb: 'tombstone', // 石像 倒地处
  // Skills
  attack: 'claw-slashes',
  kill: 'scythe',
  run: 'sprint',
  dash: 'wingfoot',
  bolt: 'burning-dot',
  heal: 'healing', // 普攻 处决 奔跑 疾行 火弹 治疗
  guard: 'magic-shield',
  hide: 'hidden',
  double: 'two-shadows',
  blink: 'teleport',
  swap: 'card-exchange',
  pull: 'magnet', // 护身 藏身 分身 瞬移 换位 牵引
  wind: 'whirlwind',
  thunder: 'focused-lightning',
  flash: 'sparkles',
  web: 'spider-web',
  track: 'footsteps',
  sense: 'third-eye', // 旋风 雷击 闪光 结网 追踪 感知
  scream: 'sonic-shout',
  grasp: 'shadow-grasp',
  curse: 'voodoo-doll',
  summon: 'raise-skeleton', // 尖啸 鬼手 诅咒 召唤
  // Statuses
  slow: 'snail',
  fast: 'running-shoe',
  stun: 'knocked-out-stars',
  mute: 'silenced',
  blind: 'blindfold',
  poison: 'poison-bottle', // 减速 加速 眩晕 沉默 致盲 中毒
  burn: 'burning-embers',
  freeze: 'frozen-body',
  root: 'crossed-chains',
  unseen: 'invisible',
  exposed: 'eye-target',
  shield: 'shield', // 灼烧 冰冻 定身 隐身 暴露 护盾
  regen: 'heart-plus',
  weak: 'broken-shield',
  dark: 'sight-disabled',
  hurt: 'half-heart',
  down: 'half-dead',
  out: 'broken-heart', // 回复 虚弱 失明 受伤 倒地 淘汰
  // Items
  potion: 'round-potion',
  bandage: 'bandage-roll',
  crane: 'paper-crane',
  incense: 'incense',
  fan: 'handheld-fan',
  bell: 'ringing-bell', // 药水 纱布 纸鹤 香 扇子 铃铛
  rope: 'rope-coil',
  compass: 'compass',
  mirror: 'mirror-mirror',
  umbrella: 'umbrella',
  drum: 'drum',
  flute: 'flute', // 绳子 罗盘 铜镜 纸伞 鼓 笛子
  firework: 'firework-rocket',
  match: 'matchbox',
  food: 'dumpling',
  tea: 'teapot',
  kite: 'kite',
  boat: 'paper-boat', // 烟花 火柴 饺子 茶 风筝 纸船
  spotlight: 'light-projector', // 聚光灯
  shard: 'broken-pottery',
  ore: 'minerals', // 碎片 材料
  // Lobby and tabs
  role: 'hood',
  skin: 'robe',
  equip: 'chest-armor',
  bag: 'knapsack',
  customize: 'palette',
  box: 'locked-chest', // 角色 皮肤 装备 背包 装扮 宝箱
  shop: 'shop',
  recommend: 'sparkles',
  story: 'open-book',
  skill: 'spell-book',
  talent: 'skills',
  levelUp: 'progression', // 商店 推荐 故事 技能 天赋 升级
  mail: 'envelope',
  friends: 'three-friends',
  chat: 'conversation',
  rank: 'podium',
  tv: 'tv',
  gym: 'crossed-swords', // 邮件 好友 聊天 排行 观战 训练馆
  pass: 'ticket',
  signIn: 'calendar',
  activity: 'party-popper',
  luck: 'shiny-purse',
  task: 'checklist',
  news: 'scroll-unfurled', // 通行证 签到 活动 福袋 任务 公告
  profile: 'id-card',
  title: 'laurel-crown',
  achieve: 'trophy-cup',
  record: 'archive-register',
  vip: 'queen-crown',
  mode: 'direction-signs', // 名片 称号 成就 战绩 贵族 模式
  map: 'treasure-map',
  rules: 'rule-book',
  agreement: 'scroll-quill',
  survey: 'notebook',
  service: 'talk', // 地图 规则 协议 问卷 客服
  // Actions and system
  settings: 'cog',
  help: 'help',
  info: 'info',
  cancel: 'cancel',
  confirm: 'confirmed',
  search: 'magnifying-glass', // 设置 帮助 说明 取消 完成 搜索
  refresh: 'clockwise-rotation',
  undo: 'anticlockwise-rotation',
  edit: 'quill-ink',
  delete: 'trash-can',
  filter: 'funnel',
  more: 'hamburger-menu', // 刷新 还原 编辑 删除 筛选 更多
  exit: 'exit-door',
  enter: 'entry-door',
  invite: 'shaking-hands',
  kick: 'boot-kick',
  like: 'thumb-up',
  dislike: 'thumb-down', // 退出 进入 邀请 踢出 点赞 点踩
  report: 'hazard-sign',
  share: 'share',
  call: 'megaphone',
  ready: 'lantern-flame',
  owner: 'queen-crown',
  relight: 'candle-light', // 举报 分享 召集 准备 房主 点灯
  pickUp: 'grab',
  use: 'click',
  signal: 'position-marker',
  play: 'play-button',
  pause: 'pause-button',
  faster: 'fast-forward-button', // 拾取 使用 标记 播放 暂停 快进
  skip: 'next-button',
  random: 'rolling-dices',
  time: 'stopwatch',
  wait: 'hourglass',
  voice: 'microphone',
  commentator: 'public-speaker',
  sound: 'speaker', // 跳过 随机 限时 等待 语音 解说 声音
  soundOff: 'speaker-off',
  music: 'musical-notes',
  photo: 'photo-camera',
  network: 'network-bars',
  offline: 'unplugged',
  battery: 'battery-75', // 静音 音乐 截图 网络 断线 电量
  repair: 'wrench',
  test: 'gear-hammer', // 修复 调试
} as const
