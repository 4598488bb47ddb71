#include "map/DealerRoutes.h"
#include "map/Inhabitants.h"
#include "map/TileRoutes.h"
#include "shop/Shop.h"
#include "world/Figures.h"

#include "protocol/messages/Map.h"

#include <random>
#include <sstream>

namespace LocalServer {
namespace {

struct DealerFigures {
    std::vector<i32> Gold; // for one card, and for five
    u32 GreatHallForFive;
    double MinutesToFreeCard;
    std::vector<std::pair<ItemRarityTypeEnum, u32>> Odds; // in a hundred cards
};

const DealerFigures& Figures() {
    static const auto figures = ReadFigures<DealerFigures>("CardDealer");
    return figures;
}

const SavedThing& DealerOf(const Call& call) {
    const SavedThing* dealer = FindThing(TileOf(call), call.From.Capture("id"));
    if (!dealer || dealer->Type != u32(TileEntityTypeEnum::CardDealer))
        throw Refusal(ErrorTypeEnum::BuyCardFromNonCardDealerException);
    return *dealer;
}

template <class Answer> void ShowPrices(const Call& call, Answer& answer) {
    answer.NextReset = std::max(call.Player.FreeCardAt, call.Now - TimeSpan::FromDays(1));
    for (const CardDrawTypeEnum type :
         {CardDrawTypeEnum::SingleDrawDefault, CardDrawTypeEnum::MultiDrawDefault}) {
        const bool isPack = type == CardDrawTypeEnum::MultiDrawDefault;
        answer.AvailableCardPacks.Set(
            u32(type), CardPackProto{isPack ? 5 : 1,
                                     {{u32(ItemTypeEnum::Gold), Figures().Gold.at(u32(type)), 0}},
                                     isPack ? Figures().GreatHallForFive : 0});
    }
}

ItemTypeEnum DrawCard(SavedPlayer& player) {
    static std::minstd_rand chance{std::random_device()()};
    std::vector<double> odds;
    for (const auto& [rarity, share] : Figures().Odds) odds.push_back(share);
    const size_t drawn = std::discrete_distribution<size_t>(odds.begin(), odds.end())(chance);
    return PickCard(player, Figures().Odds[drawn].first);
}

void ShowDealer(Call& call, GetDealerProtoResponse& response) {
    response.BuildingExpiresAt = DealerOf(call).ExpiresAt;
    ShowPrices(call, response);
}

void Draw(Call& call, PurchaseDealerProtoResponse& response) {
    DealerOf(call);
    const u32 type = call.Body<PurchaseDealerProtoRequest>().DrawType;
    const bool isPack = type == u32(CardDrawTypeEnum::MultiDrawDefault);
    if (type > u32(CardDrawTypeEnum::MultiDrawDefault) ||
        (isPack && GreatHallLevel(call.Player, call.Now) < Figures().GreatHallForFive))
        throw Refusal(ErrorTypeEnum::InvalidDrawTypeWhileDrawingFromCardDealerException);
    if (!isPack && call.Player.FreeCardAt <= call.Now)
        call.Player.FreeCardAt = call.Now + TimeSpan::FromMinutes(Figures().MinutesToFreeCard);
    else
        Pay(call.Player, {{u32(ItemTypeEnum::Gold), Figures().Gold.at(type), 0}},
            ErrorTypeEnum::InsufficientResourcesForCardDrawException);
    for (int i = 0; i < (isPack ? 5 : 1); ++i) {
        const ItemTypeEnum card = DrawCard(call.Player);
        ++ItemOf(call.Player, card).Count;
        response.CardsDrawn.push_back(ItemsOf(card, 1));
    }
    ShowPrices(call, response);
}

} // namespace

void AddDealerRoutes(PlayerRoutes& routes) {
    const char* const dealer = "api/tile/{x},{y}/parcel/{parcel}/cardDealer/{id}";
    routes.On("GET", dealer, ShowDealer);
    routes.On("PUT", dealer, Draw);
}

void ControlDealer(SavedPlayer& player, const Arguments& wishes, DateTime now) {
    if (const std::string free = ValueOf(wishes, "free"); !free.empty())
        player.FreeCardAt = now + TimeSpan::FromSeconds(std::atof(free.c_str()));
    std::istringstream cards(ValueOf(wishes, "cards"));
    for (std::string name; std::getline(cards, name, ',');)
        if (const auto card = Palvo::Parse<ItemTypeEnum>(name)) player.StackedCards.push_back(u32(*card));
}

} // namespace LocalServer
