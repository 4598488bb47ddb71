/*
 * Declares the variant of ConstructionService in which finished huts set the number of builders.
 * It overrides the shared steps for counting, for getting a builder and for finishing with runes,
 * and the base class calls these at the right moments. What it adds of its own is the limit that
 * the great hall sets.
 */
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
    // Copied into _needs, while a part of it also goes to the base class; the objects referred to
    // must outlive the service.
    struct Needs {
        IBaseProvider& BaseProvider;
        Lazy<IBaseViewer> BaseViewer;
        IBuildingTypeProvider& BuildingTypeProvider;
        IGreatHallProvider& GreatHallProvider;
        IPlayerInventory& PlayerInventory;
        ITextProvider& TextProvider;
        IDialogService& DialogService;
        ErrorNotices& Notices;
        IBuildMenu& BuildMenu;
        Palvo::BaseViewStateSignal& BaseViewStateSignal;
        Palvo::MapEntryIntentSignal& MapEntryIntentSignal;
        Palvo::GameStateSignal& GameStateSignal;
        PromiseTimerRunner& Timers;
    };
    explicit BuilderHutConstructionService(const Needs& needs);

    bool CanConstruct(ParcelBuildingTypeEnum parcelBuildingType) override;

private:
    // Private, yet reached from the base class through its virtual call whenever the base on show
    // changes.
    void Recount() override;
    void CalculateMaxBuilderCount();
    bool CanGetBuilder(ParcelBuildingTypeEnum parcelBuildingType, bool isNew) override;
    void GetBuilder() override;
    Promise<Result> FinishConstruction() override;
    Promise<bool> AskForRunes(int32_t runes);
    Promise<Result> ApplyRunes(const Ref<ParcelBuilding>& building);
    Promise<Result> OfferShop();

    Needs _needs;
    // Stays 0 until the hall's level is known, and until then no further builder is offered.
    uint32_t _maxBuilderCount = 0; // that the great hall allows
};

} // namespace Palvo
