/** In the browser a page's last tabs are sticky ones. */
export const BottomListTabViews = () => null
