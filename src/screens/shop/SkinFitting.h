#pragma once

#include "core/Owner.h"
#include "core/Turns.h"

#include <cstdint>

namespace Palvo::inline Communication::inline Protobuf {
enum class BuildingSkinEnum : int32_t;
}

namespace Palvo {

class ErrorNotices;
class IDialogService;
class ISkinProvider;
class ITextProvider;

// Asks the player whether the base puts on one of their skins: after the purchase, and whenever they choose
// one in the bag.
class SkinFitting final : private Owner {
public:
    SkinFitting(ISkinProvider& skins, IDialogService& dialogs, ITextProvider& texts, ErrorNotices& notices)
        : _skins(skins), _dialogs(dialogs), _texts(texts), _notices(notices) {}

    void Offer(BuildingSkinEnum skin, bool isNew = false); // nothing happens while it is not the player's

private:
    Promise<> Ask(BuildingSkinEnum skin, bool isNew);

    ISkinProvider& _skins;
    IDialogService& _dialogs;
    ITextProvider& _texts;
    ErrorNotices& _notices;
    bool _isAsking = false;
    Turns _changes; // so that the base ends in the skin that was chosen last
};

} // namespace Palvo
