#include "screens/events/SeasonalContestRewardCashPrizePopupViewModel.h"

#include "api/records/inbox/Inbox.h"
#include "engine/contracts/IApplication.h"
#include "foundation/Configuration.h"
#include "screens/Navigator.h"
#include "stores/player/IPlayerProfile.h"
#include "ui/Texts.h"

#include <QUrl>

namespace Palvo {

void SeasonalContestRewardCashPrizePopupViewModel::Show(const Ref<SeasonalContestRewardInboxItem>& prize) {
    SetRewardItemType(int(prize->RewardItemType()));
    SetRewardCount(!prize->ResourceRewards.empty() ? prize->ResourceRewards.front().ResourceValue
                   : !prize->ItemRewards.empty()   ? int(prize->ItemRewards.front().Count)
                                                   : 0);
    SetPlaced(prize->Placed);
    SetPrizeCode(QString::fromStdString(prize->RewardCode));
}

void SeasonalContestRewardCashPrizePopupViewModel::OnSendEmailButtonPressed() {
    _profile.GetDisplayName()
        .Catch(this, [](const std::exception&) { return std::string(); })
        .Then(this,
              [this](const std::string& name) {
                  const std::string place = std::to_string(GetPlaced()), code = GetPrizeCode().toStdString();
                  const std::vector<std::string> builtIn{name + " Seasonal Prize Request",
                                                         "Hello, I am " + name +
                                                             " and have finished the season as rank " +
                                                             place + ". My prize code is " + code};
                  return _texts
                      .GetText(std::vector<TextWithArgs>{{"Events.Seasonal.Subject", {name}},
                                                         {"Events.Seasonal.Body", {name, place, code}}})
                      .Catch(this, [builtIn](const std::exception&) { return builtIn; });
              })
        .Then(this, [this](const std::vector<std::string>& letter) {
            const auto encoded = [](const std::string& text) {
                return QUrl::toPercentEncoding(QString::fromStdString(text)).toStdString();
            };
            _application.OpenURL("mailto:" + Configuration::CurConfig().PrizeMailbox.value_or("") +
                                 "?subject=" + encoded(letter[0]) + "&body=" + encoded(letter[1]));
        });
}

void SeasonalContestRewardCashPrizePopupViewModel::OnCloseButtonPressed() { _navigator.Back(); }

} // namespace Palvo

#include "moc_SeasonalContestRewardCashPrizePopupViewModel.cpp"
