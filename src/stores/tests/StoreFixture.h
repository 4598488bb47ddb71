#pragma once

#include "api/contracts/IApiClientPlayer.h"
#include "core/Errors.h"
#include "core/PromiseTimer.h"
#include "core/tests/FakeTime.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/SessionSignals.h"

#include <gtest/gtest.h>

namespace Palvo {

// What most stores need: a clock, and a server that tests play.
struct StoreFixture : testing::Test {
    FakeTime Time;
    PalvoTime Clock{Time};
    PromiseTimerRunner Timers{Time};
    IApiClientPlayer Api;
    LogoutSignal Logout;

    DateTime In(double seconds) const { return Time.Utc + TimeSpan::FromSeconds(seconds); }
    void Pass(float seconds) {
        Time.Advance(seconds);
        Timers.Tick();
    }
    // The message of a rejected promise, or a text that tells how else it stands.
    template <class T> static std::string Complaint(const Promise<T>& promise) {
        if (promise.IsRejected()) return MessageOf(promise.Failure());
        return promise.IsPending() ? "pending" : "resolved";
    }
};

template <class T> Promise<Ref<T>> Answered(T record) {
    return Promise<Ref<T>>::Resolved(std::make_shared<T>(std::move(record)));
}

} // namespace Palvo
