#pragma once

#include "modules/base/data/construction/ConstructionService.h"

namespace Palvo {

class BaseViewStateSignal;
class GameStateSignal;
class IBuildMenu;
class IBuildingTypeProvider;
class IGreatHallProvider;
class IPlayerInventory;
struct MapEntryIntentSignal;

// The other rule, which the game does not play by at present: each finished hut houses one builder.
class BuilderHutConstructionService final : public ConstructionService {
public:
    BuilderHutConstructionService(IBaseProvider& baseProvider, Lazy<IBaseViewer> baseViewer,
                                  IBuildingTypeProvider& buildingTypeProvider,
                                  IGreatHallProvider& greatHallProvider, IPlayerInventory& playerInventory,
                                  ITextProvider& textProvider, IDialogService& dialogService,
                                  IBuildMenu& buildMenu, BaseViewStateSignal& baseViewStateSignal,
                                  MapEntryIntentSignal& mapEntryIntentSignal,
                                  GameStateSignal& gameStateSignal, PromiseTimerRunner& timers);

    bool CanConstruct(ParcelBuildingTypeEnum parcelBuildingType) override;

private:
    void Recount() override;
    void CalculateMaxBuilderCount();
    bool CanGetBuilder(ParcelBuildingTypeEnum parcelBuildingType, bool isNew) override;
    void GetBuilder() override;
    Promise<Result> FinishConstruction() override;
    Promise<bool> AskForRunes(int32_t runes);
    Promise<Result> ApplyRunes(const Ref<ParcelBuilding>& building);
    Promise<Result> OfferShop();

    IBuildingTypeProvider& _buildingTypeProvider;
    IGreatHallProvider& _greatHallProvider;
    IPlayerInventory& _playerInventory;
    IBuildMenu& _buildMenu;
    BaseViewStateSignal& _baseViewStateSignal;
    MapEntryIntentSignal& _mapEntryIntentSignal;
    GameStateSignal& _gameStateSignal;
    uint32_t _maxBuilderCount = 0; // that the great hall allows
};

} // namespace Palvo
