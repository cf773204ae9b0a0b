/** Only pages have other tabs. */
export const followOtherTabs = (_loadMember: () => void) => {}
