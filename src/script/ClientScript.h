#pragma once

#include "api/records/base/BaseInfo.h"
#include "core/Owner.h"
#include "core/Routine.h"
#include "protocol/enumerations/Buildings.h"
#include "script/DrawMeter.h"
#include "script/EagerPlayer.h"
#include "script/HurriedPlayer.h"
#include "script/RandomPlayer.h"

#include <QPointF>
#include <QVector3D>

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace Palvo {

class Camera;
class Client;
class Frames;
class GameWindow;
class IHttpTransport;
class SceneMirror;

// Plays the game from a text file, for tests and demonstrations. One instruction stands on a line; one that
// cannot be carried out ends the client with exit code 1.
//
//     wait LoggedOut                   until a view model of this class can be seen
//     wait Alert.Title = Oops          ... or its property has this value, or one of what it holds
//     wait cell 17 17                  until the view has gone to this cell of the base
//     gone LoadingScreen               until it cannot be seen any more
//     call LoggedOut.OnGoogleLoginButtonClicked [ARGUMENT...]
//     call ActionSheet.ButtonViewModels.0.OnButtonClicked
//     set Search.Text a few words
//     press Continue                   taps the button with this label, icon or class as soon as it rests and
//                                      nothing covers it
//     press InputField                 ... or the line that the player may write
//     write a few words                writes this line anew. As on a phone, the game learns the last word only
//                                      when it asks for it, as at a tap
//     drag 270 480 300 400             moves a finger over the window; a single point is a tap
//     drag cell 7 20 cell 9 20         ... over the ground of the base
//     drag parcel 0                    ... or taps the nearest free parcel while the player claims land
//     tap CommonLootCrate              ... the nearest of its kind on the map; the player looks around until
//                                      it stands in the window, with nothing over it
//     tap ImperialPort                 ... or a building of the empire's city
//     drag 60 520 120 420 100 440 and 260 200 290 160
//                                      ... or two, which arrive together: the second comes down when the
//                                      first is at its second point
//     flick 200 300 200 420            ... or one that is gone within two frames
//     pinch 270 480 100 300 90         two fingers around a point, from 100 to 300 points apart, turn by 90
//                                      degrees
//     back                             presses the device's back button
//     play 60 7                        taps, drags and goes back at random for a minute, from this seed or
//                                      from one that it prints (see RandomPlayer.h)
//     hurry Credits open Barracks      presses each button of the page to which this instruction leads, and
//                                      goes elsewhere at once: to this screen, or to a module such as
//                                      MappingView. The answer, which comes 2.5 s late, may then not lead the
//                                      player away
//     insist late Credits open Barracks
//                                      ... and if the press pays, gets, creates or says something, the player
//                                      comes back and presses again while the request is on its way: the
//                                      server may do it only once, and no notice may speak of a failure
//     insist lost Credits open Barracks
//                                      ... or when it was carried out, and the server's answer was lost, as
//                                      is all else that it says within a second. Then does as `compare` does
//     insist lost Credits open EagleTemple; call EagleTemple.MaterialEntries.0.OnAddButtonClicked then press Give
//                                      ... with this button alone, which must pay for something. The faults
//                                      that `hurry` and `insist` find are printed at once, and `quit` fails
//                                      with them
//     eager 7                          plays the tutorial to its end, and taps at once whatever an arrow
//                                      points at. The number is a seed; of a hundred times, the player does
//                                      something else 30 times with `eager 7 30` (see EagerPlayer.h)
//     silence press Spin until A.B = 1 does this while the connections are dead, as on a phone that changes
//                                      its network. Fails if this does not become true within 15 s
//     silence press Recruit            does this while the game's server answers nothing. Fails if the back
//                                      button does not lead on within 15 s, or a phone without one would be
//                                      held
//     look 7 20                        puts a cell of the base in the middle of the screen
//     stand 40.7174 -74.0121           puts the player elsewhere on the map
//     walk 30 -100 6                   walks so many metres east and north, at so many a second
//     pass 1.5                         lets seconds pass
//     picture start.png                writes what the window shows
//     fault latency=2000               switches a fault of the local server on; off=all ends them all
//     fault gateway=502&count=1        ... here the next request is carried out, and answered with 502
//     server player?id=player-2&say=Hi calls any other control route of the local server
//     focus off                        the player leaves the game, or comes back
//     enter BaseView                   opens a module
//     open LandClaim                   ... or a screen of the one that is open
//     link veyra://map/events          opens what a link names
//     replay stronghold                shows a battle that the server has stored
//     scout base-4                     looks at the base of an enemy, however far away it is
//     besiege                          ... or at the stronghold in the war of the player's empire
//     besiege last                     shows a battle over it
//     visit base-3 Inbox_Map Old Ferry visits the base of a player, on a way that leads back to their inbox
//     profile Old Ferry                shows the profile of a player
//     tell text Not enough gold        shows a notice for half a minute: a text, a `goal` that has been
//                                      reached, or that the network is `slow`
//     preview Jungle                   shows the player's base in this skin
//     reset                            starts the game anew
//     reset failed                     ... as it does by itself after a failure, which it gives up after a
//                                      few
//     compare                          starts the game anew, and fails if that tells anything of the player
//                                      that the client did not know; ends on the map, or in the base if it
//                                      was there
//     facts                            prints what the client knows of the player
//     services                         prints what the game starts, ticks and ends, in this order
//     log on                           writes the whole log to the console
//     say TEXT                         prints the text, the time since the start, the memory in use, how much
//                                      there is in the scene, and how the frames went since the last `say`
//     weigh TEXT                       prints what the client holds and draws, and what that has cost the
//                                      processor since the last `weigh`
//     listen TEXT                      prints how many sounds have begun since the last `listen`, and how
//                                      many of those that have a place could be heard from where the player
//                                      looks
//     follow FILE                      plays each line that is added to this file, by whoever plays by hand;
//                                      a line that cannot be carried out ends nothing here
//     repeat 50                        plays what stands between this line and the next `end` so many times
//     quit                             ... if the game can go on: nothing that the player does not see takes
//                                      their taps, and whoever looks at their own base can tap a building
class ClientScript final : private Owner {
public:
    ClientScript(Client& client, Frames& frames, GameWindow& window, IHttpTransport& transport,
                 const SceneMirror& mirror);

    // False when the file cannot be read.
    bool Run(const std::string& file);

private:
    struct Line {
        int Number;
        std::string Verb, Rest;
    };
    // What an instruction does with the rest of its line.
    struct Instruction : std::function<Routine(std::string rest)> {
        template <class Action> Instruction(Action action);
    };
    using Table = std::map<std::string, Instruction>;

    Routine Play(std::vector<Line> lines);
    Routine CarryOut(const std::string& verb, const std::string& rest) const;
    Routine CarryOutAll(std::string instructions) const; // a semicolon stands between two
    Routine FollowFile(std::string file);
    Table Instructions();
    std::function<bool()> ConditionOf(const std::string& text) const;
    std::string WhatIsInPlaceOf(const std::string& condition) const;
    Routine WaitFor(std::function<bool()> condition, bool isWanted,
                    std::function<std::string()> explain = nullptr); // what there is instead
    std::vector<QPointF> ReadPoints(const std::string& text) const;
    QPointF OnScreen(const Camera& camera, const QVector3D& place) const;
    // The nearest that is not the player's own, if they can tap it now.
    std::optional<QPointF> FindOnMap(TileEntityTypeEnum kind) const;
    std::optional<QPointF> FindInCity(ImperialBuildingTypeEnum kind) const;
    Routine Drag(const std::string& text);
    Routine Tap(std::string kindName);
    Routine Press(std::string button);
    Routine Write(std::string text);
    Routine Pinch(const std::string& text);
    Routine PlayAtRandom(const std::string& text);
    Routine Hurry(const std::string& text, HurriedPlayer::Trouble trouble);
    Routine Insist(const std::string& text);
    Routine PlayInSilence(const std::string& text);
    Routine PlayTutorial(const std::string& text);
    Routine Pass(std::string seconds);
    Routine LookAt(std::string cell);
    void Visit(const std::string& whom);
    void ShowBase(const std::string& id, EntryIntentEnum intent);
    Promise<std::string> CallServer(const std::string& controlRoute);
    void Stand(const std::string& place);
    void Tell(const std::string& notice);
    Promise<> Walk(const std::string& way);
    void Call(const std::string& rest);
    void Set(const std::string& rest);
    Routine SavePicture(std::string file);
    void Say(const std::string& text);
    void Weigh(const std::string& text);
    void Listen(const std::string& text);
    void PrintServices() const;
    Routine Compare();
    Routine PrintFacts();
    Routine WaitForScreen(std::string name);
    Routine Quit();
    Routine TapBuilding();
    // What a path leads to before its last part, and that part.
    std::pair<QObject&, std::string> Follow(const std::string& path) const;

    Client& _client;
    Frames& _frames;
    GameWindow& _window;
    IHttpTransport& _transport;
    PlayerHands _hands;
    const SceneMirror& _mirror;
    DrawMeter _drawMeter;
    RandomPlayer _randomPlayer;
    HurriedPlayer _hurriedPlayer;
    EagerPlayer _eagerPlayer;
    const Table _instructions;
    struct {
        double Time = 0, Work = 0;
        int Frames = 0;
    } _lastSaid;
    struct {
        double Time = 0, Work = 0, DrawWork = 0;
        int Pictures = 0;
    } _lastWeighed;
};

} // namespace Palvo
