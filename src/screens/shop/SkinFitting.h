#pragma once

#include "core/Owner.h"

#include <cstdint>

namespace Palvo::inline Communication::inline Protobuf {
enum class BuildingSkinEnum : int32_t;
}

namespace Palvo {

class ErrorNotices;
class IDialogService;
class ISkinProvider;
class ITextProvider;

// Asks the player whether the base puts on its new skin at once.
class SkinFitting final : private Owner {
public:
    SkinFitting(ISkinProvider& skins, IDialogService& dialogs, ITextProvider& texts, ErrorNotices& notices)
        : _skins(skins), _dialogs(dialogs), _texts(texts), _notices(notices) {}

    void Offer(BuildingSkinEnum skin); // nothing happens while it is not the player's

private:
    ISkinProvider& _skins;
    IDialogService& _dialogs;
    ITextProvider& _texts;
    ErrorNotices& _notices;
};

} // namespace Palvo
