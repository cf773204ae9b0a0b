/** Does nothing on native, where there are no browser tabs. */
export const syncTabs = (_loadMember: () => void) => {}
