#pragma once

#include <string>

namespace Palvo::inline Api::inline Poco {
struct LumoraBatchEvents;
}

namespace Palvo {

// Reads and writes the JSON documents of the servers: plain records whose fields are the members. Names are
// compared without regard to case, unknown members are skipped, and a missing one leaves its field as it was
// made.
class JsonSerializer {
public:
    // For the documents that the source file lists. An empty text reads as a new one; a text that does not
    // fit is an error.
    template <class Document> static Document Deserialize(const std::string& text);
    static std::string Serialize(const LumoraBatchEvents& events);
};

} // namespace Palvo
