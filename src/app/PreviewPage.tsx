import type { ScreenProps } from '@/components/screenMap'

import ActiveDetailPage from './ActiveDetailPage'

/** Previews a page design before it is published. */
export default function PreviewPage({ route }: ScreenProps<'Preview'>) {
  return <ActiveDetailPage pageKey="previewPage" route={route} />
}
