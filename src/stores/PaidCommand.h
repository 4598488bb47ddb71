#pragma once

#include "core/LaterTries.h"
#include "foundation/contracts/ApiExceptions.h"
#include "stores/UnderWay.h"

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <type_traits>
#include <utility>

namespace Palvo {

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
// time, and whoever asks for it once more meanwhile gets a StillUnderWayException. So Run is called as soon
// as the player presses, and what has to be known first is asked for in RunNoting. The first function sends
// the command, once, by a route that is marked Paid. Unless the answer is a plain yes, or says that the
// player has too little, the second one asks the server whether the command was carried out: it gives true or
// false, or for a command with a result, that result or nothing. Only what was not carried out fails.
//
// When that question stays without an answer as well, the command fails with an InDoubtException, and the
// player may try again. The question is asked again until somebody answers: minutes later the player may have
// something that looks like it. If it was carried out, CommandNews tell. Whoever tries again before that
// gets what was carried out, and nothing is sent. Where two commands of one name may differ, such as in their
// amount, the last argument says what this one is to bring.
template <class T = void> class PaidCommand {
public:
    using Found = std::conditional_t<std::is_void_v<T>, bool, std::optional<T>>;

    PaidCommand() : _underWay(_own) {}
    // For pages. Commands that are shown together are under way together, if they have the same name.
    explicit PaidCommand(UnderWay& shown) : _underWay(shown) {}

    // The owner ends no later than this. The name may stand in what the command changes: it is copied.
    template <class Send, class FindOut>
    Promise<T> Run(Owner* owner, std::string what, Send send, FindOut findOut, std::string wish = "") {
        if (!_underWay.Begin(what)) return Promise<T>::Rejected(StillUnderWayException());
        std::erase_if(_commands, [](const auto& each) {
            return each.second.use_count() == 1 && !each.second->Open && !each.second->JustTold();
        });
        Pointer& known = _commands[what];
        if (!known) known = std::make_shared<Command>();

        const Question question = std::move(findOut);
        const auto before = known->Open
                                ? known->Open()
                                : Promise<Found>::Resolved(known->Wish == wish ? known->JustTold() : Found());
        return before
            .Catch(owner,
                   [command = known, wish](const std::exception_ptr& error) {
                       // Something else was surely not sent.
                       return command->Wish == wish ? InDoubt(MessageOf(error))
                                                    : Promise<Found>::Rejected(error);
                   })
            .Then(owner,
                  [=, command = known](const Found& found) {
                      const bool isSameWish = std::exchange(command->Wish, wish) == wish;
                      command->Close();
                      if (found && isSameWish) return Done(found);
                      if (found) CommandNews::Instance().DoneAfterAll.Raise();
                      const Promise<T> answer = send();
                      return answer.Catch(owner, [=](const std::exception_ptr& error) {
                          return MayBeDone(error) ? Judge(owner, command, question, error)
                                                  : Promise<T>::Rejected(error);
                      });
                  })
            .Finally(owner, [this, what] { _underWay.End(what); });
    }

    // For a question that compares: `note` promises what there was before, and both other functions get it.
    template <class Note, class Send, class FindOut>
    Promise<T> RunNoting(Owner* owner, const std::string& what, Note note, Send send, FindOut findOut,
                         const std::string& wish = "") {
        using Noted = typename Detail::PromisedType<std::invoke_result_t<Note&>>::Type;
        const auto noted = std::make_shared<std::optional<Noted>>();
        return Run(
            owner, what,
            [=] {
                return note().Then(owner, [=](const Noted& before) {
                    *noted = before;
                    return send(before);
                });
            },
            // Without a note nothing was sent.
            [=] { return *noted ? findOut(**noted) : Promise<Found>::Resolved(Found()); }, wish);
    }

    bool IsUnderWay(const std::string& what) const { return _underWay.Has(what); }
    bool IsUnderWay() const { return _underWay.HasAny(); }

private:
    using Question = std::function<Promise<Found>()>;
    struct Command : std::enable_shared_from_this<Command> {
        Question Open; // what became of it, while nobody can tell
        std::string Wish;
        Found Told{}; // that it was carried out, though the player was told that it had failed
        DateTime ReadAt;
        LaterTries Asking{5, 5};
        Scope Life;

        // Whoever presses as the notice comes cannot have read it.
        Found JustTold() const { return PalvoTime::UtcNow() < ReadAt ? Told : Found(); }
        void Close() {
            Open = nullptr;
            ReadAt = {};
            Asking.Stop();
            Life.Renew(); // what was asked before is no news any more
        }
        void KeepAsking(const Question& question) {
            Open = question;
            Asking.Begin([this, question] {
                return question().Then(&Life, [this](const Found& found) {
                    const auto command = this->shared_from_this(); // who hears of it may run another one
                    Close();
                    if (!found) return;
                    command->Told = found;
                    command->ReadAt = PalvoTime::UtcNow() + TimeSpan::FromSeconds(SecondsToRead);
                    CommandNews::Instance().DoneAfterAll.Raise();
                });
            });
        }
    };
    using Pointer = std::shared_ptr<Command>;

    static Promise<T> Done(const Found& found) {
        if constexpr (std::is_void_v<T>)
            return Promise<T>::Resolved();
        else
            return Promise<T>::Resolved(*found);
    }

    static Promise<Found> InDoubt(const std::string& message) {
        return Promise<Found>::Rejected(InDoubtException(message));
    }

    static Promise<T> Judge(Owner* owner, const Pointer& command, const Question& question,
                            const std::exception_ptr& error) {
        return question()
            .Catch(owner,
                   [=](const std::exception&) {
                       if (RefusalIn(error)) return Promise<Found>::Resolved(Found());
                       command->KeepAsking(question);
                       return InDoubt(MessageOf(error));
                   })
            .Then(owner,
                  [error](const Found& found) { return found ? Done(found) : Promise<T>::Rejected(error); });
    }

    static constexpr double SecondsToRead = 1.5;

    UnderWay _own;
    UnderWay& _underWay;
    std::map<std::string, Pointer> _commands;
};

} // namespace Palvo
