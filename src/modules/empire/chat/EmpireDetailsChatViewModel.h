#pragma once

#include "core/Container.h"
#include "core/DateTime.h"
#include "core/Promise.h"
#include "core/Ref.h"
#include "engine/views/ViewModel.h"
#include "ui/AlertIconViewModel.h"
#include "ui/OwnedRows.h"

#include <cstdint>
#include <map>
#include <string>
#include <vector>

namespace Palvo::inline Api::inline Poco {
struct ChatMessageItem;
}

namespace Palvo {

class ErrorNotices;
class IAlertIconService;
class IEmpireChatService;
class IEmpireService;
class IPlayerProfile;
class ITouchScreenKeyboard;

class EmpireDetailsChatEntryViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, Username)
    QUIET_PROPERTY(int, AvatarId, 0)
    QUIET_PROPERTY(QString, Message)
    COMPUTED(double, TimeSinceSent) // in seconds
public:
    explicit EmpireDetailsChatEntryViewModel(const ChatMessageItem& message);

    int32_t Id() const { return _id; }

private:
    const int32_t _id;
    const DateTime _sentAt;
};

// What the members of the player's empire say, and what its scouts report. Each message has one row, by its
// number, the newest first. The server tells the number of the newest one; what lies between it and the
// newest row is fetched.
class EmpireDetailsChatViewModel final : public ViewModel {
    Q_OBJECT
    OWNED_ROWS(EmpireDetailsChatEntryViewModel, ChatEntries)
    OWNED_ROWS(EmpireDetailsChatEntryViewModel, ScoutChatEntries)
    QUIET_PROPERTY(bool, IsAllowedToChat, false)
    QUIET_PROPERTY(bool, ChatTabActive, true)
    QUIET_PROPERTY(QString, OwnName) // of the player
    Q_PROPERTY(Palvo::AlertIconViewModel* ChatAlertIcon READ ChatAlertIcon CONSTANT)
    Q_PROPERTY(Palvo::AlertIconViewModel* ScoutAlertIcon READ ScoutAlertIcon CONSTANT)
public:
    struct Needs {
        IEmpireService& Empires;
        IEmpireChatService& Chat;
        IAlertIconService& Alerts;
        IPlayerProfile& Profile;
        ITouchScreenKeyboard& Keyboard;
        ErrorNotices& Notices;
        Factory<AlertIconViewModel, std::vector<AlertTypeEnum>> AlertIcons;
    };
    explicit EmpireDetailsChatViewModel(const Needs& needs);

    // Both lists, from where they end.
    Promise<> SetupChat();
    // Up to a message that the server has told of. One of another empire changes nothing.
    Promise<> SetupChat(const std::string& empireId, int32_t newestId, bool isPlayersMessage);
    Promise<> SetupScoutChat(const std::string& empireId, int32_t newestId, bool isSetup);
    void Reset();
    void ShowNews(); // opens the tab that has some
    void NoteRead(); // the tab on show: its badge goes

    Q_INVOKABLE void OnChatButtonClicked();
    Q_INVOKABLE void ChatTabButtonClicked() { ShowTab(true); }
    Q_INVOKABLE void ScoutTabButtonClicked() { ShowTab(false); }
    Q_INVOKABLE void OnMinutePassed();

    AlertIconViewModel* ChatAlertIcon() const { return _chatAlertIcon.get(); }
    AlertIconViewModel* ScoutAlertIcon() const { return _scoutAlertIcon.get(); }

private:
    using Rows = OwnedRows<EmpireDetailsChatEntryViewModel>;
    using Messages = std::vector<Ref<ChatMessageItem>>;
    using Unsaid = std::map<int32_t, std::string>; // by number, in the order in which they were written

    void OnPlayerEmpireIdChanged(const std::string& newEmpireId);
    Promise<> TakeIn(int32_t firstId, int32_t lastId, bool isPlayersMessage);
    Promise<> FillUp(bool isAllLoaded, int pagesLeft);
    void Add(Rows& rows, const Messages& messages);
    void Say(const std::string& text);
    void ForgetWhatWasSaid();
    void Light(AlertTypeEnum alert);
    void ShowTab(bool isChat);

    const Needs _needs;
    const Owned<AlertIconViewModel> _chatAlertIcon, _scoutAlertIcon;
    std::string _empireId;                       // whose messages these are
    Unsaid _unsaid;                              // what the player has not finished, or could not send
    int32_t _highestId = 0, _highestScoutId = 0; // up to which everything has been fetched
    int32_t _lowestId = 0;                       // from which on
    int32_t _said = 0;                           // so many messages
    Scope _fetching;                             // what comes late for another empire changes nothing here
};

} // namespace Palvo
