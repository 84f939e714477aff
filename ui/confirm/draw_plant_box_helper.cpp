#include "ui/confirm/draw_plant_box_helper.h"

#include "base/format.h"
#include "config/rows/shop.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/player/items/item_config_data.h"
#include "game/shop/shop_net_mgr.h"
#include "game/summons/draw_card_data_mgr.h"
#include "game/summons/draw_card_net_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "proto/plant_box_config.h"
#include "ui/confirm/draw_cost.h"
#include "ui/style/house.h"
#include "ui/style/ui_common_cfg.h"

namespace {
// The question whether the player pays for the items that he lacks.
PayQuestion QuestionOf(const BoxPrice& price, int32_t owned, bool isTenDraw) {
  const int32_t missing = price.Items - owned;
  return QuestionForMissing(price.Item, missing, price.Currency, price.MoneyFor(missing), isTenDraw);
}

bool TellIfBoxIsOver(int32_t boxID) {
  if (DrawCardData().CheckBoxOpen(boxID)) return false;
  ShowTip(texts::kActivityIsOver);
  return true;
}

// Draws at once and answers true, or asks for what is missing.
bool PrepareDraw(int32_t boxID, bool isTenDraw, std::string_view skipTag, const Delegate<void()>& draw) {
  const DrawCardDataMgr& boxes = DrawCardData();
  DrawCardDataMgr::Box box = boxes.GetDrawCardPoolCfgEntry(boxID);
  if (!box || ShopNetMgr::Instance().TellIfBoxIsAwaited() || boxes.CheckBlessShowTips(boxID) || !CurPlayer())
    return false;
  const bool isFree = !isTenDraw && boxes.IsBoxFree(boxID);
  const BoxPrice price(*box, isTenDraw);
  const int32_t owned = ActorHelper::GetItemCountByItemId(price.Item);
  if (!isFree && owned < price.Items) {
    if (TellIfBoxIsOver(boxID)) return false;
    if (price.Money < 1) {
      Features().ShowItemSources(price.Item, owned, {});
      return false;
    }
    if (box->Replenish != 0) {
      PayQuestion question = QuestionOf(price, owned, isTenDraw);
      question.SkipTag = skipTag;
      question.TellIfOver = Delegate<bool()>::Fn(&DrawCardData(), [=] { return TellIfBoxIsOver(boxID); });
      AskToPay(question, draw);
      return false;
    }
    if (!ActorHelper::CheckCurrencyEnough(price.Currency, static_cast<uint32_t>(price.Money), true)) return false;
  }
  draw();
  return true;
}
}  // namespace

bool DrawPlantBoxHelper::DrawCardReq(int32_t boxID, bool isTenDraw, bool isReDraw) {
  return PrepareDraw(boxID, isTenDraw, "DrawPlantBoxHelper_DrawCardReq",
                     Delegate<void()>::Fn(&DrawCardNetMgr::Instance(), [=] {
                       IsReDraw = isReDraw;
                       DrawCardNetMgr::Instance().BuyShopBoxReq(boxID, isTenDraw ? 10 : 1);
                     }));
}
bool DrawPlantBoxHelper::ShengWuDrawCard(int32_t boxID, bool isTenDraw, Delegate<void()> action, bool isReDraw) {
  return PrepareDraw(boxID, isTenDraw, "DrawPlantBoxHelper_ShengWuDrawCard",
                     Delegate<void()>::Fn(&DrawCardNetMgr::Instance(), [=] {
                       IsReDraw = isReDraw;
                       action();
                     }));
}

Color DrawPlantBoxHelper::GetDisplayPlantNameColor(int32_t quality) {
  switch (quality) {
    case COLOR_ZI: return "fef3d0"_rgb;
    case COLOR_CHEN: return "fffd97"_rgb;
    case COLOR_RED: return "fff1c6"_rgb;
    default: return Color{0, 0, 0, 255};
  }
}
Color DrawPlantBoxHelper::GetDisplayPlantNameOutlineColor(int32_t quality) {
  switch (quality) {
    case COLOR_ZI: return "9a53c4"_rgb;
    case COLOR_CHEN: return "b07010"_rgb;
    case COLOR_RED: return "ab3c0c"_rgb;
    default: return Color{0, 0, 0, 255};
  }
}
