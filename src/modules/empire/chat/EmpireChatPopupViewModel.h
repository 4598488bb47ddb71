#pragma once

#include "core/Owned.h"
#include "ui/LoadingViewModel.h"

namespace Palvo {

class EmpireDetailsChatViewModel;
class ErrorNotices;
class IEmpireCityService;
class ITouchScreenKeyboard;
class Navigator;

// The chat as a page of the city. What the player's rank grants decides whether they may read and write.
class EmpireChatPopupViewModel final : public ViewModel {
    Q_OBJECT
    Q_PROPERTY(Palvo::EmpireDetailsChatViewModel* EmpireDetailsChat READ Chat CONSTANT)
    LOADED_BY(_loading)
public:
    EmpireChatPopupViewModel(EmpireDetailsChatViewModel& chat, IEmpireCityService& city,
                             ErrorNotices& notices, ITouchScreenKeyboard& keyboard, Navigator& navigator)
        : _chat(chat), _city(city), _notices(notices), _keyboard(keyboard), _navigator(navigator) {}

    void OnOpened() { Setup(); }
    void OnClosed();
    void Setup();
    Q_INVOKABLE void OnExitButtonPressed();

    EmpireDetailsChatViewModel* Chat() const { return &_chat; }

private:
    EmpireDetailsChatViewModel& _chat;
    IEmpireCityService& _city;
    ErrorNotices& _notices;
    ITouchScreenKeyboard& _keyboard;
    Navigator& _navigator;
};

} // namespace Palvo
