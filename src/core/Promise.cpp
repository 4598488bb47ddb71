#include "core/Promise.h"

namespace Palvo {
namespace {

std::function<void(const std::exception_ptr&)>& UnhandledRejectionListener() {
    static std::function<void(const std::exception_ptr&)> listener;
    return listener;
}

} // namespace

namespace Detail {

struct PromiseCore::Handler final : Bond {
    Handler(Owner* owner, Pointer next, Reaction reaction)
        : Next(std::move(next)), React(std::move(reaction)) {
        Tie(owner);
    }
    Handler(Owner* owner, std::function<void(float)> onProgress) : OnProgress(std::move(onProgress)) {
        Tie(owner);
    }
    void OnOwnerEnded() override {
        // What the handlers hold may hold more: let go of it last.
        const Pointer next = std::move(Next);
        const Reaction react = std::exchange(React, nullptr);
        const std::function<void(float)> onProgress = std::exchange(OnProgress, nullptr);
    }

    Pointer Next;
    Reaction React;
    std::function<void(float)> OnProgress;
};

PromiseCore::Pointer PromiseCore::Make() { return std::make_shared<PromiseCore>(); }
PromiseCore::PromiseCore() = default;

PromiseCore::~PromiseCore() {
    if (_state == State::Rejected && !_isObserved && UnhandledRejectionListener())
        UnhandledRejectionListener()(_error);
}

void PromiseCore::Resolve(Value value) {
    if (_state != State::Pending) return;
    _value = std::move(value);
    _state = State::Resolved;
    Settle();
}

void PromiseCore::Reject(std::exception_ptr error) {
    if (_state != State::Pending) return;
    _error = std::move(error);
    _state = State::Rejected;
    Settle();
}

void PromiseCore::Report(float progress) {
    if (_state != State::Pending) return;
    _progress = progress;
    const Pointer keep = shared_from_this();
    // A handler may add others; those hear the next report.
    for (size_t i = 0, count = _handlers.size(); i < count && i < _handlers.size(); ++i)
        if (_handlers[i]->OnProgress) std::function(_handlers[i]->OnProgress)(progress);
}

void PromiseCore::Follow(const Pointer& other) {
    other->OnProgress(nullptr, [self = shared_from_this()](float progress) { self->Report(progress); });
    other->_isObserved = true;
    const auto follow = [self = shared_from_this()](PromiseCore& settled, PromiseCore&) {
        if (settled._state == State::Rejected)
            self->Reject(settled._error);
        else
            self->Resolve(settled._value);
    };
    if (other->_state == State::Pending)
        other->Add(std::make_unique<Handler>(nullptr, shared_from_this(), follow));
    else
        follow(*other, *this);
}

PromiseCore::Pointer PromiseCore::React(Owner* owner, Reaction reaction) {
    _isObserved = true;
    Pointer next = Make();
    auto handler = std::make_unique<Handler>(owner, next, std::move(reaction));
    Add(std::move(handler));
    return next;
}

void PromiseCore::OnProgress(Owner* owner, std::function<void(float)> handler) {
    if (_state == State::Pending) _handlers.push_back(std::make_unique<Handler>(owner, std::move(handler)));
}

void PromiseCore::Add(std::unique_ptr<Handler> handler) {
    _handlers.push_back(std::move(handler));
    if (_state != State::Pending) Settle();
}

void PromiseCore::Settle() {
    const Pointer keep = shared_from_this();
    const std::vector<std::unique_ptr<Handler>> handlers = std::exchange(_handlers, {});
    for (const std::unique_ptr<Handler>& handler : handlers) {
        if (!handler->React) continue;
        const Reaction react = std::exchange(handler->React, nullptr);
        const Pointer next = std::move(handler->Next);
        try {
            react(*this, *next);
        } catch (...) {
            next->Reject(std::current_exception());
        }
    }
}

} // namespace Detail

Promise<> All(const std::vector<Promise<>>& promises) {
    const Promise<> all;
    if (promises.empty()) {
        all.Resolve();
        return all;
    }
    struct Joint {
        std::vector<float> Progress;
        size_t Missing;
    };
    const auto joint = std::make_shared<Joint>(Joint{std::vector<float>(promises.size()), promises.size()});
    const auto report = [joint, all](size_t i, float progress) {
        joint->Progress[i] = progress;
        float sum = 0;
        for (const float one : joint->Progress) sum += one;
        all.ReportProgress(sum / float(joint->Progress.size()));
    };
    for (size_t i = 0; i < promises.size(); ++i) {
        promises[i].Progress(nullptr, [report, i](float progress) { report(i, progress); });
        promises[i]
            .Then(nullptr,
                  [joint, all, report, i] {
                      report(i, 1);
                      if (--joint->Missing == 0) all.Resolve();
                  })
            .Catch(nullptr, [all](const std::exception_ptr& error) { all.Reject(error); });
    }
    return all;
}

Promise<> Sequence(Owner* owner, std::vector<std::function<Promise<>()>> steps) {
    Promise<> last = Promise<>::Resolved();
    for (std::function<Promise<>()>& step : steps) last = last.Then(owner, std::move(step));
    return last;
}

void OnUnhandledRejection(std::function<void(const std::exception_ptr&)> listener) {
    UnhandledRejectionListener() = std::move(listener);
}

} // namespace Palvo
