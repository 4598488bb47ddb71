#pragma once

#include "stores/PaidCommand.h"
#include "stores/Store.h"
#include "stores/base/ILabResearchService.h"

namespace Palvo {

class GameStateSignal;
class IEagleTempleService;
class IGreatHallProvider;
class IPlayerInventory;
class IPlayerProduction;
struct IApiClientPlayer;
struct RefreshBaseBuildingSignal;
struct RefreshCardDealerDataSignal;
struct ResearchCompletedSignal;

// When the research under way ends, everything that it improves is fetched again.
class LabResearchServiceBridge final : public ILabResearchService, private Store {
public:
    struct Needs {
        IApiClientPlayer& Api;
        IPlayerProduction& PlayerProduction;
        IGreatHallProvider& GreatHall;
        IEagleTempleService& EagleTempleService;
        IPlayerInventory& PlayerInventory;
        Palvo::GameStateSignal& GameStateSignal;
        Palvo::RefreshCardDealerDataSignal& RefreshCardDealerDataSignal;
        Palvo::RefreshBaseBuildingSignal& RefreshBaseBuildingSignal;
        Palvo::ResearchCompletedSignal& ResearchCompletedSignal;
        PromiseTimerRunner& Timers;
    };
    explicit LabResearchServiceBridge(const Needs& needs);

    void Setup(const PlayerResearchInfo& playerResearchInfo) override;
    Promise<> StartResearch(ResearchTypeEnum researchType) override;
    void UpdateResearch(const std::vector<Ref<ResearchStat>>& updatedResearchStats) override;
    Promise<Ref<ResearchStat>> GetResearchStat(ResearchTypeEnum researchType) override;
    Promise<std::vector<Ref<ResearchStat>>> GetAllResearchStats() override;
    Promise<Ref<ResearchStat>> GetActiveResearch() override;

private:
    void Announce();
    void ManageCurrentResearchStat(const Ref<ResearchStat>& updatedCurrentResearch);
    void Complete(const Ref<ResearchStat>& research);
    void RefreshWhatImproved(const ResearchStat& research);

    Needs _needs;
    std::vector<Ref<ResearchStat>> _researchStats;
    Ref<ResearchStat> _currentResearchStat;
    PaidCommand<> _start{Starts};
    Scope _completion; // the wait for the current research to end
};

} // namespace Palvo
