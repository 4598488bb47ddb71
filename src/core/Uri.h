#pragma once

#include <string>
#include <string_view>

namespace Palvo {

// An address as it is if it is an absolute one with a host, else an empty text.
std::string AbsoluteUri(std::string_view text);

// Whether it is an absolute address of http or https.
bool IsWebUri(std::string_view address);

// Resolves a path, a query or both against an absolute address (RFC 3986): a leading slash replaces the whole
// path of the base, another path its last segment, and a query alone nothing of it. The host stays the same.
std::string ResolveUri(std::string_view base, std::string_view reference);

// Percent-encodes a text as one part of an address; only letters, digits and "-._~" stay.
std::string EscapeUri(std::string_view text);

// Whether what is sent to an absolute address cannot be read on its way: by TLS, or because it never leaves
// the device.
bool IsPrivateUri(std::string_view address);

} // namespace Palvo
