/** On the web `ListCategory` shows the last tabs of a page. */
export const BottomListTabViews = () => null
