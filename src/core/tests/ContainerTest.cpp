/*
 * Checks how the container creates, shares, runs and ends services. The small classes here append
 * what happens to them to one shared text, so a single comparison proves both the order and the
 * number of the calls. Each test that reads this text clears it first. The later tests cover the
 * kinds of binding and the error for services that need each other.
 */
#include "core/Container.h"

#include "core/Frames.h"

#include <gtest/gtest.h>

#include <string>

namespace Palvo {
namespace {

std::string events;

struct IClock {
    virtual ~IClock() = default;
    virtual int Now() = 0;
};
struct IHandler {
    virtual ~IHandler() = default;
};
struct ITown {
    virtual ~ITown() = default;
    virtual int Age() = 0;
};

struct Clock final : IClock, IHandler {
    Clock() { events += "clock "; }
    int Now() override { return 5; }
};
struct House {
    House(int number, const IClock& clock) : Number(number), Clock(&clock) {}
    int Number;
    const IClock* Clock;
};
// Takes one dependency of each kind: direct, lazy, every binding of an interface, and a factory.
// Lazy lets it refer to itself, which a plain reference in the constructor could not.
struct Town final : ITown, ITickable, IInitializable, IDisposable, private Owner {
    Town(IClock& clock, Lazy<ITown> self, Every<IHandler> handlers, Factory<House, int> houses)
        : _clock(clock), _self(self), _handlers(handlers), _houses(houses) {
        events += "town ";
    }
    // Shows whether the Owner had already ended when the destructor began; the tests expect that
    // it had.
    ~Town() override { events += HasEnded() ? "~town " : "unended "; }
    // Gives 5 from the clock, 1 for the single handler and 7 for the house number, hence "init13"
    // in the expected texts.
    int Age() override { return _clock.Now() + int(_handlers.size()) + _houses.Create(7)->Number; }
    void Initialize() override { events += "init" + std::to_string(_self->Age()) + " "; }
    void Tick() override { events += "tick "; }
    void Dispose() override { events += "dispose "; }

private:
    IClock& _clock;
    Lazy<ITown> _self;
    Every<IHandler> _handlers;
    Factory<House, int> _houses;
};

TEST(Container, ServesTheLifecycleWithOneInstanceOfEachClass) {
    events.clear();
    Frames frames;
    {
        Container container;
        container.Bind<ITickable, IInitializable, IDisposable>().To<Town>();
        container.Bind<ITown>().To<Town>();
        container.Bind<IClock, IHandler>().To<Clock>();
        container.Start(frames);
        frames.Advance(0.1f);
        // Clock is bound to both interfaces, so casting across from IHandler has to arrive at the
        // same object.
        EXPECT_EQ(&container.Resolve<IClock>(), dynamic_cast<IClock*>(&container.Resolve<IHandler>()));
    }
    // The container is gone by now, so this frame must not add a second "tick".
    frames.Advance(0.1f);
    EXPECT_EQ(events, "clock town init13 tick dispose ~town ");
}

// Fails at both ends of its life. The test binds it before Town and still expects the complete
// list of Town's events.
struct Unlucky final : IInitializable, IDisposable {
    void Initialize() override { throw std::runtime_error("no luck"); }
    void Dispose() override { throw std::runtime_error("none at the end either"); }
};

TEST(Container, GoesOnWithTheOthersWhenAServiceFails) {
    events.clear();
    Frames frames;
    {
        Container container;
        container.Bind<IInitializable, IDisposable>().To<Unlucky>();
        container.Bind<ITown, ITickable, IInitializable, IDisposable>().To<Town>();
        container.Bind<IClock, IHandler>().To<Clock>();
        container.Start(frames);
        frames.Advance(0.1f);
    }
    EXPECT_EQ(events, "clock town init13 tick dispose ~town ");
}

struct Visitor {
    explicit Visitor(IClock& clock) : Clock(&clock) {}
    IClock* Clock;
};
struct OtherClock final : IClock {
    int Now() override { return 6; }
};

TEST(Container, BindsAsAsked) {
    Container container;
    container.Bind<IClock>().To<Clock>().StandIn();
    EXPECT_EQ(container.Resolve<IClock>().Now(), 5);
    container.Bind<IClock>().To<OtherClock>().Transient();
    EXPECT_EQ(container.Resolve<IClock>().Now(), 6);
    EXPECT_NE(&container.Resolve<IClock>(), &container.Resolve<IClock>());

    container.Bind<IHandler>().To<Clock>().OnlyFor<Visitor>();
    // A binding made for Visitor alone does not serve a direct request.
    EXPECT_THROW(container.Resolve<IHandler>(), ContainerError);
    EXPECT_THROW(container.Resolve<ITown>(), ContainerError);
    EXPECT_NE(container.Create<Visitor>()->Clock, nullptr);
}

struct Left {
    // Naming `struct Right` here also declares it, so that the two classes can refer to each
    // other.
    explicit Left(struct Right&) {}
};
struct Right {
    explicit Right(Left&) {}
};

TEST(Container, NamesACircle) {
    Container container;
    container.BindSelf<Left>();
    container.BindSelf<Right>();
    // Caught by hand rather than with EXPECT_THROW, because the message has to name the class at
    // fault.
    try {
        container.Resolve<Left>();
        FAIL();
    } catch (const ContainerError& error) {
        EXPECT_NE(std::string(error.what()).find("Left needs itself"), std::string::npos);
    }
}

} // namespace
} // namespace Palvo
