import CartList from './CartList'

/** The cart as a screen of its own. */
export default function CartScreen() {
  return <CartList isPage />
}
