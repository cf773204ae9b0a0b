import type { ScreenProps } from '@/components/screenMap'

import ActiveDetailPage from './ActiveDetailPage'

/** A page as its designer sees it before it is published. */
export default function PreviewPage({ route }: ScreenProps<'Preview'>) {
  return <ActiveDetailPage pageKey="previewPage" route={route} />
}
