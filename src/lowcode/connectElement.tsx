import { Component, type ComponentType } from 'react'

import { readsEqualData } from './dataReads'
import { PageDataContext, type PageData } from './pageData'
import type { BindData, DesignElement } from './pageDesign'

/** Props of an element together with the page's data. */
export type WithData<Props> = Props & { bindData: BindData }

interface GuardState {
  itemData?: DesignElement
  failed: boolean
  bindData: BindData
}

/**
 * Re-renders an element only if its props or the data that it reads have changed: pages have hundreds of elements. An
 * element that throws renders nothing and doesn't affect the others.
 */
export function connectElement<Props extends { itemData: DesignElement }>(
  Frame: ComponentType<WithData<Props>>,
): ComponentType<Props> {
  return class GuardedElement extends Component<Props, GuardState> {
    static contextType = PageDataContext
    stopListening?: () => void

    constructor(props: Props, context: PageData) {
      super(props, context)
      this.state = { failed: false, bindData: context.current }
    }

    static getDerivedStateFromError = () => ({ failed: true })

    // After an error, the element is rendered again once its design has changed.
    static getDerivedStateFromProps = ({ itemData }: { itemData: DesignElement }, state: GuardState) =>
      state.itemData === itemData ? null : { itemData, failed: false }

    updateData = () => {
      const { current } = this.context as PageData
      if (!readsEqualData(this.props.itemData, this.state.bindData, current))
        this.setState({ bindData: current })
    }

    componentDidMount() {
      this.stopListening = (this.context as PageData).subscribe(this.updateData)
      this.updateData()
    }

    shouldComponentUpdate(next: Props, nextState: GuardState) {
      const names = Object.keys(next) as (keyof Props)[]
      return (
        nextState.failed !== this.state.failed ||
        nextState.bindData !== this.state.bindData ||
        names.some((name) => next[name] !== this.props[name])
      )
    }

    componentDidUpdate() {
      this.updateData()
    }

    componentWillUnmount() {
      this.stopListening?.()
    }

    componentDidCatch(error: Error) {
      console.error(`An element of type ${this.props.itemData.type} failed:`, error.message)
    }

    render() {
      return this.state.failed ? null : <Frame {...this.props} bindData={this.state.bindData} />
    }
  }
}
