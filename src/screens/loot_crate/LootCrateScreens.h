#pragma once

#include "core/Owner.h"
#include "screens/IScreen.h"

namespace Palvo {

class Container;
class IBannerService;
class LootCrateSequence;
class LootCrateViewModel;
class MainUIViewModel;
class Navigator;
class Scene;
class ShopLootCrate;

// A screen on which a crate is opened, and where it leads.
class LootCrateScreen final : public IScreen {
public:
    struct Kind {
        const char* Name;
        const char* Next = nullptr; // none for the screen before
        bool IsFromShop = false;    // it was bought
        bool HoldsBanners = true;
        bool OpensItself = true; // else somebody else has begun to open the crate
    };
    struct Needs {
        MainUIViewModel& Main;
        LootCrateViewModel& ViewModel;
        ShopLootCrate& Crate;
        LootCrateSequence& Sequence;
        IBannerService& Banners;
        Palvo::Navigator& Navigator;
    };
    LootCrateScreen(const Kind& kind, const Needs& needs) : _kind(kind), _needs(needs) {}

    std::string_view Name() const override { return _kind.Name; }
    void Enter(std::string_view previous) override;
    void Exit(std::string_view next) override;
    bool MayLeave() const override { return false; }

private:
    const Kind _kind;
    const Needs _needs;
    Scope _visit;
};

void InstallLootCrates(Container& container, Scene& scene);

} // namespace Palvo
