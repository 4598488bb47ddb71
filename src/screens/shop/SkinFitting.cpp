/*
 * Asks whether the base should wear a skin and applies it if the player agrees, in one promise
 * chain. A UserCanceledException leaves the chain early and is swallowed at its end, while other
 * errors reach the notices.
 */
#include "screens/shop/SkinFitting.h"

#include "foundation/contracts/ClientExceptions.h"
#include "protocol/enumerations/Buildings.h"
#include "stores/base/ISkinProvider.h"
#include "ui/ErrorNotices.h"

namespace Palvo {

void SkinFitting::Offer(BuildingSkinEnum skin, bool isNew) {
    if (std::exchange(_isAsking, true)) return; // it was tapped twice
    // The flag is lowered once the question is settled, before the skin is applied, so another
    // skin can be offered meanwhile. _changes then keeps the applications in the order of the
    // answers.
    _skins.OwnsSkin(skin)
        .Then(this,
              [this, skin](bool isOwned) {
                  if (!isOwned) throw UserCanceledException(); // it is still on its way
                  return _skins.GetCurrentAppliedSkin();
              })
        .Then(this,
              [this, skin, isNew](BuildingSkinEnum worn) {
                  if (worn != skin) return Ask(skin, isNew);
                  _notices.Show("Skins.Worn", "Your base wears it already.");
                  throw UserCanceledException();
              })
        .Finally(this, [this] { _isAsking = false; })
        .Then(this,
              [this, skin] { return _changes.Take(this, [this, skin] { return _skins.ApplySkin(skin); }); })
        .Catch(this, [](const UserCanceledException&) {})
        .Catch(this, [this](const std::exception_ptr& error) { _notices.ShowReason(error); });
}

Promise<> SkinFitting::Ask(BuildingSkinEnum skin, bool isNew) {
    // The second list holds the fallbacks for the keys at the same positions: title, question, yes
    // and no.
    return GetTextsOr(_texts, this,
                      {"BuildingSkin." + std::to_string(int(skin)) + ".skin",
                       isNew ? "Shop.NewSkin" : "Skins.PutOn", "Shop.NewSkin.Wear", "Shop.NewSkin.Keep"},
                      {"Your skin", "Does your base put it on now?", "Put it on", "Later"})
        .Then(this,
              [this](const std::vector<std::string>& texts) {
                  return _dialogs.DisplayAlert(texts[0], texts[1], texts[2], texts[3], false);
              })
        .Then(this, [](bool isWanted) {
            // Throwing is what keeps Offer from going on to ApplySkin.
            if (!isWanted) throw UserCanceledException();
        });
}

} // namespace Palvo
