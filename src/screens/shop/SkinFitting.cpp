#include "screens/shop/SkinFitting.h"

#include "foundation/contracts/ClientExceptions.h"
#include "protocol/enumerations/Buildings.h"
#include "stores/base/ISkinProvider.h"
#include "ui/ErrorNotices.h"

namespace Palvo {

void SkinFitting::Offer(BuildingSkinEnum skin) {
    const std::string name = "BuildingSkin." + std::to_string(int(skin)) + ".skin";
    _skins.OwnsSkin(skin)
        .Then(this,
              [this, name](bool isOwned) {
                  if (!isOwned) throw UserCanceledException(); // it is still on its way
                  return GetTextsOr(_texts, this,
                                    {name, "Shop.NewSkin", "Shop.NewSkin.Wear", "Shop.NewSkin.Keep"},
                                    {"Your new skin", "Does your base put it on now?", "Put it on", "Later"});
              })
        .Then(this,
              [this](const std::vector<std::string>& texts) {
                  return _dialogs.DisplayAlert(texts[0], texts[1], texts[2], texts[3], false);
              })
        .Then(this, [this, skin](
                        bool isWanted) { return isWanted ? _skins.ApplySkin(skin) : Promise<>::Resolved(); })
        .Catch(this, [](const UserCanceledException&) {})
        .Catch(this, [this](const std::exception_ptr& error) { _notices.ShowReason(error); });
}

} // namespace Palvo
