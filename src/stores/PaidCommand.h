#pragma once

#include "core/LaterTries.h"
#include "core/Signal.h"
#include "foundation/contracts/ApiExceptions.h"

#include <algorithm>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <type_traits>
#include <utility>

namespace Palvo {

// The player has asked for the same thing twice, and the first time is not over: there is nothing to tell.
struct StillUnderWayException : Error {
    using Error::Error;
};

inline bool IsStillUnderWay(const std::exception_ptr& error) {
    try {
        std::rethrow_exception(error);
    } catch (const StillUnderWayException&) {
        return true;
    } catch (...) {
        return false;
    }
}

// Something was carried out after all, though the player was told that it had failed.
inline Event<>& DoneAfterAll() {
    static Event<> event;
    return event;
}

// A command that pays, rewards, creates or says something. It must not happen twice, nor be called a failure
// when it has happened: an answer can be lost on its way.
//
//     PaidCommand<> _claim;
//
//     return _claim.Run(
//         this, ToString(type), [this, type] { return _api.Rewards.Put(type).WithoutValue(); },
//         [this, type] { return Setup().Then(this, [this, type] { return IsClaimed(type); }); });
//
// The text names what the player wants, such as the item that is bought: of each there is one command at a
// time. The first function sends it, once, by a route that is marked Paid. Unless the answer is a plain yes,
// or says that the player has too little, the second one asks the server whether the command was carried out:
// it gives true or false, or for a command with a result, that result or nothing. Only what was not carried
// out fails.
//
// When that question stays without an answer as well, the command fails as if it had not been sent, and the
// player may try again. The question is asked again until somebody answers: minutes later the player may have
// something that looks like it. If it was carried out, DoneAfterAll tells. Whoever tries again before that
// gets what was carried out, and nothing is sent. Where two commands of one name may differ, such as in their
// amount, the last argument says what this one is to bring.
template <class T = void> class PaidCommand {
public:
    using Found = std::conditional_t<std::is_void_v<T>, bool, std::optional<T>>;

    template <class Send, class FindOut>
    Promise<T> Run(Owner* owner, const std::string& what, Send send, FindOut findOut,
                   const std::string& wish = "") {
        std::erase_if(_commands, [](const auto& each) { return each.second->IsOver(); });
        const Pointer command = _commands.try_emplace(what, std::make_shared<Command>()).first->second;
        if (std::exchange(command->IsUnderWay, true))
            return Promise<T>::Rejected(StillUnderWayException("\"" + what + "\" is under way already"));

        const bool isSameWish = std::exchange(command->Wish, wish) == wish;
        const Question question = std::move(findOut);
        const auto before = command->Open ? command->Open() : Promise<Found>::Resolved(Found());
        return before
            .Then(owner,
                  [=](const Found& found) {
                      command->Close();
                      if (found && isSameWish) return Done(found);
                      if (found) DoneAfterAll().Raise();
                      const Promise<T> answer = send();
                      return answer.Catch(owner, [=](const std::exception_ptr& error) {
                          return MayBeDone(error) ? Judge(owner, command, question, error)
                                                  : Promise<T>::Rejected(error);
                      });
                  })
            .Finally(owner, [command] { command->IsUnderWay = false; });
    }

    bool IsUnderWay(const std::string& what) const {
        const auto command = _commands.find(what);
        return command != _commands.end() && command->second->IsUnderWay;
    }
    bool IsUnderWay() const {
        return std::ranges::any_of(_commands, [](const auto& each) { return each.second->IsUnderWay; });
    }

private:
    using Question = std::function<Promise<Found>()>;
    struct Command {
        bool IsUnderWay = false;
        Question Open; // what became of it, while nobody can tell
        std::string Wish;
        LaterTries Asking{5, 5};
        Scope Life;

        bool IsOver() const { return !IsUnderWay && !Open; }
        void Close() {
            Open = nullptr;
            Asking.Stop();
            Life.Renew(); // what was asked before is no news any more
        }
        void KeepAsking(const Question& question) {
            Open = question;
            Asking.Begin([this, question] {
                return question().Then(&Life, [this](const Found& found) {
                    Close();
                    if (found) DoneAfterAll().Raise();
                });
            });
        }
    };
    using Pointer = std::shared_ptr<Command>; // whoever waits for an answer may outlive this

    static Promise<T> Done(const Found& found) {
        if constexpr (std::is_void_v<T>)
            return Promise<T>::Resolved();
        else
            return Promise<T>::Resolved(*found);
    }

    static Promise<T> Judge(Owner* owner, const Pointer& command, const Question& question,
                            const std::exception_ptr& error) {
        return question()
            .Catch(owner,
                   [=](const std::exception&) {
                       if (!RefusalIn(error)) command->KeepAsking(question);
                       return Found();
                   })
            .Then(owner,
                  [error](const Found& found) { return found ? Done(found) : Promise<T>::Rejected(error); });
    }

    std::map<std::string, Pointer> _commands;
};

} // namespace Palvo
