#include "shop/PartnerCards.h"

namespace LocalServer {
namespace {

void RetrieveCardHolder(Call& call, LumoraUserRetrieveProtoResponse& response) {
    response.LumoraUserId = call.Player.Id;
}
void RetrieveCards(Call& call, LumoraUserCardsRetrieveProtoResponse& response) {
    response.UserCards = call.Player.PaymentCards;
}
void RemoveCard(Call& call, RemoveLumoraCardProtoResponse& response) {
    std::erase_if(call.Player.PaymentCards,
                  [&](const LumoraCardProto& card) { return card.Id == call.From.Capture("card"); });
    response.UpdatedCards = call.Player.PaymentCards;
}

Response ShowPage(const Request& request) {
    const std::string link = "enrolment/card?g_id=" + ValueOf(request.Query, "g_id") + "&card=";
    return {200,
            "<h2>Lumora Rewards</h2>"
            "<p>Link a payment card and earn gold wherever you shop. This is a page for trying the game: its "
            "cards are not real.</p>"
            "<p><a href=\"" +
                link +
                "4242\">Link the test card ending in 4242</a></p>"
                "<p><a href=\"" +
                link +
                "0002\">Link the test card ending in 0002, which is refused</a></p>"
                "<p><a href=\"https://lumora.example/terms\">Terms</a></p>",
            "text/html",
            {}};
}

Response LinkCard(World& world, const Request& request) {
    const auto leadTo = [](const std::string& address) {
        return Response{302, "", "text/plain", {{"Location", address}}};
    };
    const std::string number = ValueOf(request.Query, "card");
    SavedPlayer* player = world.FindPlayer(ValueOf(request.Query, "g_id"));
    if (!player || number != "4242")
        return leadTo("lumora://failure?reason=The%20bank%20refuses%20this%20card.");
    LumoraCardProto card;
    card.Id = world.NewId("card");
    card.LastFourDigits = number;
    card.CardType = 1; // Visa
    card.CreatedAt = world.Now();
    player->PaymentCards.push_back(card);
    world.Save();
    return leadTo("lumora://success");
}

} // namespace

void AddPartnerCards(PlayerRoutes& routes, Router& router, World& world) {
    routes.On("GET", "api/player/lumora/profile", RetrieveCardHolder);
    routes.On("GET", "api/player/lumora/cards/", RetrieveCards);
    routes.On("DELETE", "api/player/lumora/cards/{card}", RemoveCard);
    router.On("GET", "enrolment", ShowPage);
    router.On("GET", "enrolment/card", [&world](const Request& request) { return LinkCard(world, request); });
}

} // namespace LocalServer
