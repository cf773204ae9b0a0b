/** Jest runs CommonJS: turns `import()` into a `require` that runs later. */
module.exports = ({ template }) => {
  const load = template.expression('Promise.resolve().then(() => WHOLE(require(SOURCE)))')
  return {
    visitor: {
      CallExpression(path, { file }) {
        if (path.node.callee.type !== 'Import') return
        const [SOURCE] = path.node.arguments
        path.replaceWith(load({ WHOLE: file.addHelper('interopRequireWildcard'), SOURCE }))
      },
    },
  }
}
