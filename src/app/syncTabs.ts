/** Only pages have other tabs. */
export const syncTabs = (_loadMember: () => void) => {}
