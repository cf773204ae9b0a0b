import { Component, type ComponentType } from 'react'

import { readsTheSame } from './dataReads'
import { PageDataContext, type PageData } from './pageData'
import type { BindData, DesignElement } from './pageDesign'

/** What a frame gets: its own properties, and the page's data of the moment. */
export type WithData<Props> = Props & { bindData: BindData }

interface GuardState {
  itemData?: DesignElement
  failed: boolean
  bindData: BindData
}

/**
 * Pages hold hundreds of elements. Each follows the page's data, is drawn anew only when its own settings or what it
 * reads of the data change, and leaves its place empty and the rest of the page alone when it fails.
 */
export function connectElement<Props extends { itemData: DesignElement }>(
  Frame: ComponentType<WithData<Props>>,
): ComponentType<Props> {
  return class GuardedElement extends Component<Props, GuardState> {
    static contextType = PageDataContext
    stopListening?: () => void

    constructor(props: Props, context: PageData) {
      super(props, context)
      this.state = { failed: false, bindData: context.now }
    }

    static getDerivedStateFromError = () => ({ failed: true })

    // Another element in the same place gets its own chance.
    static getDerivedStateFromProps = ({ itemData }: { itemData: DesignElement }, state: GuardState) =>
      state.itemData === itemData ? null : { itemData, failed: false }

    follow = () => {
      const { now } = this.context as PageData
      if (!readsTheSame(this.props.itemData, this.state.bindData, now)) this.setState({ bindData: now })
    }

    componentDidMount() {
      this.stopListening = (this.context as PageData).subscribe(this.follow)
      this.follow()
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
      this.follow()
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
