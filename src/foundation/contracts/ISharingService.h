#pragma once

#include <string>

namespace Palvo {

// The device's sheet for sharing a text with other people and apps.
class ISharingService {
public:
    virtual ~ISharingService() = default;
    virtual void ShareMessage(const std::string& message, const std::string& title,
                              const std::string& subject) = 0;
};

} // namespace Palvo
