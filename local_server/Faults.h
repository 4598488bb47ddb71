#pragma once

#include "Commands.h"
#include "Router.h"

#include <chrono>
#include <optional>
#include <set>
#include <string>

namespace LocalServer {

// What a server does when it does not do what it should. Each can be switched on when the server starts,
//     local_server --fault latency=2000 --fault status=500
// or while it runs: GET /control/fault?latency=2000, and GET /control/fault?off=all.
// GET /control/late is answered after all that are late by then.
class Faults {
public:
    // False for a name that is none, or a value that does not fit.
    bool Set(const std::string& name, const std::string& value);
    void Clear() { *this = Faults(); }

    std::chrono::milliseconds Latency{0}; // latency=MS: answers come that much later
    // slow=MS: the next answer to a request whose path contains the text of path=TEXT comes that much later
    std::chrono::milliseconds Slowness{0};
    // arrives=SECONDS: the next command whose path contains that text is carried out that much later, whether
    // anybody still listens or not, and others pass it
    std::chrono::seconds Lateness{0};
    // holds=1: commands wait until GET /control/release lets them in; those that come after holds=0 pass them
    bool Holds = false;
    int LostAnswers = 0; // lost=N: the next N answers never come
    int MuteAnswers = 0; // mute=N: the next N requests are carried out, but not answered
    // dead=MS: requests over connections that are open now, or are opened within this time, are carried out,
    // but never answered, as for a phone that changes its network
    std::chrono::steady_clock::time_point DeadUntil;
    bool HangsUp = false;         // hangup=1: ... and their connections close at once
    int Status = 0;               // status=CODE: every API request gets this status
    int Gateway = 0;              // gateway=CODE: ... though it is carried out, as by a gateway that gives up
    int StatusCount = -1;         // count=N: ... only the next N of them
    std::string StatusPath;       // path=TEXT: ... only those whose path contains the text (mute, too)
    bool Unreadable = false;      // unreadable=1: bodies of API answers are garbage
    // overload=1: the next command and all after it are carried out, but their answers are garbage
    bool IsNearOverload = false, IsOverloaded = false;
    bool UpgradeRequired = false; // upgrade=1: the API manifest demands a newer client
    int Manifest = 0;             // manifest=CODE: ... or its request gets this status
    std::string DowntimeStart;    // downtime=START/END: ISO dates of an announced maintenance
    std::string DowntimeEnd;
    int DowntimeSeconds = 0; // downtime=N: one that begins now and lasts so long
    std::string PingBody;    // ping=TEXT: answer of the connectivity check
    int BareAnswers = 0;     // bare=N: the next N commands are answered by what every answer has (path, too)
    int CutBundles = 0;      // cut=N: the next N bundles end in the middle
    // rough=N: each Nth command is answered late, not at all or by a gateway, or is late itself, in turn
    int Roughness = 0;
    int Reluctance = 0; // reluctant=CODE: each command gets this status the first time that it is sent

    Commands Sent;
    void CountCommand(const std::string& command); // before it is carried out
    bool IsMute(const std::string& path) { return IsNextOf(MuteAnswers, path); }
    bool IsBare(const std::string& path) { return IsNextOf(BareAnswers, path); }
    // How late this command arrives.
    std::chrono::seconds LatenessOf(const std::string& path);
    // How late the answer to this request comes.
    std::chrono::milliseconds DelayOf(const std::string& path);
    // The status that this API request is refused with, if it is.
    std::optional<int> Refusal(const std::string& path) { return Next(Status, path); }
    // The status that stands in place of its answer, if one does.
    std::optional<int> AnswerOfGateway(const std::string& path) { return Next(Gateway, path); }

private:
    bool IsNextOf(int& left, const std::string& path) const;
    std::optional<int> Next(int status, const std::string& path);
    int _commands = 0;
    std::set<std::string> _refused;
};

} // namespace LocalServer
