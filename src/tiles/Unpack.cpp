#include "tiles/Unpack.h"

#include "core/Errors.h"

#include <zlib.h>

#include <algorithm>

namespace Palvo {

std::string Unpack(std::string_view body, size_t most) {
    constexpr int gzip = 16; // added to the size of the window
    z_stream stream{};
    if (inflateInit2(&stream, MAX_WBITS + gzip) != Z_OK) throw Error("There is no memory for unpacking");
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(body.data()));
    stream.avail_in = uInt(body.size());
    std::string whole;
    int status = Z_OK;
    while (status == Z_OK && whole.size() <= most) {
        const size_t before = whole.size();
        whole.resize(std::min(most + 1, std::max(4 * body.size(), 2 * before)));
        stream.next_out = reinterpret_cast<Bytef*>(whole.data() + before);
        stream.avail_out = uInt(whole.size() - before);
        status = inflate(&stream, Z_NO_FLUSH);
        whole.erase(whole.size() - stream.avail_out);
    }
    inflateEnd(&stream);
    if (whole.size() > most) throw Error("The packed body is too large");
    if (status != Z_STREAM_END) throw Error("The packed body is damaged");
    return whole;
}

} // namespace Palvo
