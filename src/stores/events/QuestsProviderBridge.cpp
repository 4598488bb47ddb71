#include "stores/events/QuestsProviderBridge.h"

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/events/Achievements.h"
#include "core/Errors.h"
#include "foundation/contracts/ICultureProvider.h"
#include "foundation/contracts/ITextProvider.h"
#include "protocol/enumerations/Notifications.h"

#include <algorithm>

namespace Palvo {
namespace {

struct QuestText {
    QuestTypeEnum Type{};
    const char* Title = "";
    const char* Description = "";
};
const QuestText BuiltInTexts[] = {
    {QuestTypeEnum::TreasureHunter, "Treasure Hunter", "Find {0} gold from treasure chests found on the map"},
    {QuestTypeEnum::BattleCommander, "Battle Commander", "Win {0} match making battles"},
    {QuestTypeEnum::TaxCollector, "Tax Collector", "Collect {0} total Gold in Taxes"},
    {QuestTypeEnum::OutpostMaster, "Outpost Master", "Plant {0} Outposts on the map"},
    {QuestTypeEnum::EagleTokeneer, "Eagle Tokeneer", "Donate {0} Eagle Tokens to Outposts or Empire Events"},
    {QuestTypeEnum::AxemanArmy, "Axeman Army", "Deploy a total of {0} Axemen in Battle"},
    {QuestTypeEnum::ArcherArmy, "Archer Army", "Deploy a total of {0} Archers in Battle"},
    {QuestTypeEnum::RaiderRumble, "Raider Rumble", "Deploy a total of {0} Raiders in battle"},
    {QuestTypeEnum::GolemRush, "Golem Rush", "Deploy a total of {0} Golems in battle"},
    {QuestTypeEnum::MerchantMaster, "Merchant Master", "Participate in {0} Merchant missions"},
    {QuestTypeEnum::LumberHarvest, "Lumber Harvest", "Collect {0} total Wood from your Lumber mills"},
    {QuestTypeEnum::CallingOut, "Calling Out", "Summon {0} Card Dealers to your location"},
    {QuestTypeEnum::MortarKiller, "Mortar Killer", "Destroy {0} Mortars in Battle"},
    {QuestTypeEnum::TurretThrasaher, "Turret Thrasher", "Destroy {0} Turrets in Battle"},
    {QuestTypeEnum::SniperSmasher, "Sniper Smasher", "Destroy {0} Sniper Cannons in Battle"},
    {QuestTypeEnum::AirBender, "Air Bender", "Deploy a total of {0} Eaglets in Battle"},
    {QuestTypeEnum::WartlockWar, "Wartlock War", "Deploy a total of {0} Wartlocks in Battle"},
};

} // namespace

QuestsProviderBridge::QuestsProviderBridge(IApiClientPlayer& api, ITextProvider& textProvider,
                                           ICultureProvider& cultureProvider, PromiseTimerRunner& timers,
                                           LogoutSignal& logoutSignal)
    : Store(timers), _api(api), _textProvider(textProvider), _cultureProvider(cultureProvider) {
    ForgetSetupAfter(logoutSignal);
}

Promise<OrderedMap<QuestTypeEnum, Ref<QuestItem>>> QuestsProviderBridge::GetQuests() {
    return WhenSetup([this] { return _allQuests; });
}

Promise<Ref<QuestItem>> QuestsProviderBridge::GetQuest(QuestTypeEnum questType) {
    return WhenSetup([this, questType] {
        const Ref<QuestItem>* quest = _allQuests.Find(questType);
        if (!quest) throw Error("Quest doesn't exist!");
        return *quest;
    });
}

Promise<> QuestsProviderBridge::UpdateQuest(QuestTypeEnum questType, const Ref<QuestItem>& newQuest) {
    return WhenSetup([this, questType, newQuest] {
        if (!_allQuests.Contains(questType)) throw Error("No quest to update!");
        _allQuests.Set(questType, newQuest);
        Announce(newQuest);
    });
}

void QuestsProviderBridge::Announce(const Ref<QuestItem>& quest) {
    RaiseLogged("QuestsProviderBridge.OnQuestUpdated Failed! (UpdateQuest)", OnQuestUpdated, quest->QuestType,
                quest);
}

Promise<Ref<ClaimQuestRewardResponse>> QuestsProviderBridge::ClaimQuestReward(QuestTypeEnum questType) {
    using Answer = std::optional<Ref<ClaimQuestRewardResponse>>;
    return _claims.RunNoting(
        this, ToString(questType), [this, questType] { return GetQuest(questType); },
        [this, questType](const Ref<QuestItem>&) { return Changing(_api.Quests.Put(questType)); },
        [this, questType](const Ref<QuestItem>& before) {
            return Setup().Then(this, [this, questType, before]() -> Answer {
                const Ref<QuestItem>* now = _allQuests.Find(questType);
                if (now && (*now)->Tier == before->Tier && (*now)->IsRewardClaimable) return {};
                const auto claimed = std::make_shared<ClaimQuestRewardResponse>();
                for (const auto& [type, each] : _allQuests) claimed->UpdatedQuests.push_back(each);
                return claimed;
            });
        });
}

Promise<std::pair<std::string, std::string>>
QuestsProviderBridge::GetTitleAndDescription(QuestTypeEnum questType, int32_t mileStoneAmount) {
    const auto found = std::ranges::find(BuiltInTexts, questType, &QuestText::Type);
    const QuestText builtIn = found == std::end(BuiltInTexts) ? QuestText() : *found;
    const std::string key = "QuestTypeEnum." + std::to_string(int32_t(questType));
    return _cultureProvider.GetCulture().Then(this, [=, this](const Culture& culture) {
        const std::string amount = culture.ToWhole(mileStoneAmount);
        return All<std::string>({_textProvider.GetText(key + ".Title")
                                     .Catch(this, [builtIn](const std::exception&) { return builtIn.Title; }),
                                 _textProvider.GetText(TextWithArgs(key + ".Description", {amount}))
                                     .Catch(this,
                                            [builtIn, amount](const std::exception&) {
                                                std::string text = builtIn.Description;
                                                const size_t place = text.find("{0}");
                                                return place == text.npos ? text
                                                                          : text.replace(place, 3, amount);
                                            })})
            .Then(this, [](const std::vector<std::string>& texts) { return std::pair(texts[0], texts[1]); });
    });
}

void QuestsProviderBridge::Setup(const std::vector<Ref<QuestItem>>& quests) {
    const auto known = std::exchange(_allQuests, {});
    for (const Ref<QuestItem>& quest : quests) _allQuests.Set(quest->QuestType, quest);
    FinishSetup();
    // After a lost answer this is how screens hear of the next tier.
    for (const Ref<QuestItem>& quest : quests)
        if (known.Contains(quest->QuestType)) Announce(quest);
}

Promise<> QuestsProviderBridge::Setup() {
    return Reload([this] { return _api.Quests.Get(); },
                  [this](const Ref<QuestsRetrieve>& answer) { Setup(answer->Quests); });
}

} // namespace Palvo
