#include "api/pipeline/SilenceWatch.h"

#include "api/contracts/IRequestInfoService.h"
#include "api/records/ApiRoute.h"
#include "core/PromiseTimer.h"
#include "core/Uri.h"
#include "engine/contracts/IHttpTransport.h"

namespace Palvo {
namespace {

constexpr float SecondsBetweenQuestions = 1.5f, SecondsToAnswer = 3;

} // namespace

void SilenceWatch::OnSilence() {
    if (!std::exchange(_isAsking, true)) Ask(false);
}

// One that answers at once is well: only that request was slow, or lost.
void SilenceWatch::Ask(bool wasSilent) {
    _timers.Wait(this, SecondsBetweenQuestions)
        .Then(this, [this] { return _requestInfo->GetBaseApiUri(); })
        .Then(this,
              [this](const Ref<ApiRoute>& manifest) {
                  return _transport.Send({.Url = ResolveUri(manifest->GetRoute(BaseUrl::Universe), "health"),
                                          .TimeoutSeconds = SecondsToAnswer});
              })
        .Then(this, [this, wasSilent](const HttpResponse& answer) {
            if (answer.End != HttpEnd::Finished) return Ask(true);
            _isAsking = false;
            if (wasSilent) _transport.GiveUpSilent(SecondsToAnswer);
        });
}

} // namespace Palvo
