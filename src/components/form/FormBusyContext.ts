import { createContext } from 'react'

/** Whether the form around a field is being submitted. Its fields are locked: changes would be lost. */
export const FormBusyContext = createContext(false)
