import { createContext } from 'react'

/** Whether the form around a field is being sent: what was changed now would be lost without a word. */
export const FormBusyContext = createContext(false)
