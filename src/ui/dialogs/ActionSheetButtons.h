#pragma once

#include "foundation/contracts/IDialogService.h"

#include <functional>
#include <utility>

namespace Palvo {

// The buttons of an action sheet: at most one accepts and one cancels, each other one is a choice.
template <DialogActionType Type> class ActionSheetButton final : public IActionSheetButton {
public:
    explicit ActionSheetButton(std::string text) : _text(std::move(text)) {}
    ActionSheetButton(std::function<void()> onClicked, std::string text)
        : _onClicked(std::move(onClicked)), _text(std::move(text)) {}

    DialogActionType ActionType() const override { return Type; }
    std::string Text() const override { return _text; }
    void PressButton() override {
        if (_onClicked) _onClicked();
    }

private:
    const std::function<void()> _onClicked;
    const std::string _text;
};

// A choice that a picture and a line of text explain.
class ExplainedButton final : public IActionSheetButton {
public:
    ExplainedButton(std::function<void()> onClicked, std::string text, std::string icon, std::string line)
        : Icon(std::move(icon)), Line(std::move(line)), _onClicked(std::move(onClicked)),
          _text(std::move(text)) {}

    const std::string Icon, Line;

    DialogActionType ActionType() const override { return DialogActionType::Custom; }
    std::string Text() const override { return _text; }
    void PressButton() override { _onClicked(); }

private:
    const std::function<void()> _onClicked;
    const std::string _text;
};

using AcceptButton = ActionSheetButton<DialogActionType::Accept>;
using CancelButton = ActionSheetButton<DialogActionType::Cancel>;
using CustomButton = ActionSheetButton<DialogActionType::Custom>;

} // namespace Palvo
