#include "modules/base/data/BuildingTypeProviderBridge.h"

#include "core/Log.h"
#include "foundation/content/AssetBundleExtensions.h"
#include "foundation/contracts/IAssetBundleProvider.h"
#include "modules/base/contracts/BuildingModel.h"
#include "stores/Lists.h"

#include <nlohmann/json.hpp>

namespace Palvo {
namespace {

using Entry = Ref<ParcelBuildingTypeEntry>;

// What the bundle can draw, in its order.
struct DrawnKinds {
    std::vector<ParcelBuildingTypeEnum> Kinds;
    std::vector<BuildingSkinEnum> Skins;
};

template <class E> std::vector<E> NamesIn(const nlohmann::ordered_json& document, const char* member) {
    std::vector<E> known;
    for (const auto& [name, value] : document.at(member).items())
        if (const auto parsed = Parse<E>(name)) known.push_back(*parsed);
    return known;
}

DrawnKinds ReadKinds(const Ref<const Bundle>& models) {
    const auto recipes = AssetBundleExtensions::FetchAsset(models, AssetType::Document, "buildings");
    const auto document = nlohmann::ordered_json::parse(recipes->Data);
    return {NamesIn<ParcelBuildingTypeEnum>(document, "models"),
            NamesIn<BuildingSkinEnum>(document, "palettes")};
}

// A recipe knows every level and skin, whatever the server tells of the kind.
void AddModels(ParcelBuildingTypeEntry& entry, const std::vector<BuildingSkinEnum>& skins) {
    constexpr int32_t highestLevel = 20;
    for (int32_t level = 1; level <= highestLevel; ++level)
        for (const BuildingSkinEnum skin : skins)
            entry.BuildingModelsByLevel[level - 1].Add(
                skin, std::make_shared<BuildingModel>(ToString(entry.ParcelBuildingType), level, skin));
}

std::vector<Entry> Join(const DrawnKinds& drawn, const std::vector<Entry>& listToUse) {
    std::vector<Entry> joined;
    const auto find = [](const std::vector<Entry>& list, ParcelBuildingTypeEnum kind) {
        return FindBy(list, &ParcelBuildingTypeEntry::ParcelBuildingType, kind);
    };
    for (const ParcelBuildingTypeEnum kind : drawn.Kinds) {
        const auto entry = std::make_shared<ParcelBuildingTypeEntry>();
        // A kind that the server does not send stays out of the build menu.
        if (const Entry* allowed = find(listToUse, kind)) *entry = **allowed;
        entry->ParcelBuildingType = kind;
        entry->BuildingModelsByLevel.Clear();
        AddModels(*entry, drawn.Skins);
        joined.push_back(entry);
    }
    const auto cube = std::make_shared<BuildingModel>();
    for (const Entry& entry : listToUse) {
        if (find(joined, entry->ParcelBuildingType)) continue;
        entry->BuildingModelsByLevel = {{1, {{BuildingSkinEnum::Default, cube}}}};
        joined.push_back(entry);
    }
    return joined;
}

} // namespace

void BuildingTypeProviderBridge::Initialize() { _assetBundleProvider.Models(); }

Promise<IBuildingTypeProvider::Entries>
BuildingTypeProviderBridge::InitializeBuildingTypes(const Ref<BaseInfo>&, const Entries& listToUse) {
    return _assetBundleProvider.Models()
        .Then(this,
              [this, listToUse](const Ref<const Bundle>& models) {
                  return _buildingTypes = Join(ReadKinds(models), listToUse);
              })
        .Catch(this, [](const std::exception_ptr& error) {
            Log::Exception(error, "BuildingTypeProviderBridge.InitializeBuildingTypes() Failed!");
            return Promise<Entries>::Rejected(error);
        });
}

} // namespace Palvo
