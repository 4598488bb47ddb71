#include "ui/dialogs/CharacterDialogTextAnimator.h"

#include "core/ITime.h"
#include "core/PromiseTimer.h"
#include "ui/contracts/ILoadingScreenService.h"
#include "ui/contracts/ISoundProvider.h"
#include "ui/contracts/ISoundService.h"
#include "ui/contracts/SoundTables.h"

#include <QStringList>

#include <algorithm>

namespace Palvo {
namespace {

constexpr float LetterRenderTime = 0.022f;

} // namespace

std::vector<TypedLetter> LettersOf(const QString& page) {
    std::vector<TypedLetter> letters;
    QStringList open; // what closes them, the innermost first
    for (qsizetype at = 0; at < page.size();) {
        if (page[at] == '<') {
            const qsizetype end = page.indexOf('>', at);
            if (end < 0) return {};
            const QString mark = page.sliced(at, end + 1 - at);
            if (!mark.startsWith("</"))
                open.prepend("</" + mark.sliced(1, mark.size() - 2).section('=', 0, 0) + ">");
            else if (open.isEmpty() || open.takeFirst() != mark)
                return {};
            at = end + 1;
            // A mark that closes belongs to the letter before it.
            if (mark.startsWith("</") && !letters.empty()) letters.back() = {at, open.join("")};
            continue;
        }
        qsizetype end = page.mid(at).startsWith("[image=") ? page.indexOf(']', at) + 1 : 0;
        if (end <= 0) end = at + (page[at].isHighSurrogate() && at + 1 < page.size() ? 2 : 1);
        letters.push_back({end, open.join("")});
        at = end;
    }
    return open.isEmpty() ? letters : std::vector<TypedLetter>();
}

void CharacterDialogTextAnimator::SetFinalString(QString const& page) {
    End();
    _valueFinalString = page;
    OnPropertyChanged("FinalString");
    _letters = LettersOf(page);
    if (_letters.empty()) return SetAnimatingString(page);
    SetAnimatingString("");
    if (!_needs.Loading.IsActive()) {
        _needs.Frames.Run(this, AnimateText());
        return;
    }
    _needs.Timers.While(&_typing, [this] { return _needs.Loading.IsActive(); })
        .Then(&_typing, [this] { return _needs.Timers.Wait(&_typing, 1); })
        .Then(&_typing, [this] { _needs.Frames.Run(this, AnimateText()); });
}

void CharacterDialogTextAnimator::End() {
    _typing.Renew();
    ++_page;
}

// Belongs to the view model, which ends it before the services go.
Routine CharacterDialogTextAnimator::AnimateText() {
    const int page = _page;
    float seconds = 0;
    for (size_t shown = 0; shown < _letters.size();) {
        co_await NextFrame{};
        if (page != _page) co_return;
        seconds += _needs.Time.DeltaTime();
        const size_t due = std::min(size_t(seconds / LetterRenderTime), _letters.size());
        if (due <= shown) continue;
        if (due / 3 > shown / 3) PlaySound(); // one for each would be a hum
        shown = due;
        const TypedLetter& last = _letters[shown - 1];
        SetAnimatingString(GetFinalString().left(last.End) + last.Closing);
    }
}

void CharacterDialogTextAnimator::PlaySound() {
    _needs.SoundProvider.SoundsEffects()
        .Then(&_typing,
              [this](const Ref<SoundsEffects>& sounds) {
                  return _needs.SoundService.PlayEffect(sounds->DialogTextSound);
              })
        .Catch(&_typing, [](const std::exception&) {});
}

void CharacterDialogTextAnimator::StopAnimation() {
    if (GetAnimatingString() == GetFinalString()) return OnDialogClicked.Raise();
    End();
    SetAnimatingString(GetFinalString());
}

} // namespace Palvo

#include "moc_CharacterDialogTextAnimator.cpp"
