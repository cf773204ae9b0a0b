import type { PageDesign } from './pageDesign'

export interface DesignerPreview {
  showPages: (pages: PageDesign) => void
  setSelectedPath: (path: string[]) => void
}

/** Only the page can stand in the designer's frame. */
export const listenToDesigner: (preview: DesignerPreview) => (() => void) | undefined = () => undefined
