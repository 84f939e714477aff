#include "ui/item/price.h"

#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/text/text_config_mgr.h"

int64_t Price::Owned() const {
  if (Counted) return *Counted;
  if (Item != 0) return ActorHelper::GetItemCountByItemId(Item);
  return CurPlayer() ? CurPlayer()->GetMoney(Currency) : 0;
}

std::string Price::Write(const Text& on) const {
  if (!Words.empty()) return Words;
  const auto digits = [](int64_t number, bool isInFull) {
    number = std::max(number, int64_t{0});
    return isInFull ? std::to_string(number) : TextConfigMgr::Numdispose(static_cast<uint64_t>(number));
  };
  const auto colored = [&](const std::string& text, Color wanted, const HouseColor& meaning) {
    return Colored(Readable(on, wanted, meaning), text);
  };
  const std::string needed = digits(Needed, InFull);
  const bool isEnough = IsEnough();
  if (!WithOwned) {
    if (isEnough && Enough.a == 0) return needed;
    return isEnough ? colored(needed, Enough, House::Enough) : colored(needed, Missing, House::Missing);
  }
  const std::string owned = digits(Owned(), InFull && (Item != 0 || Counted));
  return (isEnough ? colored(owned, Enough, House::Enough) : colored(owned, Missing, House::Missing)) + "/" +
         (Rest.a == 0 ? needed : colored(needed, Rest, House::Ink));
}
