import { useState } from 'react'

/** Native: stores nothing, since apps start at Home after the system has ended them. */
export const useStoredForm = <Form extends object>(_name: string, emptyForm: Form) => useState(emptyForm)
