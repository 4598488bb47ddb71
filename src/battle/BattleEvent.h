#pragma once

#include "core/Owner.h"

#include <atomic>
#include <functional>
#include <memory>
#include <mutex>
#include <vector>

namespace Palvo::Battle {

// An event of the battle, raised by the thread that runs the step. Any thread may subscribe meanwhile, for an
// owner of its own. When an owner has ended, none of its handlers is running any more. What a handler throws
// is ignored: the battle goes on.
template <class... Args> class BattleEvent {
public:
    using Handler = std::function<void(Args...)>;

    BattleEvent() = default;
    BattleEvent(const BattleEvent&) = delete;
    ~BattleEvent() { delete _listeners.load(); }

    void Subscribe(Owner* owner, Handler handler) {
        auto listener = std::make_shared<Listener>(owner, std::move(handler));
        Listeners& listeners = GetListeners();
        const std::lock_guard lock(listeners.Mutex);
        listeners.All.push_back(std::move(listener));
    }

    // Most events have no listener: then this is one test.
    void Raise(Args... args) const {
        Listeners* listeners = _listeners.load(std::memory_order_acquire);
        if (!listeners) return;
        std::unique_lock lock(listeners->Mutex);
        const auto all = listeners->All;
        lock.unlock();
        for (const auto& listener : all) listener->Call(args...);
    }

private:
    class Listener final : Bond {
    public:
        Listener(Owner* owner, Handler handler) : _handler(std::move(handler)) { Tie(owner); }
        void Call(Args... args) {
            const std::lock_guard lock(_mutex);
            if (_hasLeft) return;
            try {
                _handler(args...);
            } catch (...) {
            }
        }

    private:
        void OnOwnerEnded() override {
            const std::lock_guard lock(_mutex);
            _hasLeft = true;
        }
        std::recursive_mutex _mutex;
        Handler _handler;
        bool _hasLeft = false;
    };
    struct Listeners {
        std::mutex Mutex;
        std::vector<std::shared_ptr<Listener>> All;
    };

    Listeners& GetListeners() {
        Listeners* present = _listeners.load(std::memory_order_acquire);
        if (present) return *present;
        auto created = std::make_unique<Listeners>();
        if (_listeners.compare_exchange_strong(present, created.get())) return *created.release();
        return *present;
    }

    std::atomic<Listeners*> _listeners = nullptr;
};

} // namespace Palvo::Battle
