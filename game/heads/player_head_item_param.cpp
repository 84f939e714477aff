// What can be asked of a single head, frame, bubble or title.
#include "config/rows/fashion.h"
#include "config/rows/title.h"
#include "game/heads/head_data_mgr.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/skins/player_fashion_data.h"
#include "game/save/client_save_data.h"
#include "game/save/save_records.h"
#include "game/tables/fashion_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "proto/title.h"

using ResDef::HeadUnlockType;

namespace {
// Values of ActiveType in the tables of frames and bubbles. A row with another one, such as 3,
// can't be paid for and is owned only through an entry from the server.
enum ActiveType : uint8_t { kOwnedByAll, kForCurrency, kForItem };
enum TitleEntryState : uint32_t { kOwned = 1, kCanBeOwned = 2 };
constexpr int32_t kTitleForItem = 1;
constexpr int32_t kHidden = 2;

// Frames and bubbles.
template <class Entry, class Row>
bool Owns(const Ref<Entry>& entry, Ptr<const Row> row) {
  // What everybody owns needs no entry from the server.
  return (entry && entry->IsActive == 1) || (row && row->ActiveType == kOwnedByAll);
}
template <class Row>
bool CanPay(Ptr<const Row> row) {
  if (!row) return false;
  // The condition is a pair of what and how many: "3 40" with kForCurrency asks for 40 of currency
  // 3.
  const int32_t what = row->ActiveCondition.ArrConditionParam[0],
                count = row->ActiveCondition.ArrConditionParam[1];
  switch (row->ActiveType) {
    case kForCurrency: return ActorHelper::HasMoney(what, count);
    case kForItem: return ActorHelper::HasItems(what, count);
    default: return false;
  }
}

// Whether the player owns the skin or plant that a head comes with.
bool OwnsSource(const ResDef::HeadConfig& head) {
  switch (static_cast<HeadUnlockType>(head.UnlockType)) {
    // A head of this type has no source, so nothing is missing.
    case HeadUnlockType::DEFAULT: return true;
    case HeadUnlockType::FASHION:
      return CurPlayer() && CurPlayer()->IsActiveFashionById(static_cast<int32_t>(head.FashionID));
    case HeadUnlockType::HERO:
      return CurPlayer() && CurPlayer()->CheckPlantIsUnLock(static_cast<int32_t>(head.HeroID));
    default: return false;
  }
}

bool IsOver(int64_t start, int64_t validity) {
  // A validity of 0 never ends. Otherwise the last second is already too late: 1000 + 60 is over
  // at 1060.
  return validity > 0 && start + validity <= TimeUtil::GetServerSeconds();
}
}  // namespace

// The page type decides which pair of server entry and table row counts. A photo is never active,
// whatever its other fields hold.
bool PlayerHeadItemParam::IsActive() const {
  switch (m_headImgSelectPageType) {
    case HeadUIType::Head_IconPage:
      return !m_isCustom &&
             ((m_headEntry && m_headEntry->IsActive == 1) || (m_headConfig && m_headConfig->IsDefault == 1));
    case HeadUIType::head_BorderPage: return Owns(m_headFrameEntry, m_headFrameConfig);
    case HeadUIType::Chat_IconPage: return Owns(m_chatFrameEntry, m_chatFrameConfig);
    // An entry alone is not enough, since kCanBeOwned also comes as one.
    case HeadUIType::Title_IconPage: return m_titleEntry && m_titleEntry->IsUnlock == kOwned;
    default: return false;
  }
}

// Tells whether anything but the price stands in the way. Only heads know such a hurdle, so the
// rest counts as unlocked.
bool PlayerHeadItemParam::IsUnlock() const {
  if (m_headImgSelectPageType != HeadUIType::Head_IconPage || m_isCustom) return true;
  return m_headConfig && (m_headConfig->IsDefault == 1 || OwnsSource(*m_headConfig));
}

bool PlayerHeadItemParam::IsCanActive() const {
  if (m_isCustom) return false;
  switch (m_headImgSelectPageType) {
    case HeadUIType::Head_IconPage:
      // The skin or plant has to be there before money matters. For heads, frames and bubbles
      // nobody asks here whether the thing is owned already; CheckRed rules that out beforehand.
      return m_headConfig && IsUnlock() &&
             ActorHelper::HasMoney(m_headConfig->ActiveCostMoneyType, m_headConfig->ActiveCostMoneyCnt);
    case HeadUIType::head_BorderPage: return CanPay(m_headFrameConfig);
    case HeadUIType::Chat_IconPage: return CanPay(m_chatFrameConfig);
    case HeadUIType::Title_IconPage:
      // For these titles the player's own bag decides. For others, or with nobody logged in, the
      // state in the server's entry does.
      if (m_titleConfig && m_titleConfig->ActiveType == kTitleForItem && CurPlayer()) {
        return HasItemOfTitle() && !IsActive();
      }
      return m_titleEntry && m_titleEntry->IsUnlock == kCanBeOwned;
    default: return false;
  }
}
bool PlayerHeadItemParam::HasItemOfTitle() const {
  return m_titleConfig && ActorHelper::HasItems(m_titleConfig->ActiveParam[0], m_titleConfig->ActiveParam[1]);
}

// The first table row found decides, and an item without any counts as hidden.
int32_t PlayerHeadItemParam::ShowType() const {
  if (m_isCustom) return 0;
  if (m_headConfig) return m_headConfig->ShowType;
  if (m_headFrameConfig) return m_headFrameConfig->ShowType;
  if (m_chatFrameConfig) return m_chatFrameConfig->ShowType;
  return m_titleConfig ? m_titleConfig->DisplayType : kHidden;
}

bool PlayerHeadItemParam::CanShow() const {
  if (m_isCustom) return false;
  // 0 is shown to all. 1 needs ownership or, for a head, its skin or plant: head 7 of the tests
  // turns up as soon as skin 6 is there. With other values the answer is no.
  if (ShowType() != 1) return ShowType() == 0;
  return IsActive() || (m_headConfig && CurPlayer() && OwnsSource(*m_headConfig));
}

// A head is news when a skin or a plant has brought it, whatever it costs.
bool PlayerHeadItemParam::CheckRed() const {
  if (IsActive()) return false;
  // For frames, bubbles and titles the news is that the player can get them now.
  if (m_headImgSelectPageType != HeadUIType::Head_IconPage) return IsCanActive();
  if (!m_headConfig || m_headConfig->UnlockType == static_cast<uint8_t>(HeadUnlockType::DEFAULT) || !IsUnlock()) {
    return false;
  }
  auto& seen = Saved<NewCanActiveHeadIconSaveData>();
  // A head stays news until its id is in the saved list. The id is stored without the sex, so both
  // rows of one head count as seen together.
  return !seen.HeadIconIDList.Contains(m_headConfig->HeadID);
}

uint32_t PlayerHeadItemParam::ID() const {
  if (m_headConfig) return static_cast<uint32_t>(m_headConfig->HeadID);
  if (m_headFrameConfig) return static_cast<uint32_t>(m_headFrameConfig->HeadFrameID);
  if (m_chatFrameConfig) return static_cast<uint32_t>(m_chatFrameConfig->ChatFrameID);
  return m_titleConfig ? m_titleConfig->TitleID : 0;
}
// Only heads have an order of their own; all others give 0 and so tie.
uint32_t PlayerHeadItemParam::SortID() const {
  return m_headConfig ? static_cast<uint32_t>(m_headConfig->SortID) : 0;
}

bool PlayerHeadItemParam::OutTime() const {
  // What isn't owned can't run out. For a title this also makes sure that m_titleEntry is there,
  // which the last return relies on.
  if (!IsActive()) return false;
  if (m_headConfig && m_headEntry) return IsOver(m_headEntry->ActiveTime, m_headConfig->ValidTime);
  if (m_headFrameConfig && m_headFrameEntry) {
    return IsOver(m_headFrameEntry->ActiveTime, m_headFrameConfig->ValidTime);
  }
  if (m_chatFrameConfig && m_chatFrameEntry) {
    return IsOver(m_chatFrameEntry->ActiveTime, m_chatFrameConfig->ValidTime);
  }
  // Titles come with the moment of their end, so nothing is added up; Duration only tells whether
  // they end at all. A default head without an entry gets here too and gives false for want of a
  // title row.
  return m_titleConfig && m_titleConfig->Duration > 0 &&
         int64_t{m_titleEntry->ExpireTimestamp} <= TimeUtil::GetServerSeconds();
}

std::string PlayerHeadItemParam::GetLockedTip() const {
  if (m_headImgSelectPageType != HeadUIType::Head_IconPage) return {};
  if (!m_headConfig || m_headConfig->UnlockType != static_cast<uint8_t>(HeadUnlockType::FASHION)) {
    return G::R(21001017);
  }
  Ptr<const ResDef::FashionConfig> skin = FashionTables().GetFashionConfig(m_headConfig->FashionID);
  // If the table lacks the skin, the tip appears with an empty name.
  return G::R(20080022, skin ? skin->Name : "");
}
