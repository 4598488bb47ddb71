#pragma once

#include "foundation/contracts/SpriteProviders.h"
#include "ui/adapters/AdapterSet.h"

namespace Palvo {

class IDownloadTextureProvider;
class ITextProvider;

// The pictures of items, troops, buildings and events.
class SpriteAdapters final : public AdapterSet {
public:
    SpriteAdapters(IBuildingSkinSpriteProvider& buildingSkins, IDamageClassTypeSpriteProvider& damageClasses,
                   IEventTypeLeaderboardHeaderSpriteProvider& leaderboardHeaders,
                   IEventTypeSpriteProvider& events, IImperialBuildingTypeSpriteProvider& imperialBuildings,
                   ICharmRankSpriteProvider& charmRanks, IEmpireBannerSpriteProvider& banners,
                   IProfilePicSpriteProvider& profilePics, IItemTypeSpriteProvider& items,
                   ISpellEffectTypeSpriteProvider& spellEffects, IItemTypeCardSpriteProvider& cards,
                   IMapBuildingTypeSpriteProvider& mapBuildings,
                   IParcelBuildingTypeSpriteProvider& parcelBuildings,
                   IParcelBuildingFunButtonSpriteProvider& buildingFunctions, IPetTypeSpriteProvider& pets,
                   INewFeatureTypeSpriteProvider& newFeatures, IResearchTypeSpriteProvider& research,
                   IStatTypeSpriteProvider& stats, ITroopTypeSpriteProvider& troops,
                   ILoadingScreenArtTypeSpriteProvider& loadingScreens,
                   IUserInterfaceSpriteSheetProvider& spriteSheets);
};

// Pictures by their addresses on the web.
class WebPictureAdapters final : public AdapterSet {
public:
    explicit WebPictureAdapters(IDownloadTextureProvider& pictures);
};

// Texts for members of enumerations. They stand in the catalogue by their numbers.
class TextAdapters final : public AdapterSet {
public:
    explicit TextAdapters(ITextProvider& texts);
};

} // namespace Palvo
