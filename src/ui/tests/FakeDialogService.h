#pragma once

#include "foundation/contracts/IDialogService.h"

namespace Palvo {

// Shows nothing and remembers what it was asked to show. Its promises wait for the test to settle them.
struct FakeDialogService : IDialogService {
    std::string LastTitle;
    std::string LastMessage;
    int Count = 0;
    Promise<> Closed;
    Promise<bool> Decided;
    Promise<std::string> Entered;
    Promise<DialogActionType> Chosen;

    void Note(const std::string& title, const std::string& message) {
        LastTitle = title;
        LastMessage = message;
        ++Count;
    }
    Promise<> ShowText(const std::string& message, float, bool, float) override {
        return Note("", message), Closed;
    }
    Promise<> ShowText(const std::string& message, float, Color, bool, float) override {
        return Note("", message), Closed;
    }
    Promise<> ShowText(const std::string& message, float, Color, Color, bool, float) override {
        return Note("", message), Closed;
    }
    Promise<> DismissShowText() override { return Closed; }
    Promise<bool> ShowAchievement(const std::string& message, uint32_t, float) override {
        return Note("", message), Decided;
    }
    int Pages = 0; // spoken by a character
    Promise<> ShowCharacterText(const std::vector<CharacterTextPage>&) override { return ++Pages, Closed; }
    Promise<> ShowNextCharacterText() override { return Closed; }
    Promise<bool> DisplayAlert(const std::string& title, const std::string& message, const std::string&,
                               const std::string&, bool) override {
        return Note(title, message), Decided;
    }
    Promise<> DisplayAlert(const std::string& title, const std::string& message, const std::string&,
                           bool) override {
        return Note(title, message), Closed;
    }
    Promise<bool> DisplayAlert(const std::string& title, const std::string& message, bool, bool) override {
        return Note(title, message), Decided;
    }
    Promise<> DisplayException(const std::exception_ptr&, bool) override { return Closed; }
    Promise<std::string> ShowInputFieldAlert(const std::string& title, const std::string& message,
                                             const std::string&, bool, bool, TextInputType, int,
                                             const std::string&) override {
        return Note(title, message), Entered;
    }
    Promise<DialogActionType>
    DisplayActionSheet(const std::string& title, const std::string& message,
                       const std::vector<std::shared_ptr<IActionSheetButton>>&) override {
        return Note(title, message), Chosen;
    }
};

} // namespace Palvo
