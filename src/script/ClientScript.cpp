#include "script/ClientScript.h"

#include "api/records/base/BaseInfo.h"
#include "app/Client.h"
#include "core/Errors.h"
#include "core/Frames.h"
#include "core/Numbers.h"
#include "core/PromiseTimer.h"
#include "core/Uri.h"
#include "engine/GameWindow.h"
#include "engine/contracts/IHttpTransport.h"
#include "engine/render/Camera.h"
#include "engine/render/SceneMirror.h"
#include "engine/scene/Scene.h"
#include "engine/sound/OpenAlAudio.h"
#include "engine/views/PageFaults.h"
#include "engine/views/TapTaker.h"
#include "engine/views/ViewLayout.h"
#include "engine/views/ViewModel.h"
#include "engine/views/ViewModelList.h"
#include "engine/views/Writing.h"
#include "foundation/Configuration.h"
#include "foundation/contracts/GameState.h"
#include "foundation/contracts/IDeepLinkService.h"
#include "foundation/contracts/IDialogService.h"
#include "foundation/contracts/IInternetConnectivityService.h"
#include "foundation/contracts/ITutorialService.h"
#include "foundation/contracts/SessionSignals.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/IBaseViewer.h"
#include "modules/base/view/BaseViewCamera.h"
#include "modules/empire/buildings/ImperialBuildingIdentifier.h"
#include "modules/empire/city/EmpireCityViewCamera.h"
#include "modules/map/camera/MapCamera.h"
#include "modules/map/camera/MapPointer.h"
#include "modules/map/claim/ParcelMap.h"
#include "modules/map/entities/MapBuilding.h"
#include "modules/map/location/DesktopLocation.h"
#include "modules/map/player/MapPlayer.h"
#include "modules/map/tiles/IMapper.h"
#include "modules/map/tiles/ITileEntityProvider.h"
#include "screens/Navigator.h"
#include "screens/Travel.h"
#include "screens/player/ProfileStatsViewModel.h"
#include "screens/session/IGameResetManager.h"
#include "script/PlayerState.h"
#include "script/ShownViews.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/IBaseProvider.h"
#include "stores/base/SetSkinPreviewSignal.h"
#include "stores/base/VisitBaseSetupSignal.h"
#include "ui/services/SoundService.h"
#include "world/IModels.h"

#include <QDir>
#include <QGuiApplication>
#include <QImage>
#include <QMetaMethod>
#include <QQuickWindow>

#include <cstdio>
#include <fstream>
#include <malloc.h>
#include <random>
#include <sstream>
#include <unistd.h>

namespace Palvo {
namespace {

constexpr double LongestWait = 60; // seconds

// "first the rest" into "first" and "the rest".
std::pair<std::string, std::string> Split(const std::string& text, char separator = ' ') {
    const size_t end = text.find(separator);
    if (end == text.npos) return {text, ""};
    const size_t next = text.find_first_not_of(' ', end + 1);
    return {text.substr(0, text.find_last_not_of(' ', end - (separator == ' ' ? 0 : 1)) + 1),
            next == text.npos ? "" : text.substr(next)};
}

// What the container keeps on its lists.
struct Services {
    Services(Every<IInitializable> initialised, Every<ITickable> ticked, Every<IDisposable> disposed)
        : Initialised(std::move(initialised)), Ticked(std::move(ticked)), Disposed(std::move(disposed)) {}
    Every<IInitializable> Initialised;
    Every<ITickable> Ticked;
    Every<IDisposable> Disposed;
};

template <class T> void Print(const char* title, const Every<T>& services) {
    std::printf("%s:\n", title);
    for (const T* service : services) std::printf("    %s\n", NameOf(typeid(*service)).c_str());
}

constexpr double Megabyte = 1 << 20;

double MegabytesInUse() {
    long pages = 0;
    std::ifstream("/proc/self/statm").ignore(64, ' ') >> pages;
    return double(pages) * double(sysconf(_SC_PAGESIZE)) / Megabyte;
}

// Without what has been freed and is kept for later.
double MegabytesAllocated() {
    const struct mallinfo2 memory = mallinfo2();
    return double(memory.uordblks + memory.hblkhd) / Megabyte;
}

template <class T> T NumberIn(const std::string& text) {
    T number{};
    if (!TryParseNumber(text, number)) throw Error(text + " is no number");
    return number;
}

template <Enumeration T> T Read(const std::string& name, const char* kind) {
    if (const std::optional<T> value = Parse<T>(name)) return *value;
    throw Error(std::string("There is no such ") + kind);
}

} // namespace

// Some are over at once, others are waited for.
template <class Action>
ClientScript::Instruction::Instruction(Action action)
    : function([action](std::string rest) -> Routine {
          if constexpr (std::is_void_v<std::invoke_result_t<Action, std::string>>)
              action(rest);
          else
              co_await action(rest);
          co_return;
      }) {}

ClientScript::ClientScript(Client& client, Frames& frames, GameWindow& window, IHttpTransport& transport,
                           const SceneMirror& mirror)
    : _client(client), _frames(frames), _window(window), _transport(transport), _hands(window),
      _mirror(mirror), _drawMeter(window.Window()), _randomPlayer(client, frames, window),
      _hurriedPlayer(
          client, frames, window, [this](const std::string& route) { return CallServer(route); },
          [this] { return Compare(); }),
      _eagerPlayer(client, frames, window,
                   [this](const std::string& instructions) { return CarryOutAll(instructions); }),
      _instructions(Instructions()) {}

bool ClientScript::Run(const std::string& file) {
    std::ifstream input(file);
    if (!input) return false;
    std::vector<Line> lines;
    std::string text;
    size_t times = 1, first = 0; // of what is repeated
    for (int number = 1; std::getline(input, text); ++number) {
        const auto [verb, rest] = Split(text);
        if (verb == "repeat") {
            times = std::stoul(rest);
            first = lines.size();
        } else if (verb == "end") {
            const std::vector<Line> part(lines.begin() + ptrdiff_t(first), lines.end());
            for (; times > 1; --times) lines.insert(lines.end(), part.begin(), part.end());
        } else if (!verb.empty() && verb[0] != '#') {
            lines.push_back({number, verb, rest});
        }
    }
    _frames.Run(this, Play(std::move(lines)));
    return true;
}

Routine ClientScript::Play(std::vector<Line> lines) {
    // The game is there at the end of the first frame.
    co_await NextFrame{};
    co_await NextFrame{};
    for (const Line& line : lines) {
        std::string failure;
        try {
            co_await CarryOut(line.Verb, line.Rest);
        } catch (const std::exception& error) {
            failure = error.what();
        }
        if (failure.empty()) continue;
        std::fprintf(stderr, "Line %d, %s %s: %s\n", line.Number, line.Verb.c_str(), line.Rest.c_str(),
                     failure.c_str());
        const QString picture = QDir::current().filePath("failed.png");
        _window.Window().grabWindow().save(picture);
        std::fprintf(stderr, "What the player sees is in %s\n", qUtf8Printable(picture));
        QGuiApplication::exit(1);
        co_return;
    }
}

Routine ClientScript::CarryOut(const std::string& verb, const std::string& rest) const {
    const auto instruction = _instructions.find(verb);
    if (instruction == _instructions.end()) throw Error("There is no such instruction");
    return instruction->second(rest);
}

Routine ClientScript::FollowFile(std::string file) {
    std::ifstream input(file);
    for (std::string text;;) {
        if (!std::getline(input, text)) {
            input.clear();
            co_await NextFrame{};
            continue;
        }
        const auto [verb, rest] = Split(text);
        try {
            co_await CarryOut(verb, rest);
            std::printf("%s: done\n", text.c_str());
        } catch (const std::exception& error) {
            std::printf("%s: %s\n", text.c_str(), error.what());
        }
        std::fflush(stdout);
    }
}

ClientScript::Table ClientScript::Instructions() {
    const auto services = [this]() -> const Container& { return _client.Services(); }; // a reset makes others
    return {
        // What the player sees and does
        {"wait",
         [this](const std::string& rest) {
             return WaitFor(ConditionOf(rest), true, [this, rest] { return WhatIsInPlaceOf(rest); });
         }},
        {"gone", [this](const std::string& rest) { return WaitFor(ConditionOf(rest), false); }},
        {"call", [this](const std::string& rest) { Call(rest); }},
        {"set", [this](const std::string& rest) { Set(rest); }},
        {"press", [this](const std::string& rest) { return Press(rest); }},
        {"write", [this](const std::string& rest) { return Write(rest); }},
        {"drag", [this](const std::string& rest) { return Drag(rest); }},
        {"flick",
         [this](const std::string& rest) {
             const std::vector<QPointF> points = ReadPoints(rest);
             return _hands.Flick(points.front(), points.back());
         }},
        {"tap", [this](const std::string& rest) { return Tap(rest); }},
        {"pinch", [this](const std::string& rest) { return Pinch(rest); }},
        {"back", [this](const std::string&) { return _hands.PressBack(); }},
        {"play", [this](const std::string& rest) { return PlayAtRandom(rest); }},
        {"hurry",
         [this](const std::string& rest) { return Hurry(rest, HurriedPlayer::Trouble::LateAnswer); }},
        {"insist", [this](const std::string& rest) { return Insist(rest); }},
        {"eager", [this](const std::string& rest) { return PlayTutorial(rest); }},
        {"silence", [this](const std::string& rest) { return PlayInSilence(rest); }},
        {"look", [this](const std::string& rest) { return LookAt(rest); }},
        {"stand", [this](const std::string& rest) { Stand(rest); }},
        {"walk", [this](const std::string& rest) { return Walk(rest); }},
        {"follow", [this](const std::string& rest) { return FollowFile(rest); }},
        {"pass", [this](const std::string& rest) { return Pass(rest); }},
        {"focus",
         [](const std::string& rest) {
             // Phones tell of two states either way.
             for (const auto state :
                  {Qt::ApplicationInactive, rest == "off" ? Qt::ApplicationSuspended : Qt::ApplicationActive})
                 Q_EMIT qApp->applicationStateChanged(state);
         }},

        // Where the game goes
        {"enter",
         [services](const std::string& rest) {
             services().Resolve<GameStateSignal>().Fire(Read<GameState>(rest, "module"));
         }},
        {"open", [services](const std::string& rest) { services().Resolve<Navigator>().Open(rest); }},
        {"link",
         [services](const std::string& rest) {
             services().Resolve<IDeepLinkService>().ReceiveDeepLink(rest);
         }},
        {"replay", [this](const std::string& rest) { ShowBase(rest, EntryIntentEnum::BattleReplay); }},
        {"scout", [this](const std::string& rest) { ShowBase(rest, EntryIntentEnum::EnemyBaseView); }},
        {"besiege",
         [this](const std::string& rest) {
             ShowBase(rest, rest.empty() ? EntryIntentEnum::ScoutEmpireEventBattleBase
                                         : EntryIntentEnum::StrongHoldWarsBattleReplay);
         }},
        {"visit", [this](const std::string& rest) { Visit(rest); }},
        {"profile",
         [services](const std::string& rest) {
             services().Resolve<ProfileStatsViewModel>().SetupAndActivateViewModel(
                 rest, ProfileStatsViewModel::ExitIntent::UserProfile, 1);
         }},
        {"tell", [this](const std::string& rest) { Tell(rest); }},
        {"preview",
         [services](const std::string& rest) {
             services().Resolve<SetSkinPreviewSignal>().Fire(Read<BuildingSkinEnum>(rest, "skin"), {});
         }},
        {"reset",
         [services](const std::string& rest) {
             if (rest == "failed")
                 services().Resolve<ResetSignal>().Fire();
             else
                 services().Resolve<IGameResetManager>().ForceReset();
         }},
        {"compare", [this](const std::string&) { return Compare(); }},
        {"quit", [this](const std::string&) { return Quit(); }},

        // The local server
        {"fault", [this](const std::string& rest) { return CallServer("fault?" + rest); }},
        {"server", [this](const std::string& rest) { return CallServer(rest); }},

        // What it tells
        {"picture", [this](const std::string& rest) { return SavePicture(rest); }},
        {"facts", [this](const std::string&) { return PrintFacts(); }},
        {"services", [this](const std::string&) { PrintServices(); }},
        {"log", [](const std::string& rest) { Configuration::CurConfig().LocalLogsEnabled = rest != "off"; }},
        {"say", [this](const std::string& rest) { Say(rest); }},
        {"weigh", [this](const std::string& rest) { Weigh(rest); }},
        {"listen", [this](const std::string& rest) { Listen(rest); }},
    };
}

Routine ClientScript::Drag(const std::string& text) {
    std::vector<PlayerHands::Way> ways;
    for (std::string left = text; !left.empty();) {
        const size_t end = std::min(left.find(" and "), left.size());
        ways.push_back(ReadPoints(left.substr(0, end)));
        left.erase(0, end + 5);
    }
    return _hands.Move(std::move(ways));
}

Routine ClientScript::Pinch(const std::string& text) {
    float x = 0, y = 0, from = 0, to = 0, turn = 0;
    std::istringstream(text) >> x >> y >> from >> to >> turn;
    return _hands.Pinch({x, y}, from, to, turn);
}

Routine ClientScript::PlayAtRandom(const std::string& text) {
    float seconds = 0;
    uint32_t seed = std::random_device()();
    std::istringstream words(text);
    words >> seconds;
    if (uint32_t chosen = 0; words >> chosen) seed = chosen;
    std::printf("Plays at random from the seed %u\n", seed);
    std::fflush(stdout);
    return _randomPlayer.Play(seconds, seed);
}

Routine ClientScript::Hurry(const std::string& text, HurriedPlayer::Trouble trouble) {
    const auto [elsewhere, way] = Split(text);
    const std::string then = " then ";
    const size_t end = way.find(then);
    const auto lead = [this, way = way.substr(0, end)] { return CarryOutAll(way); };
    if (end == way.npos) return _hurriedPlayer.Play(lead, elsewhere, trouble);
    const std::string action = way.substr(end + then.size());
    const auto press = [this, action] { return CarryOutAll(action); };
    return _hurriedPlayer.PlayOnce(lead, press, action, elsewhere, trouble);
}

Routine ClientScript::Insist(const std::string& text) {
    const auto [trouble, rest] = Split(text);
    if (trouble != "late" && trouble != "lost") throw Error("A request is late, or its answer is lost");
    return Hurry(rest, trouble == "late" ? HurriedPlayer::Trouble::LateRequest
                                         : HurriedPlayer::Trouble::LostAnswer);
}

Routine ClientScript::PlayTutorial(const std::string& text) {
    uint32_t seed = 0;
    int restlessness = 0;
    std::istringstream(text) >> seed >> restlessness;
    return _eagerPlayer.Play(seed, restlessness);
}

Routine ClientScript::PlayInSilence(const std::string& text) {
    const std::string until = " until ";
    const size_t end = text.find(until);
    const auto act = [this, actions = text.substr(0, end)] { return CarryOutAll(actions); };
    return end == text.npos
               ? _hurriedPlayer.PlayInSilence(act)
               : _hurriedPlayer.PlayThroughGap(act, ConditionOf(text.substr(end + until.size())));
}

Routine ClientScript::CarryOutAll(std::string instructions) const {
    while (!instructions.empty()) {
        const auto [next, others] = Split(instructions, ';');
        const auto [verb, rest] = Split(next);
        co_await CarryOut(verb, rest);
        instructions = others;
    }
}

Routine ClientScript::Pass(std::string seconds) {
    // The player sees no more of a slow frame than of another.
    for (float left = NumberIn<float>(seconds); left > 0; left -= std::min(_frames.DeltaTime(), 0.05f))
        co_await NextFrame{};
}

Routine ClientScript::SavePicture(std::string file) {
    if (!_window.Window().grabWindow().save(QString::fromStdString(file)))
        throw Error("The picture could not be written");
    if (const std::string faults = LayoutFaults(*_window.Window().contentItem()); !faults.empty())
        throw Error(file + " shows a page with faults:\n" + faults);
    auto faults = PageFaults(_window.Window());
    for (int look = 0; look < 3; ++look) { // what still moves is none
        if (faults.empty()) co_return;
        co_await Seconds{0.7f};
        const auto later = PageFaults(_window.Window());
        std::erase_if(faults, [&](const auto& fault) { return !later.contains(fault.first); });
    }
    if (faults.empty()) co_return;
    std::string told = file + " shows a page with faults:";
    for (const auto& [item, fault] : faults) told += '\n' + fault;
    throw Error(told);
}

std::optional<QPointF> ClientScript::FindOnMap(TileEntityTypeEnum kind) const {
    const Container& services = _client.Services();
    const QVector3D player = services.Resolve<MapPlayer>().Object().Position();
    const MapBuilding* nearest = nullptr;
    float least = 0;
    for (const MapBuilding* building : services.Resolve<Scene>().FindAll<MapBuilding>()) {
        const MapEntity& entity = *building->Entity();
        if (entity.BuildingType != kind || entity.IsPlayers || !building->Object().IsActiveInHierarchy())
            continue;
        const float distance = building->Object().Position().distanceToPoint(player);
        if (nearest && distance >= least) continue;
        least = distance;
        nearest = building;
    }
    if (!nearest) return {};
    const Camera& camera = services.Resolve<MapCamera>().MainCamera();
    const QVector3D place = nearest->Object().Position() + QVector3D(0, nearest->Height() / 2, 0);
    if (QVector3D::dotProduct(camera.Object().Forward(), place - camera.Object().Position()) <= 0) return {};
    const QPointF point = OnScreen(camera, place);
    if (!QRectF(QPointF(), _window.Window().size()).contains(point) ||
        FindTapTaker(_window.Window(), point) ||
        services.Resolve<MapPointer>().Find(camera.WorldToScreenPoint(place)) != nearest)
        return {}; // it still falls, or something lies over it
    return point;
}

std::optional<QPointF> ClientScript::FindInCity(ImperialBuildingTypeEnum kind) const {
    const Container& services = _client.Services();
    const Camera& camera = services.Resolve<EmpireCityViewCamera>().MainCamera();
    for (const auto* building : services.Resolve<Scene>().FindAll<ImperialBuildingIdentifier>())
        if (building->ImperialBuildingType() == kind)
            return OnScreen(camera, building->Object().Position() + QVector3D(0, CellSize, 0));
    return {};
}

Routine ClientScript::Tap(std::string kindName) {
    const std::optional<TileEntityTypeEnum> kind = Parse<TileEntityTypeEnum>(kindName);
    const std::optional<ImperialBuildingTypeEnum> building = Parse<ImperialBuildingTypeEnum>(kindName);
    if (!kind && !building) throw Error("There is nothing like this in the world");
    std::function<std::optional<QPointF>()> find = [this, kind, building] {
        return building ? FindInCity(*building) : FindOnMap(*kind);
    };
    std::function<bool()> isThere = [find] { return find().has_value(); };
    // On the map it may lie under a button until the player looks around.
    const QSizeF size = _window.Window().size();
    const std::vector<QPointF> turn{{0.15 * size.width(), 0.3 * size.height()},
                                    {0.7 * size.width(), 0.3 * size.height()}};
    for (int turns = 0; kind && !isThere() && turns < 8; ++turns) {
        const double patience = _frames.UnscaledTime() + 2;
        while (!isThere() && _frames.UnscaledTime() < patience) {
            co_await NextFrame{};
        }
        if (!isThere()) {
            co_await _hands.Drag(turn);
        }
    }
    QPointF place;
    std::function<bool()> rests = [&find, &place] { // the view may still glide
        const std::optional<QPointF> now = find();
        return now && (*now - std::exchange(place, *now)).manhattanLength() < 1;
    };
    co_await WaitFor(rests, true);
    co_await _hands.Tap(place);
}

Routine ClientScript::Press(std::string button) {
    constexpr float ShortestLook = 1; // sooner it may be the second of two taps, which buys nothing
    QPointF place;
    float seenFor = 0;
    std::function<bool()> rests = [this, &button, &place, &seenFor] {
        const QQuickItem* found = FindButton(_window.Window(), button);
        const QPointF now = found ? found->mapToScene(found->boundingRect().center()) : QPointF();
        const bool moves = (now - std::exchange(place, now)).manhattanLength() >= 1;
        seenFor = found && !moves ? seenFor + std::min(_frames.DeltaTime(), 0.05f) : 0;
        return seenFor >= ShortestLook;
    };
    std::function<std::string()> labels = [this] {
        std::string text = "there are";
        for (const QQuickItem* other : FindButtons(_window.Window())) text += " \"" + LabelOf(*other) + "\"";
        return text;
    };
    co_await WaitFor(rests, true, labels);
    co_await _hands.Tap(place);
}

Routine ClientScript::Write(std::string text) {
    std::function<bool()> isWriting = IsPlayerWriting;
    co_await WaitFor(isWriting, true);
    co_await _hands.Write(QString::fromStdString(text));
}

std::vector<QPointF> ClientScript::ReadPoints(const std::string& text) const {
    std::vector<QPointF> points;
    std::istringstream words(text);
    for (std::string word; words >> word;) {
        QPointF point;
        if (word == "cell") {
            GridPosition cell;
            words >> cell.X >> cell.Y;
            const Vector3 place = _client.Services().Resolve<IBaseViewer>().WorldPosFromGridPos(cell);
            point =
                OnScreen(_client.Services().Resolve<BaseViewCamera>().MainCamera(), {place.X, 0, place.Z});
        } else if (word == "parcel") {
            size_t number = 0;
            words >> number;
            const Camera& camera = _client.Services().Resolve<MapCamera>().MainCamera();
            std::vector<QPointF> free; // in the part of the window that no panel covers
            for (const LandClaimParcel& parcel : _client.Services().Resolve<ParcelMap>().FreeParcels()) {
                const QPointF place = OnScreen(camera, {parcel.Position.X, 0, parcel.Position.Y});
                const double down = place.y() / _window.Window().height();
                if (down > 0.12 && down < 0.75 && place.x() > 0 && place.x() < _window.Window().width())
                    free.push_back(place);
            }
            if (number >= free.size())
                throw Error("There are " + std::to_string(free.size()) + " free parcels");
            point = free[number];
        } else {
            point.setX(NumberIn<double>(word));
            words >> point.ry();
        }
        points.push_back(point);
    }
    if (points.empty() || words.bad()) throw Error("It names no point");
    return points;
}

QPointF ClientScript::OnScreen(const Camera& camera, const QVector3D& place) const {
    const Vector2 pixel = camera.WorldToScreenPoint(place);
    return {double(pixel.X), _window.Window().height() - double(pixel.Y)};
}

Routine ClientScript::LookAt(std::string cell) {
    GridPosition position;
    std::istringstream(cell) >> position.X >> position.Y;
    const Vector3 place = _client.Services().Resolve<IBaseViewer>().WorldPosFromGridPos(position);
    BaseViewCamera& camera = _client.Services().Resolve<BaseViewCamera>();
    camera.StopDrift();
    camera.MoveTo({place.X, place.Y, place.Z}, 0);
    co_await Seconds{0.2f};
}

void ClientScript::Visit(const std::string& whom) {
    std::istringstream words(whom);
    std::string base, exit, name;
    words >> base >> exit >> std::ws;
    std::getline(words, name);
    const auto intent = Parse<VisitBaseExitIntent>(exit);
    if (!intent) throw Error("No visit ends in " + exit);
    _client.Services().Resolve<VisitBaseSetupSignal>().Fire(name, 1, *intent);
    ShowBase(base, EntryIntentEnum::VisitBase);
}

void ClientScript::ShowBase(const std::string& id, EntryIntentEnum intent) {
    const auto info = std::make_shared<BaseInfo>();
    info->BaseID = id;
    info->EntryIntent = intent;
    info->StrongholdWarsOptions = {1, true, false, "own", "war"};
    const Container& services = _client.Services();
    services.Resolve<BaseInfoSignal>().Fire(info);
    GameStateSignal& module = services.Resolve<GameStateSignal>();
    if (module.CurrentState() != GameState::BaseView) return module.Fire(GameState::BaseView);
    services.Resolve<BaseViewStateSignal>().Fire(BaseViewState::None);
    services.Resolve<BaseViewStateSignal>().Fire(BaseViewState::Init);
}

void ClientScript::Stand(const std::string& place) {
    GeoPoint point;
    if (!(std::istringstream(place) >> point.Latitude >> point.Longitude)) throw Error("It names no place");
    _client.Services().Resolve<DesktopLocation>().Stand(point);
}

void ClientScript::Tell(const std::string& notice) {
    const auto [kind, text] = Split(notice);
    const Container& services = _client.Services();
    if (kind == "text")
        services.Resolve<IDialogService>().ShowText(text, 30, false, NoticeHeight);
    else if (kind == "goal")
        services.Resolve<IDialogService>().ShowAchievement(text, 2, 30);
    else if (kind == "slow")
        services.Resolve<IInternetConnectivityService>().ShowSlowNetworkWarning();
    else
        throw Error("There is no such notice");
}

Promise<> ClientScript::Walk(const std::string& way) {
    double east = 0, north = 0, speed = 0;
    std::istringstream words(way);
    if (!(words >> east >> north)) throw Error("It names no way");
    if (!(words >> speed)) speed = DesktopLocation::WalkingSpeed;
    return _client.Services().Resolve<DesktopLocation>().Walk(east, north, speed);
}

Promise<std::string> ClientScript::CallServer(const std::string& controlRoute) {
    return _transport
        .Send({.Url = ResolveUri(Configuration::CurApiManifestUrl(), "../control/" + controlRoute),
               .LongestSilence = 60})
        .Then(this, [](const HttpResponse& answer) {
            if (answer.Status != 200) throw Error("The server refuses: " + answer.Body);
            return answer.Body;
        });
}

std::function<bool()> ClientScript::ConditionOf(const std::string& text) const {
    if (text.starts_with("cell "))
        return [this, text] {
            const QSizeF size = _window.Window().size();
            const QRectF middle(QPointF(size.width() / 4, size.height() / 4), size / 2);
            return middle.contains(ReadPoints(text).front());
        };
    const auto [target, value] = Split(text, '=');
    const std::string path = target, name = Split(target, '.').first;
    return [this, path, name, value = value] {
        if (!FindShown(_window.Window(), name)) return false;
        if (path == name) return true;
        try {
            const auto [object, property] = Follow(path);
            return object.property(property.c_str()).toString().toStdString() == value;
        } catch (const Error&) {
            return false; // not all of the path is there yet
        }
    };
}

std::string ClientScript::WhatIsInPlaceOf(const std::string& condition) const {
    const std::string path = Split(condition, '=').first, name = Split(path, '.').first;
    if (!FindShown(_window.Window(), name)) return name + " is not shown";
    try {
        const auto [object, property] = Follow(path);
        const QVariant value = object.property(property.c_str());
        return path + (value.isValid() ? " is " + value.toString().toStdString() : " does not exist");
    } catch (const Error& error) {
        return "in " + path + ", " + error.what(); // not all of it is there
    }
}

Routine ClientScript::WaitFor(std::function<bool()> condition, bool isWanted,
                              std::function<std::string()> explain) {
    const double end = _frames.UnscaledTime() + LongestWait;
    while (condition() != isWanted) {
        if (_frames.UnscaledTime() > end)
            throw Error("It did not come to this in time" + (explain ? ": " + explain() : ""));
        co_await NextFrame{};
    }
    // What has just come into view is drawn in the next frame.
    co_await NextFrame{};
}

void ClientScript::Call(const std::string& rest) {
    const auto [path, argumentText] = Split(rest);
    _window.FinishViews(); // as for a player who taps
    const auto [object, operation] = Follow(path);
    const QStringList arguments = QString::fromStdString(argumentText).split(' ', Qt::SkipEmptyParts);
    const QMetaObject& type = *object.metaObject();
    for (int i = 0; i < type.methodCount(); ++i) {
        const QMetaMethod method = type.method(i);
        if (method.name() != operation.c_str() || method.parameterCount() != arguments.size()) continue;
        QVariantList values;
        for (int n = 0; n < arguments.size(); ++n) {
            values.append(arguments[n]);
            if (!values[n].convert(method.parameterMetaType(n))) throw Error("An argument does not fit");
        }
        const auto argument = [&](int n) {
            return n < values.size() ? QGenericArgument(values[n].typeName(), values[n].constData())
                                     : QGenericArgument();
        };
        method.invoke(&object, Qt::DirectConnection, argument(0), argument(1), argument(2));
        return;
    }
    throw Error("It has no such operation");
}

void ClientScript::Set(const std::string& rest) {
    const auto [path, value] = Split(rest);
    const auto [object, property] = Follow(path);
    if (object.metaObject()->indexOfProperty(property.c_str()) < 0 ||
        !object.setProperty(property.c_str(), QString::fromStdString(value)))
        throw Error("It has no such property");
}

void ClientScript::Say(const std::string& text) {
    const double time = _frames.RealtimeSinceStartup(), work = _window.SecondsOfWork();
    const int frames = std::max(1, _frames.FrameCount() - _lastSaid.Frames);
    const size_t components =
        _client.Services().Resolve<Scene>().FindAll<Component>(Including::Inactive).size();
    std::printf(
        "%s: %.2f s after the start, %.0f MB in use, %.0f of them allocated, %zu components, %zu waits, "
        "%zu sounds, %.0f frames a second, %.2f ms of work in each\n",
        text.c_str(), time, MegabytesInUse(), MegabytesAllocated(), components,
        _client.Services().Resolve<PromiseTimerRunner>().TimerCount(),
        static_cast<SoundService&>(_client.Services().Resolve<ISoundService>()).EffectCount(),
        frames / (time - _lastSaid.Time), (work - _lastSaid.Work) / frames * 1000);
    std::fflush(stdout);
    _lastSaid = {time, work, _frames.FrameCount()};
}

void ClientScript::Listen(const std::string& text) {
    const OpenAlAudio::Tally tally = _client.Services().Resolve<OpenAlAudio>().TakeTally();
    std::printf("%s: %d sounds everywhere, %d with a place, of which %d audible\n", text.c_str(),
                tally.Everywhere, tally.Placed, tally.Audible);
    std::fflush(stdout);
}

void ClientScript::Weigh(const std::string& text) {
    timespec work{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &work);
    const decltype(_lastWeighed) now{_frames.RealtimeSinceStartup(),
                                     double(work.tv_sec) + double(work.tv_nsec) / 1e9,
                                     _drawMeter.SecondsOfWork(), _drawMeter.Pictures()};
    const double seconds = now.Time - _lastWeighed.Time;
    std::printf("%-28s %6.2f s %5.0f MB allocated %5.0f in use %8zu triangles %4zu meshes %5.1f pictures/s "
                "%5.0f ms/s main %5.1f ms at most %5.0f drawing\n",
                text.c_str(), now.Time, MegabytesAllocated(), MegabytesInUse(), _mirror.CountTriangles(),
                _mirror.CountMeshes(), (now.Pictures - _lastWeighed.Pictures) / seconds,
                (now.Work - _lastWeighed.Work) / seconds * 1000, _drawMeter.TakeLongestStretch() * 1000,
                (now.DrawWork - _lastWeighed.DrawWork) / seconds * 1000);
    std::fflush(stdout);
    _lastWeighed = now;
}

void ClientScript::PrintServices() const {
    Owned<Services> services = _client.Services().Create<Services>();
    std::stable_sort(
        services->Ticked.begin(), services->Ticked.end(),
        [](const ITickable* left, const ITickable* right) { return left->TickOrder() < right->TickOrder(); });
    Print("Initialised at the start", services->Initialised);
    Print("Ticked in every frame", services->Ticked);
    Print("Disposed of at the end", services->Disposed);
}

Routine ClientScript::PrintFacts() {
    PlayerState known;
    std::function<bool()> isKnown = [&known] { return known.IsAnswered(); };
    known.AskStores(_client.Services());
    co_await WaitFor(isKnown, true);
    std::printf("%s", known.AllFacts().c_str());
    std::fflush(stdout);
}

Routine ClientScript::Compare() {
    co_await Seconds{2}; // for answers that are on their way
    PlayerState known, told;
    std::function<bool()> isAllKnown = [&known] { return known.IsAnswered(); };
    std::function<bool()> isAllTold = [&told] { return told.IsAnswered(); };

    known.AskStores(_client.Services());
    const Ref<IBase> base = _client.Services().Resolve<IBaseProvider>().LoadedBase();
    const bool isAtHome = FindShown(_window.Window(), "BaseHud") && base && base->IsPlayers;
    if (isAtHome) known.LookAtBase(_client.Services());
    _client.Services().Resolve<Travel>().ToMap();
    co_await WaitForScreen("BaseViewButton");
    co_await Seconds{1}; // its tiles fill one by one
    known.LookAtMap(_client.Services());
    co_await WaitFor(isAllKnown, true);

    _client.Services().Resolve<IGameResetManager>().ForceReset();
    co_await NextFrame{};
    co_await WaitForScreen("BaseViewButton");
    const std::vector<IMapTile*> tiles =
        co_await _client.Services().Resolve<IMapper>().GetAllActiveMapTiles();
    for (IMapTile* tile : tiles) {
        co_await _client.Services().Resolve<ITileEntityProvider>().RefreshTileEntities(*tile);
    }
    told.AskStores(_client.Services());
    told.LookAtMap(_client.Services());
    co_await WaitFor(isAllTold, true);
    if (isAtHome) {
        _client.Services().Resolve<Travel>().ToOwnBase();
        co_await WaitForScreen("BaseHud");
        told.LookAtBase(_client.Services());
    }
    const std::string differences = known.DifferencesFrom(told);
    if (!differences.empty()) throw Error("A new start tells otherwise:" + differences);
}

// ... with all that is loaded for it.
Routine ClientScript::WaitForScreen(std::string name) {
    std::function<bool()> isThere = [this, name] {
        return FindShown(_window.Window(), name) && !IsLoading(_window.Window());
    };
    co_await WaitFor(isThere, true);
    co_await Seconds{1};
}

Routine ClientScript::Quit() {
    if (!_hurriedPlayer.Faults().empty())
        throw Error("Whoever presses and is gone met faults:" + _hurriedPlayer.Faults());
    constexpr double LongestPassing = 5; // seconds, as of a page that is still being made
    const double end = _frames.UnscaledTime() + LongestPassing;
    for (std::string taker; !(taker = FindUnseenTaker(_window.Window())).empty();) {
        if (_frames.UnscaledTime() > end) throw Error(taker + " takes the player's taps unseen");
        co_await NextFrame{};
    }
    const Container& services = _client.Services();
    if (FindShown(_window.Window(), "BaseHud") && services.Resolve<Navigator>().IsOn("PlayerBaseView") &&
        !IsLoading(_window.Window()) && !services.Resolve<ITutorialService>().IsInTutorial()) {
        co_await TapBuilding();
    }
    QGuiApplication::exit(0);
}

// Any that no page covers.
Routine ClientScript::TapBuilding() {
    const Container& services = _client.Services();
    const Ref<IBase> base = services.Resolve<IBaseProvider>().LoadedBase();
    int taps = 0;
    for (const auto& [cell, building] : base->ParcelBuildings) {
        const std::string place = std::to_string(int(cell.X)) + " " + std::to_string(int(cell.Y));
        co_await LookAt(place);
        const std::vector<QPointF> point = ReadPoints("cell " + place);
        if (!FindTaker(_window.Window(), point.front()).empty()) continue;
        co_await _hands.Drag(point);
        co_await Seconds{1};
        if (!services.Resolve<Navigator>().IsOn("PlayerBaseView")) co_return;
        if (++taps == 3) throw Error("No building can be tapped");
    }
}

std::pair<QObject&, std::string> ClientScript::Follow(const std::string& path) const {
    QStringList parts = QString::fromStdString(path).split('.');
    const std::string last = parts.takeLast().toStdString();
    QVariant at;
    for (const QString& part : parts) {
        bool isIndex = false;
        const int index = part.toInt(&isIndex);
        if (!at.isValid())
            at = QVariant::fromValue<QObject*>(FindShown(_window.Window(), part.toStdString()));
        else if (auto* rows = qobject_cast<ViewModelList*>(at.value<QObject*>()); rows && isIndex)
            at = QVariant::fromValue<QObject*>(rows->Rows().value(index));
        else if (isIndex)
            at = at.toList().value(index);
        else
            at = at.value<QObject*>()->property(part.toUtf8());
        if (!at.value<QObject*>() && !at.canConvert<QVariantList>())
            throw Error(part.toStdString() + " is not shown");
    }
    if (QObject* object = at.value<QObject*>()) return {*object, last};
    throw Error("It is no view model");
}

} // namespace Palvo
