/** A page for each strategy of the table "townWiki". */
import { iconWithShade } from '#content/ui/kit/iconArt'
import { lettering } from '#content/ui/kit/lettering'
import { sheet } from '#content/ui/kit/signs'
import { theme } from '#content/ui/kit/theme'

/**
 * Lays out each page from top to bottom as a large sign, a title and lines of text, all centred on
 * the width. The pages differ only in the sign and words handed to `strategy`.
 */
const [WIDTH, HEIGHT] = [546, 420]

function strategy(sign: string, title: string, ...lines: string[]) {
  // Lines start at 300 and go down by 38, so two end at 338; a fourth would sit at 414, almost on
  // the lower edge of 420.
  const words = lines.map((line, i) => lettering(line, 22, WIDTH / 2, 300 + 38 * i, theme.words.main)).join('')
  return sheet(WIDTH, HEIGHT, iconWithShade(sign, WIDTH / 2 - 75, 36, 150) + lettering(title, 32, WIDTH / 2, 244, theme.words.accent) + words)
}

export default {
  strategy1: strategy('grass', '草丛里的灯光', '躲进草丛，外面的人就看不见你。', '可是一走动，草就会沙沙作响。'),
  strategy2: strategy('elementCycle', '五行相生，救人更快', '救你所生的同伴，比平时快得多。', '留意救人的快慢，还能猜出自己的五行。'),
  strategy3: strategy('hurt', '听心跳判断远近', '审判者越近，心跳就越急。', '心跳一响，先想好往哪边跑。'),
}
