import { useState } from 'react'

import { createSendOnce } from '@/services/sendOrLook'

/** `createSendOnce` for the life of a view. */
export const useSendOnce = () => useState(createSendOnce)[0]
