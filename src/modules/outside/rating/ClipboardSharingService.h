#pragma once

#include "foundation/contracts/ISharingService.h"

namespace Palvo {

class ErrorNotices;

// Where the device has no sheet for sharing, the text is copied, and the player told so.
class ClipboardSharingService final : public ISharingService {
public:
    explicit ClipboardSharingService(ErrorNotices& notices) : _notices(notices) {}
    void ShareMessage(const std::string& message, const std::string& title,
                      const std::string& subject) override;

private:
    ErrorNotices& _notices;
};

} // namespace Palvo
