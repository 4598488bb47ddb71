#include "ui/adapters/ToolkitAdapters.h"

#include "api/EnumExtensions.h"
#include "api/records/base/Pets.h"
#include "core/Log.h"
#include "core/Uri.h"
#include "engine/contracts/IDownloadTextureProvider.h"
#include "foundation/contracts/ITextProvider.h"
#include "protocol/enumerations/Army.h"
#include "protocol/enumerations/Buildings.h"
#include "protocol/enumerations/Empires.h"
#include "protocol/enumerations/Items.h"
#include "protocol/enumerations/Notifications.h"
#include "ui/Texts.h"

namespace Palvo {

SpriteAdapters::SpriteAdapters(
    IBuildingSkinSpriteProvider& buildingSkins, IDamageClassTypeSpriteProvider& damageClasses,
    IEventTypeLeaderboardHeaderSpriteProvider& leaderboardHeaders, IEventTypeSpriteProvider& events,
    IImperialBuildingTypeSpriteProvider& imperialBuildings, ICharmRankSpriteProvider& charmRanks,
    IEmpireBannerSpriteProvider& banners, IProfilePicSpriteProvider& profilePics,
    IItemTypeSpriteProvider& items, ISpellEffectTypeSpriteProvider& spellEffects,
    IItemTypeCardSpriteProvider& cards, IMapBuildingTypeSpriteProvider& mapBuildings,
    IParcelBuildingTypeSpriteProvider& parcelBuildings,
    IParcelBuildingFunButtonSpriteProvider& buildingFunctions, IPetTypeSpriteProvider& pets,
    INewFeatureTypeSpriteProvider& newFeatures, IResearchTypeSpriteProvider& research,
    IStatTypeSpriteProvider& stats, ITroopTypeSpriteProvider& troops,
    ILoadingScreenArtTypeSpriteProvider& loadingScreens, IUserInterfaceSpriteSheetProvider& spriteSheets) {
    const auto add = [this]<class Key>(const char* name, SpriteProvider<Key>& provider) {
        Add(name, [&provider](Key key) { return provider.GetSprite(key); });
    };
    const auto addLevels = [this]<class Key>(const char* name, SpriteProvider<Key, uint32_t>& provider) {
        Add(name, [&provider](Key key, uint32_t level) { return provider.GetSprite(key, level); });
    };
    add("BuildingSkinEnumToSkinImageAdapter", buildingSkins);
    add("DamageClassTypeEnumToDamageTypeSprite", damageClasses);
    add("EventTypeToLeaderboardHeaderSpriteAdapter", leaderboardHeaders);
    add("EventTypeToSpriteAdapter", events);
    add("ImperialBuildingTypeToSpriteAdapter", imperialBuildings);
    add("IntToCharmRankSpriteAdapter", charmRanks);
    add("IntToEmpireSpritePicAdapter", banners);
    add("ItemToResourceSprite", items);
    add("ItemToSpellEffectSprite", spellEffects);
    add("ItemTypeEnumToCardSpriteAdapter", cards);
    add("LoadingScreenArtEnumToBackgroundImage", loadingScreens);
    add("NewFeatureTypeEnumToInboxSpriteAdapter", newFeatures);
    add("ParcelBuildingToFunButtonSprite", buildingFunctions);
    add("ResearchEnumToResearchSprite", research);
    add("StatTypeEnumToSprite", stats);
    add("TroopTypeEnumToPortraitSprite", troops);
    addLevels("KeyValueToBuildingTypeSprite", mapBuildings);
    addLevels("KeyValueToParcelBuildingSprite", parcelBuildings);
    addLevels("ParcelBuildingTypeEnumAndLevelToParcelBuildingSprite", parcelBuildings);
    addLevels("KeyValueToPetTypeSprite", pets);
    // Troops and their items have the same numbers.
    Add("TroopTypeEnumToCardSprite", [&items](ItemTypeEnum troop) { return items.GetSprite(troop); });
    // An open chest has the second picture.
    Add("KeyValueToDailyChestSprite", [&mapBuildings](TileEntityTypeEnum chest, bool isOpen) {
        return mapBuildings.GetSprite(chest, isOpen ? 2 : 1);
    });
    Add("IntToProfilePicSpriteAdapter",
        [&profilePics](int32_t id) { return profilePics.GetProfilePicSprite(id); });
    Add("SpriteAddressToSprite",
        [&spriteSheets](const std::string& address) { return spriteSheets.GetSprite(address); });
}

WebPictureAdapters::WebPictureAdapters(IDownloadTextureProvider& pictures) {
    Add("UrlToSpriteAdapter", [&pictures](const std::string& address) {
        if (IsWebUri(address)) return pictures.Download(address);
        const Error error("UrlToSpriteAdapter download failed due to invalid url: " + address);
        Log::Exception(error, "UrlToSpriteAdapter.WaitToConvert-1");
        return Promise<Sprite>::Rejected(error);
    });
}

TextAdapters::TextAdapters(ITextProvider& texts) {
    Add("ImperialBuildingTypeToStringAdapter", [&texts](ImperialBuildingTypeEnum type) {
        return GetTextOr(texts, nullptr, "ImperialBuildingTypeEnum." + std::to_string(int32_t(type)),
                         IsDefined(type) ? ToWords(ToString(type)) : std::string());
    });
    const auto addTextOrNothing = [this, &texts](const char* name, const char* before, const char* after) {
        Add(name, [&texts, before, after](int32_t type) {
            return GetTextOr(texts, nullptr, before + std::to_string(type) + after, "");
        });
    };
    addTextOrNothing("ImperialBuildingTypeToDescriptionStringAdapter", "ImperialBuildingTypeEnum.",
                     ".Description");
    addTextOrNothing("ItemTypeEnumToDescriptionString", "ItemTypeEnum.", ".description");
}

} // namespace Palvo
