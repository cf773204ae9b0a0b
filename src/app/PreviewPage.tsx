import ActiveDetailPage from './ActiveDetailPage'

/** A page as its designer sees it before it is published. */
export default function PreviewPage({ route }: { route: { params?: { url?: string; id?: string } } }) {
  return <ActiveDetailPage pageKey="previewPage" route={route} />
}
