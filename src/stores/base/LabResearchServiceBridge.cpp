#include "stores/base/LabResearchServiceBridge.h"

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/army/Army.h"
#include "api/records/player/Player.h"
#include "core/PromiseTimer.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/GameState.h"
#include "stores/Lists.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/IEagleTempleService.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/base/IPlayerProduction.h"
#include "stores/inventory/IPlayerInventory.h"

namespace Palvo {

LabResearchServiceBridge::LabResearchServiceBridge(const Needs& needs) : Store(needs.Timers), _needs(needs) {}

void LabResearchServiceBridge::Setup(const PlayerResearchInfo& playerResearchInfo) {
    _researchStats = playerResearchInfo.ResearchStats;
    ManageCurrentResearchStat(playerResearchInfo.CurrentResearchStat);
    FinishSetup();
    Announce();
}

Promise<std::vector<Ref<ResearchStat>>> LabResearchServiceBridge::GetAllResearchStats() {
    return WhenSetup([this] { return _researchStats; });
}

Promise<Ref<ResearchStat>> LabResearchServiceBridge::GetActiveResearch() {
    return WhenSetup([this] { return _currentResearchStat; });
}

Promise<Ref<ResearchStat>> LabResearchServiceBridge::GetResearchStat(ResearchTypeEnum researchType) {
    return WhenSetup([this, researchType] {
        const auto* research = FindBy(_researchStats, &ResearchStat::ResearchType, researchType);
        if (!research) throw Error("There is no research " + ToString(researchType));
        return *research;
    });
}

Promise<> LabResearchServiceBridge::StartResearch(ResearchTypeEnum researchType) {
    return _start.Run(
        this, "research",
        [this, researchType] {
            return WhenSetup([this, researchType] { return _needs.Api.Researches.Post(researchType); })
                .Then(this, [this](const Ref<StartLabResearch>& started) {
                    UpdateResearch(started->UpdatedResearchStats);
                });
        },
        [this, researchType] {
            return _needs.Api.Get().Then(this, [this, researchType](const Ref<PlayerRetrieve>& player) {
                Setup(*player->PlayerResearchInfo);
                const auto* research = FindBy(_researchStats, &ResearchStat::ResearchType, researchType);
                return research && (*research)->StartedAt.has_value(); // it may be learned already
            });
        },
        ToString(researchType));
}

void LabResearchServiceBridge::Announce() {
    RaiseLogged("LabResearchServiceBridge.OnResearchesChanged failed!", OnResearchesChanged);
}

void LabResearchServiceBridge::UpdateResearch(const std::vector<Ref<ResearchStat>>& updatedResearchStats) {
    for (const Ref<ResearchStat>& updated : updatedResearchStats) {
        for (const Ref<ResearchStat>& research : _researchStats) {
            if (research->ResearchType != updated->ResearchType) continue;
            research->IsPreviousTierUnlocked = updated->IsPreviousTierUnlocked;
            research->StartedAt = updated->StartedAt;
            research->AvailableAt = updated->AvailableAt;
            research->BuildTime = updated->BuildTime;
            research->ParentResearches = updated->ParentResearches;
            research->ChildResearches = updated->ChildResearches;
        }
    }
    const auto running = std::ranges::find_if(_researchStats, [](const Ref<ResearchStat>& research) {
        return research->AvailableAt > PalvoTime::UtcNow();
    });
    if (running != _researchStats.end() && *running != _currentResearchStat)
        ManageCurrentResearchStat(*running);
    Announce();
}

void LabResearchServiceBridge::ManageCurrentResearchStat(const Ref<ResearchStat>& updatedCurrentResearch) {
    _completion.Renew();
    _currentResearchStat = updatedCurrentResearch;
    if (!_currentResearchStat) return;
    _timers
        .Until(&_completion,
               [research = _currentResearchStat] {
                   return research->AvailableAt && *research->AvailableAt <= PalvoTime::UtcNow();
               })
        .Then(&_completion, [this, research = _currentResearchStat] { Complete(research); });
}

void LabResearchServiceBridge::Complete(const Ref<ResearchStat>& research) {
    RefreshWhatImproved(*research);
    // Once more, as the server's clock may be behind.
    _timers.Wait(&_completion, 5).Then(&_completion, [this, research] { RefreshWhatImproved(*research); });
    for (const Ref<ResearchStat>& other : _researchStats)
        if (std::ranges::count(research->ChildResearches, other->ResearchType))
            other->IsPreviousTierUnlocked = true;
    _needs.ResearchCompletedSignal.Fire(research->ResearchType);
}

void LabResearchServiceBridge::RefreshWhatImproved(const ResearchStat& research) {
    const GameState state = _needs.GameStateSignal.CurrentState();
    switch (research.ResearchCategory) {
    case ResearchCategoryEnum::ProductionRate:
        _needs.PlayerProduction.Setup();
        _needs.GreatHall.Setup(); // citizens pay taxes by its own figures
        [[fallthrough]];
    case ResearchCategoryEnum::BuildingBuff:
        if (state == GameState::BaseView) _needs.RefreshBaseBuildingSignal.Fire();
        break;
    case ResearchCategoryEnum::CardDealerDrawCost:
        if (state == GameState::CardDealerView) _needs.RefreshCardDealerDataSignal.Fire();
        break;
    case ResearchCategoryEnum::TokenExchangeRate:
        _needs.EagleTempleService.Setup();
        break;
    case ResearchCategoryEnum::TroopBuff:
        _needs.PlayerInventory.Setup();
        break;
    default:
        break;
    }
}

} // namespace Palvo
