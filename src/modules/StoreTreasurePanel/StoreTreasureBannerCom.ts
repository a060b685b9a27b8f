import { BannerLine } from '#widgets/features/shop/treasure/BannerLine'

export class StoreTreasureBannerCom extends BannerLine {
  protected readonly colors = { 1: '#40FF5E', 2: '#41EBFF', 3: '#F469FF', 4: '#FFEF24' }
}
