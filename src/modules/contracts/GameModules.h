#pragma once

namespace Palvo {

class IStateMachineBase;
class MainViewModel;
class SceneObject;

// A module of the game: one scene object with a state machine of its own. One module is active at a time.
class IGameModule {
public:
    virtual ~IGameModule() = default;
    virtual IStateMachineBase& ModuleStateMachine() = 0;
};

class IMapper : public IGameModule {
public:
    virtual SceneObject& MapperObject() = 0; // the object that the map lives on
};

class IAuthenticator : public IGameModule {
public:
    virtual MainViewModel& ModuleMainViewModel() = 0;
    virtual bool IsLoggedIn() = 0;
};

class ICardDealerModule : public IGameModule {};
class IEmpireCityService : public IGameModule {};

} // namespace Palvo
