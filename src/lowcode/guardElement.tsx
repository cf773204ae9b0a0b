import { Component, type ComponentType } from 'react'

import { readsTheSame } from './dataReads'
import type { BindData, DesignElement } from './pageDesign'

interface GuardedProps {
  itemData: DesignElement
  bindData: BindData
}

interface GuardState {
  itemData?: DesignElement
  failed: boolean
}

/**
 * Pages hold hundreds of elements. Each is drawn anew only when its own settings or data change, and one that
 * fails leaves its place empty and the rest of the page alone.
 */
export function guardElement<Props extends GuardedProps>(Frame: ComponentType<Props>): ComponentType<Props> {
  return class GuardedElement extends Component<Props, GuardState> {
    state: GuardState = { failed: false }

    static getDerivedStateFromError = () => ({ failed: true })

    // Another element in the same place gets its own chance.
    static getDerivedStateFromProps = ({ itemData }: GuardedProps, state: GuardState) =>
      state.itemData === itemData ? null : { itemData, failed: false }

    componentDidCatch(error: Error) {
      console.error(`An element of type ${this.props.itemData.type} failed:`, error.message)
    }

    shouldComponentUpdate(next: Props, nextState: GuardState) {
      if (nextState.failed !== this.state.failed) return true
      const names = Object.keys(next) as (keyof Props)[]
      return (
        names.some((name) => name !== 'bindData' && next[name] !== this.props[name]) ||
        !readsTheSame(next.itemData, this.props.bindData, next.bindData)
      )
    }

    render() {
      return this.state.failed ? null : <Frame {...this.props} />
    }
  }
}
