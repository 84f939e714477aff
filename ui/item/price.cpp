#include "ui/item/price.h"

#include "base/number.h"
#include "config/rows/goods.h"
#include "config/rows/player_level.h"
#include "config/rows/reward.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/items/item_config_data.h"
#include "game/tables/item_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/item/booty_helper.h"
#include "ui/style/ui_common_cfg.h"

static Ptr<const ResDef::CurrencyTypeConfig> RowOf(ResDef::CurrencyType currency) {
  return ItemTables().GetCurrencyTypeCfg(ToInt(currency));
}

uint32_t Price::Thing() const {
  const auto row = Item == 0 ? RowOf(Currency) : nullptr;
  return row ? row->ItemId : Item;
}

std::string Price::Icon() const {
  if (Item == 0) return UICommonCfg::GetCurrencyIconName(Currency);
  const Ptr<const ItemConfigData> item = ItemConfigDataMgr::GetItemConfig(Item);
  return item ? item->IconName() : "";
}

void Price::OpenTip() const {
  constexpr int64_t kMost = std::numeric_limits<int32_t>::max();
  const auto count = static_cast<int32_t>(std::min(Owned(), kMost));
  const auto row = Item == 0 ? RowOf(Currency) : nullptr;
  const auto kind = row ? static_cast<BootyItemType>(row->BootyType) : BootyItemType::BOOTY_ITEM_TYPE_GOODS;
  if (Thing() != 0) BootyHelper::CommonClickFunc(BootyHelper::GetBaseShowData(Thing(), count, kind));
}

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
  if (Alone) {
    if (isEnough && Enough.a == 0) return needed;
    return isEnough ? colored(needed, Enough, House::Enough) : colored(needed, Missing, House::Missing);
  }
  const std::string owned = digits(Owned(), InFull && (Item != 0 || Counted));
  return (isEnough ? colored(owned, Enough, House::Enough) : colored(owned, Missing, House::Missing)) + "/" +
         (Rest.a == 0 ? needed : colored(needed, Rest, House::Ink));
}
