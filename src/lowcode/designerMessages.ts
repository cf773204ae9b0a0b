import type { DesignerPreview } from './pageDesign'

/** Only the page can stand in the designer's frame. */
export const listenToDesigner: (preview: DesignerPreview) => (() => void) | undefined = () => undefined
