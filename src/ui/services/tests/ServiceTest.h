#pragma once

#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "core/tests/FakeTime.h"
#include "foundation/PalvoTime.h"

#include <gtest/gtest.h>

#include <string>
#include <vector>

namespace Palvo {

// A clock that the test moves on, and what the log was told.
struct ServiceTest : testing::Test {
    struct Handler : ILoggingSystemHandler {
        std::vector<std::string> Exceptions; // their names
        std::vector<std::string> Events;     // their messages
        void Log(LogTypeEnum type, const std::string& name, const std::string& message) override {
            if (type == LogTypeEnum::Exception) Exceptions.push_back(name);
            if (type == LogTypeEnum::Event) Events.push_back(message);
        }
    };

    FakeTime Time;
    PalvoTime Clock{Time};
    PromiseTimerRunner Timers{Time};
    Handler Logged;
    Log Logging{Logged};

    void Pass(float seconds) {
        Time.Advance(seconds);
        Timers.Tick();
    }
};

} // namespace Palvo
