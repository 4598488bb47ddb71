#pragma once

#include "core/Lifecycle.h"
#include "core/Owned.h"

#include <functional>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <utility>
#include <vector>

namespace Palvo {

class Container;
class Frames;

struct ContainerError : std::logic_error {
    using std::logic_error::logic_error;
};

// A service that is made when it is first used. It breaks circles between constructors.
template <class T> class Lazy {
public:
    explicit Lazy(std::function<T&()> resolve) : _resolve(std::move(resolve)) {}
    Lazy(T& present) : _present(&present) {} // for tests
    T& Get() const {
        if (!_present) _present = &_resolve();
        return *_present;
    }
    T& operator*() const { return Get(); }
    T* operator->() const { return &Get(); }

private:
    std::function<T&()> _resolve;
    mutable T* _present = nullptr;
};

// Everything that is bound for a contract, in the order of the bindings.
template <class T> class Every : public std::vector<T*> {
public:
    using std::vector<T*>::vector;
};

// Makes products at run time: the arguments come first in the product's constructor, the container adds the
// rest.
template <class T, class... Args> class Factory {
public:
    explicit Factory(std::function<Owned<T>(Args...)> make) : _make(std::move(make)) {}
    Owned<T> Create(Args... args) const { return _make(std::forward<Args>(args)...); }

private:
    std::function<Owned<T>(Args...)> _make;
};

namespace Detail {

using TypeKey = const void*;

template <class T> struct TypeTag { static constexpr char Mark = 0; };
template <class T> constexpr TypeKey KeyOf() { return &TypeTag<std::remove_const_t<T>>::Mark; }
template <class T> std::string NameOf() {
    const std::string_view text = __PRETTY_FUNCTION__;
    const size_t start = text.find("T = ") + 4;
    return std::string(text.substr(start, text.find_first_of(";]", start) - start));
}

template <class T> constexpr bool IsWrapper = false;
template <class T> constexpr bool IsWrapper<Lazy<T>> = true;
template <class T> constexpr bool IsWrapper<Every<T>> = true;
template <class T, class... A> constexpr bool IsWrapper<Factory<T, A...>> = true;

// Stands for any parameter of a constructor: it becomes what the parameter's type asks for.
template <class User> struct Parameter {
    const Container* From;

    template <class T>
    requires(!std::is_same_v<std::remove_const_t<T>, User> && !IsWrapper<std::remove_const_t<T>>)
    operator T&() const;
    template <class T> operator Lazy<T>() const;
    template <class T> operator Every<T>() const;
    template <class T, class... A> operator Factory<T, A...>() const;
};

template <size_t, class P> using Repeated = P;

template <class T, class... Args, size_t... I> constexpr bool CanMake(std::index_sequence<I...>) {
    return std::is_constructible_v<T, Args..., Repeated<I, Parameter<T>>...>;
}

// Whether a class lists its services in a struct of its own.
template <class T, class... Args>
concept HasNeeds = requires {
    typename T::Needs;
}
&&std::is_constructible_v<T, Args..., typename T::Needs>;

template <class Needs, class P, size_t... I> constexpr bool CanFill(std::index_sequence<I...>) {
    return requires { Needs{std::declval<Repeated<I, P>>()...}; };
}
// A struct takes fewer values than it has members, so the greatest count is the right one.
template <class T, size_t Count = sizeof(typename T::Needs) / sizeof(void*)> constexpr size_t CountNeeds() {
    if constexpr (Count == 0 || CanFill<typename T::Needs, Parameter<T>>(std::make_index_sequence<Count>()))
        return Count;
    else
        return CountNeeds<T, Count - 1>();
}

constexpr size_t MostParameters = 48;

template <class T, size_t Count, class... Args> constexpr size_t CountParameters() {
    if constexpr (CanMake<T, Args...>(std::make_index_sequence<Count>()))
        return Count;
    else if constexpr (Count < MostParameters)
        return CountParameters<T, Count + 1, Args...>();
    else
        return MostParameters + 1;
}

// A class that the container makes at most once, whatever the number of its contracts.
struct Service {
    std::string Name;
    std::function<void*(const Container&, Ending&)> Make;
    void* Instance = nullptr;
    bool IsBeingMade = false;
};

struct Bound {
    std::shared_ptr<Service> Of;
    void* (*Cast)(void*);      // from the class to the contract
    TypeKey OnlyFor = nullptr; // the one class that may see it
    bool IsTransient = false;
    bool IsEager = false;
    bool IsStandIn = false;
};

} // namespace Detail

// Assembles the client. Each area's installer says which class serves which contract:
//
//     container.Bind<ITime, IApplicationFocusHandler>().To<EngineTime>();
//
// The class names what it needs in its constructor: `IFoo&`, `Lazy<IFoo>`, `Every<IFoo>` or `Factory<Foo,
// Args...>`, and finds it there. One that needs much lists it in a struct that its constructor takes:
//
//     struct Needs {
//         ITextProvider& Texts;
//         Lazy<ISoundService> Sound;
//     };
//     explicit Shop(const Needs& needs) : _needs(needs) {}
//
// Each class exists once. It is made when it is first asked for, or when the
// container starts if it is eager or on a lifecycle list (IInitializable, ITickable, IDisposable).
class Container final {
public:
    Container() = default;
    ~Container();
    Container(const Container&) = delete;

    class Binding {
    public:
        Binding& Eager();
        Binding& Transient(); // a new instance for every user
        template <class User> Binding& OnlyFor() { return Limit(Detail::KeyOf<User>()); }
        // Serves until another binding of the contract exists.
        Binding& StandIn();

    private:
        friend class Container;
        Binding& Limit(Detail::TypeKey user);
        std::vector<std::shared_ptr<Detail::Bound>> _bound;
    };

    template <class... Contracts> class Binder {
    public:
        explicit Binder(Container& container) : _container(container) {}
        template <class T> Binding To() { return _container.Add<T, Contracts...>(_container.ServiceOf<T>()); }
        // An object that exists already and that somebody else owns.
        template <class T> Binding ToInstance(T& instance) {
            auto service = std::make_shared<Detail::Service>();
            service->Instance = &instance;
            return _container.Add<T, Contracts...>(std::move(service));
        }
        template <class T> Binding ToMethod(std::function<Owned<T>(const Container&)> make) {
            auto service = std::make_shared<Detail::Service>();
            service->Name = Detail::NameOf<T>();
            service->Make = [make = std::move(make)](const Container& container, Ending& ending) -> void* {
                Owned<T> made = make(container);
                ending = made.get_deleter();
                return made.release();
            };
            return _container.Add<T, Contracts...>(std::move(service));
        }

    private:
        Container& _container;
    };

    template <class... Contracts> Binder<Contracts...> Bind() { return Binder<Contracts...>(*this); }
    // A class that is its own contract.
    template <class T> Binding BindSelf() { return Bind<T>().template To<T>(); }
    // Classes that are their own contracts, such as signals. Who else binds one of them changes nothing.
    template <class... T> void BindEach() { (BindSelf<T>(), ...); }

    template <class T> T& Resolve() const {
        return *static_cast<T*>(ResolveFor(Detail::KeyOf<T>(), nullptr, &Detail::NameOf<T>));
    }
    template <class T> bool Has() const { return !Candidates(Detail::KeyOf<T>(), nullptr).empty(); }
    // A new object that belongs to the caller. Its constructor takes the arguments, then what the container
    // adds.
    template <class T, class... Args> Owned<T> Create(Args&&... args) const {
        if constexpr (Detail::HasNeeds<T, Args&&...>)
            return CreateWithNeeds<T>(std::make_index_sequence<Detail::CountNeeds<T>()>(),
                                      std::forward<Args>(args)...);
        else
            return CreateWithParameters<T>(std::forward<Args>(args)...);
    }

    // Makes what is eager or on a list, and initialises. From the next frame on it ticks.
    void Start(Frames& frames);

private:
    template <class User> friend struct Detail::Parameter;

    template <class T> std::shared_ptr<Detail::Service> ServiceOf() {
        std::shared_ptr<Detail::Service>& service = _services[Detail::KeyOf<T>()];
        if (!service) {
            service = std::make_shared<Detail::Service>();
            service->Name = Detail::NameOf<T>();
            service->Make = [](const Container& container, Ending& ending) -> void* {
                Owned<T> made = container.Create<T>();
                ending = made.get_deleter();
                return made.release();
            };
        }
        return service;
    }
    template <class T, class... Contracts> Binding Add(std::shared_ptr<Detail::Service> service) {
        Binding binding;
        (binding._bound.push_back(
             AddOne(Detail::KeyOf<Contracts>(), service,
                    [](void* object) -> void* { return static_cast<Contracts*>(static_cast<T*>(object)); })),
         ...);
        return binding;
    }
    template <class T, class... Args> Owned<T> CreateWithParameters(Args&&... args) const {
        constexpr size_t count = Detail::CountParameters<T, 0, Args&&...>();
        static_assert(count <= Detail::MostParameters,
                      "No constructor of this class takes these arguments and "
                      "references to contracts alone");
        return CreateWith<T>(std::make_index_sequence<count>(), std::forward<Args>(args)...);
    }
    template <class T, size_t... I, class... Args>
    Owned<T> CreateWithNeeds(std::index_sequence<I...>, Args&&... args) const {
        return MakeOwned<T>(std::forward<Args>(args)...,
                            typename T::Needs{((void)I, Detail::Parameter<T>{this})...});
    }
    template <class T, size_t... I, class... Args>
    Owned<T> CreateWith(std::index_sequence<I...>, Args&&... args) const {
        return MakeOwned<T>(std::forward<Args>(args)..., ((void)I, Detail::Parameter<T>{this})...);
    }

    std::shared_ptr<Detail::Bound> AddOne(Detail::TypeKey contract, std::shared_ptr<Detail::Service> service,
                                          void* (*cast)(void*));
    std::vector<Detail::Bound*> Candidates(Detail::TypeKey contract, Detail::TypeKey user) const;
    void* ResolveFor(Detail::TypeKey contract, Detail::TypeKey user, std::string (*name)()) const;
    void* Instance(Detail::Bound& bound) const;
    template <class T> Every<T> ResolveEvery(Detail::TypeKey user) const {
        Every<T> all;
        for (Detail::Bound* bound : Candidates(Detail::KeyOf<T>(), user))
            all.push_back(static_cast<T*>(Instance(*bound)));
        return all;
    }

    std::unordered_map<Detail::TypeKey, std::shared_ptr<Detail::Service>> _services;
    std::unordered_map<Detail::TypeKey, std::vector<std::shared_ptr<Detail::Bound>>> _bindings;
    std::vector<std::shared_ptr<Detail::Bound>> _inOrder;
    mutable std::vector<Owned<void>> _made; // in the order in which they were finished
    Scope _ticking;
    std::vector<IDisposable*> _disposables;
};

namespace Detail {

template <class User> template <class T>
requires(!std::is_same_v<std::remove_const_t<T>, User> &&
         !IsWrapper<std::remove_const_t<T>>) Parameter<User>::operator T&() const {
    if constexpr (std::is_same_v<std::remove_const_t<T>, Container>)
        return const_cast<Container&>(*From);
    else
        return *static_cast<T*>(From->ResolveFor(KeyOf<T>(), KeyOf<User>(), &NameOf<T>));
}

template <class User> template <class T> Parameter<User>::operator Lazy<T>() const {
    return Lazy<T>([from = From]() -> T& {
        return *static_cast<T*>(from->ResolveFor(KeyOf<T>(), KeyOf<User>(), &NameOf<T>));
    });
}

template <class User> template <class T> Parameter<User>::operator Every<T>() const {
    return From->ResolveEvery<T>(KeyOf<User>());
}

template <class User> template <class T, class... A> Parameter<User>::operator Factory<T, A...>() const {
    // A factory that an installer bound comes before the plain one.
    if (!From->Candidates(KeyOf<Factory<T, A...>>(), KeyOf<User>()).empty())
        return *static_cast<Factory<T, A...>*>(
            From->ResolveFor(KeyOf<Factory<T, A...>>(), KeyOf<User>(), &NameOf<Factory<T, A...>>));
    if constexpr (std::is_abstract_v<T>)
        throw ContainerError("No factory is bound that makes " + NameOf<T>());
    else
        return Factory<T, A...>(
            [from = From](A... args) { return from->Create<T>(std::forward<A>(args)...); });
}

} // namespace Detail
} // namespace Palvo
