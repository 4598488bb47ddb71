#pragma once

#include "core/Errors.h"
#include "core/Promise.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace Palvo {

// Its message is the name of what went wrong.
struct SocketError : Error {
    using Error::Error;
};

// Speaks to one address by UDP. What it waits for ends with it.
class IDatagramSocket {
public:
    virtual ~IDatagramSocket() = default;
    virtual Promise<> Connect() = 0;
    virtual Promise<> Send(const std::string& datagram) = 0;
    virtual Promise<std::string> Receive() = 0;
};

// The network below HTTP.
class INetwork {
public:
    virtual ~INetwork() = default;
    virtual Promise<std::vector<std::string>> LookUpHost(const std::string& name) = 0; // its addresses
    virtual std::unique_ptr<IDatagramSocket> OpenDatagramSocket(const std::string& address,
                                                                uint16_t port) = 0;
};

} // namespace Palvo
