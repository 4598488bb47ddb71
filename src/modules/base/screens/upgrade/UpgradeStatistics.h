#pragma once

#include "core/Owner.h"
#include "core/Ref.h"

#include <cstdint>

namespace Palvo::inline Api::inline Poco {
struct ParcelBuilding;
}

namespace Palvo {

class IPlayerProduction;
class ITextProvider;
class UpgradeViewModel;

// Lists the figures of a building on the upgrade screen.
class UpgradeStatistics final : private Owner {
public:
    UpgradeStatistics(UpgradeViewModel& screen, ITextProvider& textProvider,
                      IPlayerProduction& playerProduction)
        : _screen(screen), _textProvider(textProvider), _playerProduction(playerProduction) {}

    // In the upgrade mode the level is the one that the player would get.
    void Show(const Ref<ParcelBuilding>& building, uint32_t level);
    void Clear();

private:
    struct Rows;
    void SetUpgradeStats(const Ref<ParcelBuilding>& building, uint32_t level);
    void AddStorageStats(Rows& rows);
    void AddSpecialDefenseStats(Rows& rows);
    void AddProductionStats(Rows& rows);
    void SetDefenseDetails(const ParcelBuilding& building, uint32_t level);
    void SetSentryDetails(const ParcelBuilding& building, uint32_t level);
    void SetSpellDefenseDetails(const ParcelBuilding& building, uint32_t level);

    UpgradeViewModel& _screen;
    ITextProvider& _textProvider;
    IPlayerProduction& _playerProduction;
    Scope _latest; // what was asked for the building on show
};

} // namespace Palvo
