#include "modules/empire/chat/EmpireDetailsChatViewModel.h"

#include "api/records/empire/Chat.h"
#include "api/records/inbox/Alerts.h"
#include "core/Log.h"
#include "engine/contracts/ITouchScreenKeyboard.h"
#include "foundation/PalvoTime.h"
#include "foundation/StringExtensions.h"
#include "protocol/enumerations/Notifications.h"
#include "stores/empire/IEmpireChatService.h"
#include "stores/empire/IEmpireService.h"
#include "stores/inbox/IAlertIconService.h"
#include "stores/player/IPlayerProfile.h"
#include "ui/ErrorNotices.h"

#include <algorithm>
#include <set>

namespace Palvo {
namespace {

constexpr int32_t page = 50;     // so many messages are filled up with older ones
constexpr int mostPages = 10;    // among which they are looked for
constexpr size_t mostRows = 500; // each costs time whenever somebody speaks
constexpr int mostLetters = 300;

// What is on its way stands at the end, until the server gives it a number.
constexpr int32_t firstUnsent = INT32_MAX / 2;
constexpr int32_t unfinished = 0; // what the player was writing comes first
bool IsUnsent(const EmpireDetailsChatEntryViewModel& row) { return row.Id() >= firstUnsent; }

} // namespace

EmpireDetailsChatEntryViewModel::EmpireDetailsChatEntryViewModel(const ChatMessageItem& message)
    : _id(message.Id), _sentAt(message.SentAt) {
    SetUsername(QString::fromStdString(message.Username));
    SetAvatarId(message.Avatar);
    SetMessage(QString::fromStdString(message.Message));
}

double EmpireDetailsChatEntryViewModel::GetTimeSinceSent() const {
    return std::max(0., (PalvoTime::UtcNow() - _sentAt).TotalSeconds());
}

EmpireDetailsChatViewModel::EmpireDetailsChatViewModel(const Needs& needs)
    : _needs(needs), _chatAlertIcon(needs.AlertIcons.Create({AlertTypeEnum::EmpireChatUpdated})),
      _scoutAlertIcon(needs.AlertIcons.Create({AlertTypeEnum::EmpireScoutUpdated})) {
    needs.Empires.OnPlayerEmpireIdChanged.Subscribe(this,
                                                    &EmpireDetailsChatViewModel::OnPlayerEmpireIdChanged);
    CommandNews::Instance().DoneAfterAll.Subscribe(this, &EmpireDetailsChatViewModel::ForgetWhatWasSaid);
}

void EmpireDetailsChatViewModel::OnPlayerEmpireIdChanged(const std::string& newEmpireId) {
    if (newEmpireId == _empireId) return;
    _empireId = newEmpireId;
    _unsaid.clear();
    ChatEntries().Clear();
    Reset();
}

void EmpireDetailsChatViewModel::Reset() {
    _fetching.Renew();
    ChatEntries().RemoveIf([](const auto& row) { return !IsUnsent(row); });
    ScoutChatEntries().Clear();
    SetChatTabActive(true);
    _highestId = _highestScoutId = _lowestId = 0;
}

// What it shows

Promise<> EmpireDetailsChatViewModel::SetupChat() {
    _needs.Profile.GetDisplayName()
        .Then(this, [this](const std::string& name) { SetOwnName(QString::fromStdString(name)); })
        .Catch(this, [](const std::exception&) {});
    const auto newest = [](const std::vector<int32_t>& ids) { return std::ranges::max(ids); };
    return _needs.Chat.GetMessageIds()
        .Then(&_fetching,
              [this, newest](const std::vector<int32_t>& ids) {
                  if (newest(ids) > 0) return Promise<int32_t>::Resolved(newest(ids));
                  // Nobody has spoken yet, or nobody knows: the server did not answer before.
                  return _needs.Chat.GetTopMessages(true).Then(
                      &_fetching, [](const Ref<TopChatMessagesRetrieve>& top) { return top->TopMessageId; });
              })
        .Then(&_fetching, [this](int32_t newestId) { return SetupChat(_empireId, newestId, false); })
        .Then(&_fetching, [this] { return FillUp(false, mostPages); })
        .Then(&_fetching, [this] { return _needs.Chat.GetScoutMessageIds(); })
        .Then(&_fetching, [this, newest](const std::vector<int32_t>& ids) {
            return SetupScoutChat(_empireId, newest(ids), true);
        });
}

Promise<> EmpireDetailsChatViewModel::SetupChat(const std::string& empireId, int32_t newestId,
                                                bool isPlayersMessage) {
    if (empireId.empty() || empireId != _empireId || newestId <= _highestId) return Promise<>::Resolved();
    // Without a row it begins with the newest page.
    const int32_t first = _highestId > 0 ? _highestId + 1 : std::max(1, newestId - page + 1);
    return TakeIn(first, newestId, isPlayersMessage);
}

Promise<> EmpireDetailsChatViewModel::TakeIn(int32_t firstId, int32_t lastId, bool isPlayersMessage) {
    return _needs.Chat.GetMessages(firstId, lastId)
        .Then(&_fetching, [=, this](const Ref<ChatMessagesRetrieve>& messages) {
            // Another fetch may have got further meanwhile.
            _highestId = std::max(_highestId, lastId);
            _lowestId = _lowestId ? std::min(_lowestId, firstId) : firstId;
            Add(ChatEntries(), messages->ChatMessages);
            bool isNews = false;
            for (const Ref<ChatMessageItem>& message : messages->ChatMessages)
                if (QString::fromStdString(message->Username) == GetOwnName())
                    std::erase_if(_unsaid, [&](const auto& each) { return each.second == message->Message; });
                else
                    isNews = true;
            if (!isPlayersMessage && isNews) Light(AlertTypeEnum::EmpireChatUpdated);
        });
}

// Older messages, page by page from where the last one began, whatever bots have said there.
Promise<> EmpireDetailsChatViewModel::FillUp(bool isAllLoaded, int pagesLeft) {
    if (isAllLoaded || !pagesLeft || _lowestId <= 1 || ChatEntries().Count() >= size_t(page))
        return Promise<>::Resolved();
    const int32_t last = _lowestId - 1, first = std::max(1, _lowestId - page);
    return _needs.Chat.GetMessages(first, last)
        .Then(&_fetching, [this, first, pagesLeft](const Ref<ChatMessagesRetrieve>& older) {
            _lowestId = std::min(_lowestId, first);
            Add(ChatEntries(), older->ChatMessages);
            return FillUp(older->IsAllMessagesLoaded, pagesLeft - 1);
        });
}

Promise<> EmpireDetailsChatViewModel::SetupScoutChat(const std::string& empireId, int32_t newestId,
                                                     bool isSetup) {
    if (empireId.empty() || empireId != _empireId || newestId <= _highestScoutId)
        return Promise<>::Resolved();
    const int32_t first = _highestScoutId > 0 ? _highestScoutId + 1 : std::max(1, newestId - page + 1);
    return _needs.Chat.GetScoutMessages(first, newestId)
        .Then(
            &_fetching,
            [=, this](const Ref<ScoutMessagesRetrieve>& messages) {
                _highestScoutId = std::max(_highestScoutId, newestId);
                Add(ScoutChatEntries(), messages->ChatMessages);
                if (!isSetup && !messages->ChatMessages.empty()) Light(AlertTypeEnum::EmpireScoutUpdated);
            },
            [](const std::exception& error) {
                Log::Exception(error, "EmpireDetailsChatViewModel.SetupScoutChat Failed!");
            });
}

void EmpireDetailsChatViewModel::Add(Rows& rows, const Messages& messages) {
    std::set<int32_t> known;
    for (const auto& row : rows) known.insert(row->Id());
    Rows::List added;
    for (const Ref<ChatMessageItem>& message : messages) {
        if ((message->IsBot && &rows == &ChatEntries()) || !known.insert(message->Id).second) continue;
        added.push_back(MakeOwned<EmpireDetailsChatEntryViewModel>(*message));
    }
    if (added.empty()) return;
    // What the player has said may come back before the answer.
    rows.RemoveIf([&](const auto& row) {
        return IsUnsent(row) && std::ranges::any_of(added, [&](const auto& one) {
                   return one->GetUsername() == row.GetUsername() && one->GetMessage() == row.GetMessage();
               });
    });
    rows.Append(std::move(added));
    rows.Sort([](const auto& a, const auto& b) { return a.Id() > b.Id(); });
    if (rows.Count() > mostRows)
        rows.RemoveIf([oldest = rows[mostRows - 1].Id()](const auto& row) { return row.Id() < oldest; });
}

void EmpireDetailsChatViewModel::Light(AlertTypeEnum alert) {
    _needs.Alerts.UpdateAlertIcons({std::make_shared<AlertIcon>(alert, 1)});
}

void EmpireDetailsChatViewModel::ShowNews() {
    const bool isChat = _chatAlertIcon->GetActiveAlerts() > 0;
    if (isChat || _scoutAlertIcon->GetActiveAlerts() > 0) SetChatTabActive(isChat);
}

void EmpireDetailsChatViewModel::NoteRead() {
    _needs.Alerts.DismissAlertIcons(
        {GetChatTabActive() ? AlertTypeEnum::EmpireChatUpdated : AlertTypeEnum::EmpireScoutUpdated});
}

void EmpireDetailsChatViewModel::ShowTab(bool isChat) {
    NoteRead(); // also what has come to the other one while it was on show
    SetChatTabActive(isChat);
    NoteRead();
}

void EmpireDetailsChatViewModel::OnMinutePassed() {
    for (const auto* rows : {&ChatEntries(), &ScoutChatEntries()})
        for (const auto& row : *rows) row->OnPropertyChanged("TimeSinceSent");
}

// What the player says

void EmpireDetailsChatViewModel::OnChatButtonClicked() {
    if (!GetIsAllowedToChat()) return;
    const auto [begunId, begun] = _unsaid.empty() ? Unsaid::value_type() : *_unsaid.begin();
    _needs.Keyboard.Open({.Text = begun, .CharacterLimit = mostLetters})
        .Then(this, // the list may be made anew meanwhile
              [this, begunId, empire = _empireId](const KeyboardResult& written) {
                  if (empire != _empireId) return;
                  _unsaid.erase(begunId);
                  if (StringExtensions::IsBlank(written.Text)) return;
                  if (written.Result == KeyboardResultType::LostFocus) _unsaid[unfinished] = written.Text;
                  if (written.Result == KeyboardResultType::Done) Say(written.Text);
              })
        .Catch(this, [](const std::exception&) {}); // they write already
}

void EmpireDetailsChatViewModel::Say(const std::string& text) {
    const Promise<Ref<ChatMessageItem>> said = _needs.Chat.AddNewMessage(text);
    if (IsStillUnderWay(said.Failure())) return; // it stands there already
    const int32_t id = firstUnsent + _said++;
    // It stands there at once, under the player's name.
    const auto show = [this, text, id, said](const std::string& name, int32_t avatar) {
        if (!said.IsPending()) return;
        ChatMessageItem unsent;
        unsent.Id = id;
        unsent.Username = name;
        unsent.Avatar = avatar;
        unsent.Message = text;
        unsent.SentAt = PalvoTime::UtcNow();
        Add(ChatEntries(), {std::make_shared<ChatMessageItem>(unsent)});
    };
    const auto remove = [this, id] {
        ChatEntries().RemoveIf([id](const auto& row) { return row.Id() == id; });
    };
    _needs.Profile.GetDisplayName()
        .Catch(&_fetching, [](const std::exception&) { return std::string("You"); })
        .Then(&_fetching, [this, show](const std::string& name) {
            _needs.Profile.GetProfilePic().Then(
                &_fetching, [show, name](const auto& picture) { show(name, picture.first); },
                [show, name](const std::exception&) { show(name, 0); });
        });
    said.Then(
        this,
        [this, remove, empire = _empireId](const Ref<ChatMessageItem>& message) {
            if (empire != _empireId) return;
            remove();
            Add(ChatEntries(), {message});
            // Others may have spoken before.
            SetupChat(_empireId, message->Id, true).Catch(&_fetching, [](const std::exception&) {});
        },
        [this, remove, text, id, empire = _empireId](const std::exception_ptr& error) {
            if (empire != _empireId) return;
            remove();
            _unsaid[id] = text; // for another try
            Log::Exception(error,
                           "EmpireDetailsChatViewModel.OnChatButtonClicked Failed to send chat message!");
            _needs.Notices.ShowReason(error);
        });
}

// Perhaps messages that the player was to try again.
void EmpireDetailsChatViewModel::ForgetWhatWasSaid() {
    if (_unsaid.empty()) return;
    SetupChat()
        .Then(&_fetching,
              [this] {
                  for (const auto& row : ChatEntries())
                      if (row->GetUsername() == GetOwnName())
                          std::erase_if(_unsaid, [text = row->GetMessage().toStdString()](const auto& each) {
                              return each.second == text;
                          });
              })
        .Catch(&_fetching, [](const std::exception&) {});
}

} // namespace Palvo

#include "moc_EmpireDetailsChatViewModel.cpp"
