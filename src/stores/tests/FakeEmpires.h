#pragma once

#include "stores/empire/IEmpireService.h"

namespace Palvo {

// Knows whether the player is in an empire, and from which level of the great hall on they can be.
struct FakeEmpires : IEmpireService {
    bool IsIn = false;
    uint32_t Required = 4;

    Promise<bool> IsPlayerInEmpire() override { return Promise<bool>::Resolved(IsIn); }
    Promise<uint32_t> GetEmpireGhLevelRequired() override { return Promise<uint32_t>::Resolved(Required); }

    Promise<> Setup() override { return {}; }
    void Setup(const PlayerEmpireInfo&) override {}
    Promise<std::vector<uint32_t>> GetAvailableEmpireBanners() override { return {}; }
    Promise<std::string> GetPlayerEmpireId() override { return {}; }
    Promise<Ref<EmpireRecommendationsRetrieve>> GetNotInEmpireInfo() override { return {}; }
    Promise<std::vector<Ref<EmpireSearchItem>>> SearchEmpire(const std::string&) override { return {}; }
    Promise<Ref<IEmpireServiceEntry>> GetEmpire(const std::string&) override { return {}; }
    Promise<Ref<IEmpireServiceEntry>> CreateEmpire(const CreateEmpireArgs&) override { return {}; }
    Promise<> AnswerInvite(const std::string&, bool) override { return {}; }
    void NotifyActiveEventUpdated(const Ref<EventDetails>&, const std::string&) override {}
    void NotifyActiveRevoltUpdated(const Ref<RevoltDetails>&, const std::string&) override {}
};

} // namespace Palvo
