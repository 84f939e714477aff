#include "ui/ranking/winners.h"

#include "base/number.h"
#include "base/text.h"
#include "config/rows/activity.h"
#include "config/rows/reward.h"
#include "game/data/common_net_mgr.h"
#include "game/event/ICommUI.h"
#include "game/player/features.h"
#include "game/player/items/item_config_data.h"
#include "game/text/text_config_mgr.h"
#include "proto/chat.h"
#include "proto/item.h"
#include "proto/role_data.h"
#include "ui/item/booty_helper.h"
#include "ui/style/ui_common_cfg.h"

using enum ResDef::ActivityType;

namespace {
void Add(List<Winner>& winners, const std::string& roleName, uint32_t itemId) {
  if (itemId == 0) return;
  winners.push_back({roleName, BootyHelper::GetBaseShowData(itemId, 1, BootyItemType::BOOTY_ITEM_TYPE_GOODS)});
}

// The winners of activities that keep records. Those of the peak draw name the order of the prize, not the prize.
List<Winner> OfRecords(ResDef::ActivityType activity) {
  List<Winner> winners;
  const auto records = CommonDataMgr::Instance().GetCommBootyNotifyListByActivityType(ToInt(activity));
  if (!records) return winners;
  const bool isPeak = activity == ACTIVITY_TYPE_PEAK_ACT;
  for (const Ref<net::CSCommBootyNotifyMgrRecordEntry>& record : *records) {
    int32_t id = record->AwardItem->AwardItemID;
    Add(winners, record->RoleName, isPeak ? Features().PeakPrizeItem(id) : static_cast<uint32_t>(id));
  }
  return winners;
}

// The winners of activities that keep messages, whose first two words are the player's name and the prize.
List<Winner> OfMessages(ResDef::ActivityType activity) {
  constexpr int32_t kFewest = 3;
  List<Winner> winners;
  const auto messages = CommonDataMgr::Instance().GetNewCommBootyNotifyListByActivityType(ToInt(activity));
  if (!messages) return winners;
  for (const Ref<net::CSSvrAwardHistoryEntry>& message : *messages) {
    uint32_t id = 0;
    if (message->FormatMsg->ParamCnt < kFewest || !ParseNumber(message->FormatMsg->Params[1], id)) continue;
    Add(winners, message->FormatMsg->Params[0], id);
  }
  return winners;
}
}  // namespace

std::string Winner::PrizeName() const {
  const auto item = ItemConfigDataMgr::GetItemConfig(static_cast<uint32_t>(Prize->ItemId));
  const bool isEquip = item && item->ItemType == net::ItemType::ITEM_EQUIP;
  return (isEquip ? UICommonCfg::GetQualityName(Prize->Quality) : "") + Prize->ItemName;
}

List<Winner> WinnersOf(ResDef::ActivityType activity) {
  switch (activity) {
    case ACTIVITY_TYPE_EAST_HAN_TREASURY:
    case ACTIVITY_TYPE_PEAK_ACT: return OfRecords(activity);
    case ACTIVITY_TYPE_WISHING_WELL_LIMIT_TIME:
    case ACTIVITY_TYPE_XIANJUN_ACT:
    case ACTIVITY_TYPE_FEST_TURNTABLE:
    case ACTIVITY_TYPE_INDEPENDENT_TURNTABLE: return OfMessages(activity);
    default: return {};
  }
}

void WinnerLine::RegisterEvent() {
  AddUIEvent<&WinnerLine::ShowNewest>(ICommUI_Event::UpdateCommBootyNotifyMgr);
  AddUIEvent<&WinnerLine::ShowNewest>(ICommUI_Event::UpdateNewCommBootyNotifyMgr);
}

void WinnerLine::Follow(ResDef::ActivityType activity, WinnerWords words) {
  m_activity = activity;
  m_words = words;
  Show(false);
  ShowNewest();
}

void WinnerLine::ShowNewest() {
  if (m_activity == ResDef::ActivityType{}) return;
  const List<Winner> winners = WinnersOf(m_activity);
  if (winners.empty()) return;
  Show(true);
  constexpr int32_t kHasWon = 21108012, kShort = 21001064;
  const Winner& newest = winners[0];
  const int32_t quality = newest.Prize->Quality;
  const bool isSentence = m_words == WinnerWords::Sentence;  // the sentence names the quality itself
  const std::string prize = UICommonCfg::GetColorDesc(UICommonCfg::GetQualityLightColorText(quality),
                                                      isSentence ? newest.Prize->ItemName : newest.PrizeName());
  m_textWinner->SetText(isSentence ? G::R(kHasWon, newest.RoleName, UICommonCfg::GetQualityName(quality), prize)
                                   : G::R(kShort, newest.RoleName + "  " + prize));
}

void WinnerLine::ShowText(std::string_view text) {
  m_btnMoreHistroy->Interactable = false;
  m_goMore->SetActive(false);
  m_textWinner->SetText(text);
}

void WinnerLine::OnClickMoreHistroyBtn() { GameEvent::Get<ICommUI>().ShowCommHuoJiangHistoryUI(m_activity); }
