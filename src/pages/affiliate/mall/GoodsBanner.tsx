/*
 * Shows pictures in a pager with dots, adding a scheme to a picture's address when its page is
 * rendered.
 */
import { StyleSheet } from 'react-native'

import { tpx } from '@/base/scale'
import { withScheme } from '@/base/withScheme'
import { Picture } from '@/components/Picture'
import { colors } from '@/components/style'
import { Pager } from '@/components/visual/Pager'

/** The images at the top of the detail screen. */
export const GoodsBanner = ({ pictures }: { pictures: string[] }) => (
  <Pager
    items={pictures}
    renderItem={(picture) => <Picture source={withScheme(picture)} style={styles.picture} />}
    dots
    dotsStyle={styles.dots}
    dotColors={['#f24c5b', '#ddd']}
    style={styles.banner}
  />
)

/**
 * The pictures fill their page by percentage, so they depend on the fixed height of `banner`.
 */
const styles = StyleSheet.create({
  banner: { height: tpx(375), backgroundColor: colors.field },
  picture: { width: '100%', height: '100%' },
  dots: { bottom: tpx(2) },
})
