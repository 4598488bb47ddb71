#pragma once

#include <string>

class QQuickItem;

namespace Palvo {

// What is wrong with how a page looks, a line each; empty if nothing is. Views that can tell have a function
// `layoutFault()`, which returns a text: an arrow that points beside its button, a label that touches the
// edge.
std::string LayoutFaults(QQuickItem& root);

} // namespace Palvo
