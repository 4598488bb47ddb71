/*
 * Takes addresses apart as plain text, and checks, resolves and escapes them. SplitUri cuts an
 * address into views of the text it was given, and the checks and ResolveUri build on these, so
 * the text must outlive them. A text without "://" gives empty parts, which AbsoluteUri, IsWebUri
 * and IsPrivateUri answer with an empty text or false. ResolveUri makes no such check and relies
 * on an absolute base.
 */
#include "core/Uri.h"

#include <algorithm>
#include <cctype>
#include <vector>

namespace Palvo {
namespace {

struct UriParts {
    std::string_view Scheme;
    std::string_view Authority;
    std::string_view Path; // from the first slash on, without the query
};

UriParts SplitUri(std::string_view text) {
    const size_t scheme = text.find("://");
    if (scheme == text.npos) return {};
    const std::string_view rest = text.substr(scheme + 3);
    // Without this limit, npos would make the next substr throw for an address that ends with its
    // host.
    const size_t authority = std::min(rest.find_first_of("/?#"), rest.size());
    const std::string_view path = rest.substr(authority);
    return {text.substr(0, scheme), rest.substr(0, authority), path.substr(0, path.find_first_of("?#"))};
}

bool EqualsIgnoringCase(std::string_view a, std::string_view b) {
    // With both ends given, texts of different length are unequal. The casts matter because
    // std::tolower is undefined for most negative values.
    return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                      [](char x, char y) { return std::tolower(uint8_t(x)) == std::tolower(uint8_t(y)); });
}

// Takes "." and ".." out of a path that begins with a slash.
std::string WithoutDotSegments(std::string_view path) {
    // In "/a/b/../c" the third segment removes "/b", which leaves "/a/c". A ".." with nothing
    // before it just vanishes.
    std::vector<std::string_view> segments;
    while (!path.empty()) {
        const size_t end = std::min(path.find('/', 1), path.size());
        const std::string_view segment = path.substr(0, end); // with its leading slash
        path.remove_prefix(end);
        const bool isUp = segment == "/..";
        if (isUp && !segments.empty()) segments.pop_back();
        // A dot segment at the end leaves a slash behind, so "/a/b/.." becomes "/a/" and not "/a".
        if (!isUp && segment != "/.")
            segments.push_back(segment);
        else if (path.empty())
            segments.push_back("/");
    }
    std::string result;
    for (const std::string_view segment : segments) result += segment;
    return result;
}

} // namespace

std::string AbsoluteUri(std::string_view text) {
    const UriParts parts = SplitUri(text);
    const auto isOfScheme = [](char c) {
        return std::isalnum(uint8_t(c)) || c == '+' || c == '-' || c == '.';
    };
    const bool isAbsolute = !parts.Scheme.empty() && std::isalpha(uint8_t(parts.Scheme[0])) &&
                            std::all_of(parts.Scheme.begin(), parts.Scheme.end(), isOfScheme) &&
                            !parts.Authority.empty() &&
                            std::none_of(text.begin(), text.end(), [](char c) { return uint8_t(c) <= ' '; });
    return isAbsolute ? std::string(text) : std::string();
}

bool IsWebUri(std::string_view address) {
    const std::string_view scheme = SplitUri(address).Scheme;
    return !AbsoluteUri(address).empty() &&
           (EqualsIgnoringCase(scheme, "http") || EqualsIgnoringCase(scheme, "https"));
}

std::string ResolveUri(std::string_view base, std::string_view reference) {
    base = base.substr(0, base.find('#'));
    if (reference.empty() || reference[0] == '#') return std::string(base).append(reference);
    const UriParts parts = SplitUri(base);
    const size_t pathEnd = std::min(reference.find_first_of("?#"), reference.size());
    std::string path;
    // Against "/a/b", the reference "c" gives "/a/c", while "?y=2" has no path of its own and
    // keeps "/a/b". If the base has no path, npos + 1 is 0 and the result stays empty until the
    // next step adds the slash.
    if (!reference.starts_with('/'))
        path = pathEnd ? parts.Path.substr(0, parts.Path.rfind('/') + 1) : parts.Path;
    if (path.empty() && !reference.starts_with('/')) path.push_back('/');
    path += reference.substr(0, pathEnd);

    std::string address(parts.Scheme);
    address.append("://").append(parts.Authority);
    address += WithoutDotSegments(path);
    return address += reference.substr(pathEnd);
}

std::string EscapeUri(std::string_view text) {
    static constexpr char digits[] = "0123456789ABCDEF";
    std::string escaped;
    for (const char c : text) {
        const auto byte = uint8_t(c);
        // The limit comes first because std::isalnum may accept higher bytes in some locales.
        if (byte < 0x80 && (std::isalnum(byte) || c == '-' || c == '.' || c == '_' || c == '~'))
            escaped += c;
        else
            escaped.append({'%', digits[byte >> 4], digits[byte & 15]});
    }
    return escaped;
}

bool IsPrivateUri(std::string_view address) {
    const UriParts parts = SplitUri(address);
    if (EqualsIgnoringCase(parts.Scheme, "https") || EqualsIgnoringCase(parts.Scheme, "wss")) return true;
    if (!EqualsIgnoringCase(parts.Scheme, "http") && !EqualsIgnoringCase(parts.Scheme, "ws")) return false;
    std::string_view host = parts.Authority.substr(parts.Authority.rfind('@') + 1); // npos + 1 is 0
    // An IPv6 host has colons of its own, so it is judged before the port is cut off at the first
    // colon.
    if (host.starts_with('[')) return host.starts_with("[::1]");
    host = host.substr(0, host.find(':'));
    return EqualsIgnoringCase(host, "localhost") || host == "127.0.0.1";
}

} // namespace Palvo
