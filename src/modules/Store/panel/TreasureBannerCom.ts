import { BannerLine } from '#widgets/features/shop/treasure/BannerLine'

export class TreasureBannerCom extends BannerLine {
  protected readonly colors = { 1: '#FF9900', 2: '#CC33CC', 3: '#00CCFF', 4: '#00CC00' }
}
