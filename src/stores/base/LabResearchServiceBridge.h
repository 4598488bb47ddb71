#pragma once

#include "stores/Store.h"
#include "stores/base/ILabResearchService.h"

namespace Palvo {

class GameStateSignal;
class IEagleTempleService;
class IPlayerInventory;
class IPlayerProduction;
struct IApiClientPlayer;
struct RefreshBaseBuildingSignal;
struct RefreshCardDealerDataSignal;
struct ResearchCompletedSignal;

// When the research under way ends, everything that it improves is fetched again.
class LabResearchServiceBridge final : public ILabResearchService, private Store {
public:
    LabResearchServiceBridge(IApiClientPlayer& api, IPlayerProduction& playerProduction,
                             IEagleTempleService& eagleTempleService, IPlayerInventory& playerInventory,
                             GameStateSignal& gameStateSignal,
                             RefreshCardDealerDataSignal& refreshCardDealerDataSignal,
                             RefreshBaseBuildingSignal& refreshBaseBuildingSignal,
                             ResearchCompletedSignal& researchCompletedSignal, PromiseTimerRunner& timers);

    void Setup(const PlayerResearchInfo& playerResearchInfo) override;
    Promise<> StartResearch(ResearchTypeEnum researchType) override;
    void UpdateResearch(const std::vector<Ref<ResearchStat>>& updatedResearchStats) override;
    Promise<Ref<ResearchStat>> GetResearchStat(ResearchTypeEnum researchType) override;
    Promise<std::vector<Ref<ResearchStat>>> GetAllResearchStats() override;
    Promise<Ref<ResearchStat>> GetActiveResearch() override;

private:
    void ManageCurrentResearchStat(const Ref<ResearchStat>& updatedCurrentResearch);
    void Complete(const ResearchStat& research);
    void RefreshWhatImproved(const ResearchStat& research);

    IApiClientPlayer& _api;
    IPlayerProduction& _playerProduction;
    IEagleTempleService& _eagleTempleService;
    IPlayerInventory& _playerInventory;
    GameStateSignal& _gameStateSignal;
    RefreshCardDealerDataSignal& _refreshCardDealerDataSignal;
    RefreshBaseBuildingSignal& _refreshBaseBuildingSignal;
    ResearchCompletedSignal& _researchCompletedSignal;
    std::vector<Ref<ResearchStat>> _researchStats;
    Ref<ResearchStat> _currentResearchStat;
    Scope _completion; // the wait for the current research to end
};

} // namespace Palvo
