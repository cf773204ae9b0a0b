import type { ReactNode } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'

import { colors, space, type } from '../style'
import { Txt } from '../Txt'

export interface KitGroup {
  title: string
  /** Samples by title. Each is a component, so that it can have state. */
  samples: Record<string, () => ReactNode>
}

interface Folder {
  (name: string): { default: KitGroup }
  keys(): string[]
}
declare const require: { context(folder: string, deep: boolean, names: RegExp): Folder }

// Each file in `groups` is a group of samples.
const files = require.context('./groups', false, /\.tsx$/)
const groups = files.keys().map((name) => files(name).default)

/** Shows all shared components in their states. Only in development and demo builds. */
export default function KitPage() {
  return (
    <ScrollView style={styles.page} contentContainerStyle={styles.content}>
      {groups.map(({ title, samples }) => (
        <View key={title} style={styles.group}>
          <Txt role="heading" style={type.title}>
            {title}
          </Txt>
          {Object.entries(samples).map(([name, Sample]) => (
            <View key={name} style={styles.sample}>
              <Txt style={styles.name}>{name}</Txt>
              <Sample />
            </View>
          ))}
        </View>
      ))}
    </ScrollView>
  )
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: colors.page },
  content: { paddingVertical: space.xl, gap: space.xxl },
  group: { gap: space.l, paddingHorizontal: space.l },
  sample: { gap: space.s },
  name: { ...type.caption, color: colors.textFaint },
})
