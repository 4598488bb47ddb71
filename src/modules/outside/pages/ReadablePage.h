#pragma once

#include <string>

class QUrl;

namespace Palvo {

// What a web page says, written anew as plain markup: text, links and pictures that come over safe ways.
// Nothing else of the page is left, and nothing in it is nested so deeply that it would take long to lay out.
std::string ReadablePage(const std::string& body, const QUrl& address);

} // namespace Palvo
