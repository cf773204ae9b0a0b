/*
 * Draws the round marks on the sign-in buttons, as a picture or as a letter on blue.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { colors } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'

export function ProviderMark({ name, size = 44 }: { name: string; size?: number }) {
  const side = tpx(size)
  const circle = { width: side, height: side, borderRadius: side / 2 }
  // Facebook has no picture here; another name serves as the key for `loadImage`.
  if (name !== 'facebook') return <Picture source={loadImage(name)} fit="contain" style={circle} />
  return <LetterMark letter="f" size={size} />
}

export function LetterMark({ letter, size = 44 }: { letter: string; size?: number }) {
  // Half the side as the radius makes a circle. A side of 44 gives a letter of 19.8.
  const side = tpx(size)
  return (
    <View style={[styles.blue, { width: side, height: side, borderRadius: side / 2 }]}>
      <Txt style={[styles.letter, { fontSize: side * 0.45 }]}>{letter}</Txt>
    </View>
  )
}

const styles = StyleSheet.create({
  blue: { alignItems: 'center', justifyContent: 'center', backgroundColor: '#1877F2' },
  letter: { color: colors.onAccent, fontWeight: '700' },
})
