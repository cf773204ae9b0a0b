import { Children, Fragment, isValidElement, type PropsWithChildren, type ReactNode } from 'react'

const isText = (child: ReactNode) => typeof child === 'string' || typeof child === 'number'

/** Returns the children with an element around each text, also inside of fragments. */
const wrapTexts = (children: ReactNode): ReactNode =>
  Children.map(children, (child) => {
    if (isText(child)) return <span>{child}</span>
    if (!isValidElement<PropsWithChildren>(child) || child.type !== Fragment) return child
    return <Fragment key={child.key}>{wrapTexts(child.props.children)}</Fragment>
  })

/**
 * Makes each text the only child of its element. Browsers that translate the page replace its text nodes, and React can
 * neither change nor remove a replaced node. It can only replace the whole content of an element.
 */
export function separateTexts(children: ReactNode): ReactNode {
  const parts = Children.toArray(children)
  return parts.every(isText) ? parts.join('') : wrapTexts(children)
}
