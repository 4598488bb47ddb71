#pragma once

#include "core/Owner.h"

namespace Palvo {

class IAlertIconService;
class IDialogService;
class IPlayerInventory;
class ITextProvider;
class Navigator;
class PromiseTimerRunner;

// Tells players who get their first spell where to take it along, once they have seen it: a chest may still
// hold it. The server says whether that is still due.
class FirstSpellReceivedListener final : private Owner {
public:
    FirstSpellReceivedListener(IPlayerInventory& inventory, ITextProvider& texts, IAlertIconService& alerts,
                               IDialogService& dialogs, Navigator& navigator, PromiseTimerRunner& timers);

private:
    void Check();
    void CheckForSpell();
    void Tell();

    IPlayerInventory& _inventory;
    ITextProvider& _texts;
    IAlertIconService& _alerts;
    IDialogService& _dialogs;
    Navigator& _navigator;
    PromiseTimerRunner& _timers;
    Scope _listening; // until it is told, or known to be
    bool _isTelling = false;
};

} // namespace Palvo
