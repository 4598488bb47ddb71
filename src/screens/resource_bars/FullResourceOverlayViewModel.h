#pragma once

#include "engine/views/ViewModel.h"
#include "protocol/enumerations/Items.h"

namespace Palvo {

class ITextProvider;

// Says what to upgrade when a collected resource does not fit into its storage.
class FullResourceOverlayViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, UpgradeBuildingText)
public:
    explicit FullResourceOverlayViewModel(ITextProvider& textProvider) : _textProvider(textProvider) {}

    ItemTypeEnum LootType() const { return _lootType; }
    void SetLootType(ItemTypeEnum lootType);

private:
    ITextProvider& _textProvider;
    ItemTypeEnum _lootType{};
};

} // namespace Palvo
