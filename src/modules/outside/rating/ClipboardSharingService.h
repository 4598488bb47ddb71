#pragma once

#include "core/Owner.h"
#include "foundation/contracts/ISharingService.h"

namespace Palvo {

class IDialogService;
class ITextProvider;

// Where the device has no sheet for sharing, the text is copied, and the player told so.
class ClipboardSharingService final : public ISharingService, private Owner {
public:
    ClipboardSharingService(IDialogService& dialogService, ITextProvider& textProvider)
        : _dialogService(dialogService), _textProvider(textProvider) {}
    void ShareMessage(const std::string& message, const std::string& title,
                      const std::string& subject) override;

private:
    IDialogService& _dialogService;
    ITextProvider& _textProvider;
};

} // namespace Palvo
