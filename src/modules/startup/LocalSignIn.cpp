/*
 * Signs a player in by fetching a list of players from the local server and letting the user pick
 * one from an action sheet. SignIn sends the request, ReadPlayers turns the body into names and
 * tokens, and Choose returns a promise that the pressed button settles with that player's token.
 */
#include "modules/startup/LocalSignIn.h"

#include "core/Errors.h"
#include "engine/contracts/IHttpTransport.h"
#include "foundation/Configuration.h"
#include "foundation/contracts/IDialogService.h"

#include <nlohmann/json.hpp>

namespace Palvo {
namespace {

class ChoiceButton final : public IActionSheetButton {
public:
    ChoiceButton(DialogActionType actionType, std::string text, std::function<void()> press)
        : _actionType(actionType), _text(std::move(text)), _press(std::move(press)) {}
    DialogActionType ActionType() const override { return _actionType; }
    std::string Text() const override { return _text; }
    void PressButton() override { _press(); }

private:
    DialogActionType _actionType;
    std::string _text;
    std::function<void()> _press;
};

} // namespace

Promise<std::string> LocalSignIn::SignIn() {
    HttpRequest request;
    // Nothing is put between the two parts, so the manifest address has to bring its own trailing
    // slash.
    request.Url = Configuration::CurApiManifestUrl() + "players.json";
    request.TimeoutSeconds = 10;
    return _transport.Send(request).Then(this, [this](const HttpResponse& response) {
        // Throwing inside the handler rejects the promise that SignIn returned, so the caller sees
        // one kind of failure.
        if (!response.IsSuccess()) throw Error("There is no local server that knows players.");
        return Choose(ReadPlayers(response.Body));
    });
}

std::vector<LocalSignIn::KnownPlayer> LocalSignIn::ReadPlayers(const std::string& json) {
    std::vector<KnownPlayer> players;
    // Malformed JSON, or an entry without Name or Token, throws here; one bad entry therefore
    // fails the whole list.
    for (const auto& player : nlohmann::json::parse(json))
        players.push_back({player.at("Name").get<std::string>(), player.at("Token").get<std::string>()});
    return players;
}

Promise<std::string> LocalSignIn::Choose(const std::vector<KnownPlayer>& players) {
    // The copies in the button handlers share their state with the promise returned below, so a
    // press after this method has returned still reaches the caller.
    const Promise<std::string> answer;
    std::vector<std::shared_ptr<IActionSheetButton>> buttons;
    for (const KnownPlayer& player : players)
        buttons.push_back(std::make_shared<ChoiceButton>(DialogActionType::Custom, player.Name,
                                                         [answer, player] { answer.Resolve(player.Token); }));
    // Added after the players, so an empty list still leaves a button that settles the promise.
    buttons.push_back(std::make_shared<ChoiceButton>(DialogActionType::Cancel, "Cancel",
                                                     [answer] { answer.Reject(Error("User Cancelled.")); }));
    _dialogService.DisplayActionSheet("Who are you?", "The local server knows these players.", buttons);
    return answer;
}

} // namespace Palvo
