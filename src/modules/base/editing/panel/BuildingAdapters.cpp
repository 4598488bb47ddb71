#include "modules/base/editing/panel/BuildingAdapters.h"

#include "foundation/contracts/ITextProvider.h"
#include "foundation/contracts/SpriteProviders.h"
#include "protocol/enumerations/Buildings.h"
#include "stores/base/BuildingPlacement.h"
#include "stores/base/IBaseProvider.h"
#include "ui/Texts.h"

namespace Palvo {

BuildingAdapters::BuildingAdapters(ITextProvider& texts, IParcelBuildingTypeSpriteProvider& pictures,
                                   IBaseProvider& bases) {
    // A page of a house shows the one that the player has.
    Add("ParcelBuildingTypeToOwnSprite", [&pictures, &bases](ParcelBuildingTypeEnum type) {
        const Ref<IBase> base = bases.LoadedBase();
        const Ref<ParcelBuilding> own = base ? FindBuilding(*base, type) : nullptr;
        return pictures.GetSprite(type, own && own->BuildingLevel > 0 ? uint32_t(own->BuildingLevel) : 1);
    });
    Add("ParcelBuildingTypeEnumToNameStringAdapter", [&texts](ParcelBuildingTypeEnum type) {
        return GetTextOr(texts, nullptr, ToString(type), ToString(type))
            .Then(nullptr, [](const std::string& name) {
                return QString::fromStdString(name).toUpper().toStdString();
            });
    });
}

} // namespace Palvo
