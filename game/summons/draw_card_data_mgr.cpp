/*
 * Keeps the server's latest notices about draw boxes and works out from them which boxes are open,
 * which draw is free and where a red point belongs. A box's data is spread out: its config entry
 * has price and rules and names its look by ResourceID, while the player's progress is in a record
 * under the same box ID. These come in separate notices, so the checks have to cope with one being
 * there without the other. The update methods store first and raise their event afterwards. States
 * that depend on time are worked out against the server's clock at each call.
 */
#include "game/summons/draw_card_data_mgr.h"

#include "config/rows/build.h"
#include "config/rows/function.h"
#include "core/log/vq_logger.h"
#include "core/service/upcalls.h"
#include "core/singleton/game_parts.h"
#include "game/event/ICommUI.h"
#include "game/event/IDrawCardUI.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/common_button_tip_ui_param.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/entries.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/save/save_records.h"
#include "game/summons/draw_card_net_mgr.h"
#include "game/summons/nature_call.h"
#include "game/summons/star_sky_wish.h"
#include "game/text/param_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "game/text/tips.h"
#include "proto/plant_box.h"
#include "proto/plant_box_config.h"

using Mgr = DrawCardDataMgr;
using ResDef::FuncType;

// Ten draws have a price of their own, which need not be ten times the single one. All four values
// come from the same set.
BoxPrice::BoxPrice(const net::CSBuyBoxConfigEntry& box, bool isTenDraw)
    : Item(static_cast<uint32_t>(isTenDraw ? box.TenCostItemID : box.CostItemID)),
      Items(isTenDraw ? box.TenCostItemCnt : box.CostItemCnt),
      Currency(static_cast<ResDef::CurrencyType>(isTenDraw ? box.TenCostMoneyType : box.CostMoneyType)),
      Money(isTenDraw ? box.TenCostMoneyCnt : box.CostMoneyCnt) {}
// Money is the price for all Items, so the missing ones cost their share: with 10 items worth 100,
// 3 missing cost 100 * 3 / 10 = 30. Items must be above 0, as it is the divisor; for a box without
// items read Money itself.
uint32_t BoxPrice::MoneyFor(int32_t missing) const {
  return static_cast<uint32_t>(static_cast<float>(Money) * static_cast<float>(missing) /
                               static_cast<float>(Items));
}

namespace {
// One event serves boxes, chances, wishes, up boxes and looks alike, so listeners can't tell from
// it which of them changed.
void TellConfig() { GameEvent::Get<IShopLogicEvent>().OnBuyBoxSrvCfgChange(); }
bool IsBlessingOpen(bool showTips) {
  return FuncOpenMgr::Instance().CheckFuncOpen(FuncType::FUNC_TYPE_DRAW_PLANT_WISHLIST, showTips);
}

// The member pointer picks the field that serves as key, so one function handles three kinds of
// entries. Pools that the new notice lacks are gone afterwards, and within a pool the entries keep
// the server's order.
template <class Slots, class Entry>
void Group(const Slots& slots, int32_t count, int32_t Entry::*pool, Dict<int32_t, List<Ref<Entry>>>& groups) {
  groups.Clear();
  for (const auto& entry : Entries(slots, count)) groups[(*entry).*pool].push_back(entry);
  TellConfig();
}
template <class T>
const List<T>& Find(const Dict<int32_t, List<T>>& groups, int32_t pool) {
  // Static, because a reference to it is returned and must outlive the call. Look-ups of an
  // unknown pool thus give an empty list without adding the pool to the dictionary.
  static const List<T> kNone;
  const List<T>* found = groups.Find(pool);
  return found ? *found : kNone;
}
}  // namespace

void Mgr::Init() {
  AutoSkipDrawCardAnim = SavedSetting(SystemSaveData::skipDrawCardAnim) > 0;
  AutoSkipDrawCardAnimUp = SavedSetting(SystemSaveData::skipDrawUpAnim) > 0;
  const float likes = ParamConfigMgr::Instance().GetFloatParam(FuncIdDef::UpPoolGiveLikeActCnt);
  // A negative parameter keeps the default of 1. Zero is accepted and leaves no likes to give;
  // fractions are cut off.
  if (likes >= 0) MaxCanGiveLikeCnt = static_cast<int32_t>(likes);
}
// Likes and the two switches stay.
void Mgr::OnRoleLogout() {
  m_boxList.clear();
  m_boxes.Clear();
  m_records.Clear();
  m_looks.Clear();
  m_chances.Clear();
  m_wishes.Clear();
  m_upBoxes.Clear();
  // Set directly and not through SetHasOpenUI, so logging out doesn't raise that method's event.
  m_hasOpenUI = false;
}

// --- from the server

void Mgr::UpdateDrawCardCfg(const Ref<net::CSNotifyBuyBoxConfig>& notify) {
  // The list keeps the order and the dictionary serves look-ups by ID. Both hold the same boxes
  // and have to be refilled together.
  m_boxList.clear();
  m_boxes.Clear();
  for (const auto& box : Entries(notify->BoxList, notify->BoxCnt)) {
    m_boxList.push_back(box);
    m_boxes.Add(box->BoxID, box);
  }
  TellConfig();
}
void Mgr::UpdateDrawCardData(const Ref<net::CSNotifyBuyBoxData>& notify) {
  m_records.Clear();
  for (const auto& record : Entries(notify->BuyBoxDataList, notify->BuyBoxDataCount)) {
    m_records.Add(static_cast<int32_t>(record->BoxID), record);
  }
  GameEvent::Get<IShopLogicEvent>().OnBuyBoxSrvDataChange();
}
void Mgr::UpdateDrawCardPoolChance(const Ref<net::CSNotifyBuyBoxChanceConfig>& notify) {
  Group(notify->BoxList, notify->BoxCnt, &net::CSBuyBoxChanceEntry::CardPoolID, m_chances);
}
void Mgr::UpdateBuyBoxWishConfig(const Ref<net::CSNotifyBuyBoxWishConfig>& notify) {
  Group(notify->WishList, notify->WishCnt, &net::CSBuyBoxWishEntry::WishPoolID, m_wishes);
}
void Mgr::UpdateUpPoolCfg(const Ref<net::CSNotifyUpBoxConfig>& notify) {
  Group(notify->UpBoxList, notify->UpBoxCnt, &net::CSUpBoxEntry::UPPoolID, m_upBoxes);
}
void Mgr::UpdateDrawCardResourceCfg(const Ref<net::CSNotifyBuyBoxResourceConfig>& notify) {
  m_looks.Clear();
  for (const auto& entry : Entries(notify->ResourceList, notify->ResourceCnt)) {
    m_looks.Add(entry->ResourceID, entry);
  }
  TellConfig();
}
void Mgr::UpdateUpPoolLikeData(const Ref<net::CSNotifyUpPoolLikeData>& notify) {
  // Replaces the likes of this activity only; those of others stay. An activity seen for the first
  // time gets its list here.
  List<Like>& likes = m_likes[notify->ActType];
  likes = Entries(notify->LikeList, notify->LikeCnt);
  GameEvent::Get<IDrawCardUI>().OnUpdateUpPoolLikeData();
}

// --- look-ups

const List<Ref<net::CSBuyBoxChanceEntry>>& Mgr::GetChanceCfgListByChancePoolID(int32_t poolID) const {
  // The warning is all that sets an unknown pool apart here: the caller still gets an empty list,
  // as in the two look-ups below.
  if (!m_chances.Contains(poolID)) VqLogger::Warning("get config {0} fail id {1}!", "CSBuyBoxChanceEntry", poolID);
  return Find(m_chances, poolID);
}
const List<Ref<net::CSBuyBoxWishEntry>>& Mgr::GetBuyBoxWishConfigByBoxId(int32_t wishPoolID) const {
  return Find(m_wishes, wishPoolID);
}
const List<Ref<net::CSUpBoxEntry>>& Mgr::GetUpBoxCfgList(int32_t upPoolID) const {
  return Find(m_upBoxes, upPoolID);
}
Ref<net::CSUpBoxEntry> Mgr::GetUpBoxCfgByPoolID(int32_t upPoolID) const {
  const List<Ref<net::CSUpBoxEntry>>& boxes = GetUpBoxCfgList(upPoolID);
  return boxes.empty() ? nullptr : boxes[0];
}

// --- what the player can do

List<Mgr::Box> Mgr::GetUnlockBuyBoxCfgList(Panel panel) const {
  // Without a player the level counts as 1, so only boxes open to beginners can be listed.
  const int64_t level = CurPlayer() ? CurPlayer()->Level() : 1;
  List<Box> unlocked;
  for (const Box& box : m_boxList) {
    // The look is fetched only for a box that passes level and opening time. It is needed because
    // the page is noted there and not in the box.
    auto look = level >= box->UnlockLv && CheckBoxOpen(box->BoxID) ? GetDrawCardResourceCfgEntry(box->ResourceID)
                                                                   : nullptr;
    // A box whose look hasn't arrived is left out, even when all pages are asked for.
    const bool isThere =
        look && (panel == Panel::DRAW_PANEL_TYPE_NONE || look->DrawCardPanelType == static_cast<int32_t>(panel));
    if (isThere) unlocked.push_back(box);
  }
  return unlocked;
}
bool Mgr::CheckBoxOpen(int32_t boxID) const {
  Record record = GetDrawCardPoolData(boxID);
  if (!record) return false;
  // A zero on either side means that the box has no time limit.
  if (record->ActivityOpenTime == 0 || record->ActivityEndTime == 0) return true;
  const int64_t now = TimeUtil::GetServerSeconds();
  // The start belongs to the period and the end doesn't: from 100 to 200 the box is open at 100
  // and closed at 200.
  return record->ActivityOpenTime <= now && now < record->ActivityEndTime;
}
bool Mgr::IsBoxFree(int32_t boxID) const {
  Record record = GetDrawCardPoolData(boxID);
  Box box = GetDrawCardPoolCfgEntry(boxID);
  // An interval of 0 means that the box has no free draws. Otherwise the record must allow one and
  // the interval must have passed: after a free draw at 1000 with an interval of 300, the next is
  // due from 1300 on. In 64 bits a server time before LastFreeTime gives a negative difference,
  // which counts as not yet due.
  return record && box && box->FreeRefreshInterval != 0 && record->IsFree == 1 &&
         int64_t{TimeUtil::GetServerSeconds()} - record->LastFreeTime >= box->FreeRefreshInterval;
}
uint32_t Mgr::NextFreeDraw(int32_t boxID) const {
  Record record = GetDrawCardPoolData(boxID);
  Box box = GetDrawCardPoolCfgEntry(boxID);
  if (!record || !box || box->FreeRefreshInterval == 0) return 0;
  const uint32_t at = record->LastFreeTime + box->FreeRefreshInterval;
  // With the last free draw at 1000 and an interval of 300, this gives 1300 until that second and
  // 0 from then on. IsFree isn't looked at, so 0 alone doesn't mean that a draw is free; ask
  // IsBoxFree for that.
  return TimeUtil::GetServerSeconds() < int64_t{at} ? at : 0;
}
bool Mgr::CheckHasBoxFree(Panel panel) const {
  const List<Box> boxes = GetUnlockBuyBoxCfgList(panel);
  return std::any_of(boxes.begin(), boxes.end(), [this](const Box& box) { return IsBoxFree(box->BoxID); });
}

bool Mgr::GetIsOpenWishBless(int32_t boxId, bool isShowTips) const {
  constexpr int32_t kLater = 21001012;
  if (!IsBlessingOpen(isShowTips)) return false;
  Record record = GetDrawCardPoolData(boxId);
  Box box = GetDrawCardPoolCfgEntry(boxId);
  // Only a box with an opening time and a blessing size above 0 has a blessing. These cases give
  // no tip here, as more draws wouldn't help.
  if (!record || !box || record->ActivityOpenTime == 0 || box->BlessingCnt == 0) return false;
  const int32_t draws = record->WishPlantData->BuyCnt;
  if (draws >= box->UnLockWishBlessPlantCnt) return true;
  // The tip gets the draws made and the draws needed, for example 12 and 30.
  if (isShowTips) ShowTip(kLater, draws, box->UnLockWishBlessPlantCnt);
  return false;
}
// A blessing size of 0 would count as full at once, so both callers rule it out first.
static bool IsFull(const net::CSBuyBoxConfigEntry& box, const net::CSBuyPlantBoxEntry& record) {
  return int64_t{record.BlessPlantData->BlessValue} >= box.BlessingCnt;
}
bool Mgr::CheckBlessRed(int32_t boxId) const {
  if (!GetIsOpenWishBless(boxId, false)) return false;
  // GetIsOpenWishBless has just made sure that record and config exist, so both are used without a
  // test. The point shows while no plant is chosen, and again when the blessing is full.
  Record record = GetDrawCardPoolData(boxId);
  return record->BlessPlantData->BlessPlantID == 0 || IsFull(*GetDrawCardPoolCfgEntry(boxId), *record);
}
bool Mgr::CheckBoxRedByPanelType(Panel panel) const {
  const List<Box> boxes = GetUnlockBuyBoxCfgList(panel);
  if (boxes.empty()) return false;
  const net::CSBuyBoxConfigEntry& first = *boxes[0];
  // Blessing and price are checked for the page's first box only, free draws for all its boxes. On
  // the UP page it is enough to own the items for a single draw.
  return CheckBlessRed(first.BoxID) || CheckHasBoxFree(panel) ||
         (panel == Panel::DRAW_PANEL_TYPE_UP && ActorHelper::HasItems(first.CostItemID, first.CostItemCnt));
}

bool Mgr::CheckBlessShowTips(int32_t boxID) const {
  Box box = GetDrawCardPoolCfgEntry(boxID);
  Record record = GetDrawCardPoolData(boxID);
  if (!box || !record || box->BlessingCnt == 0 || !IsBlessingOpen(false)) return false;
  // Has its own conditions instead of calling GetIsOpenWishBless: the draws are held against
  // UnLockWishPlantCnt, and the activity's time plays no part.
  if (record->WishPlantData->BuyCnt < box->UnLockWishPlantCnt || !IsFull(*box, *record)) return false;
  // Runs when the player presses the button, perhaps long after this method has returned. The
  // captured Ref keeps the record alive even if a new notice or a logout has dropped it from
  // m_records by then.
  auto takeIt = [record, boxID] {
    // With a plant chosen the reward can be claimed at once; otherwise the window opens so that he
    // can choose one first.
    if (record->BlessPlantData->BlessPlantID != 0) return DrawCardNetMgr::Instance().SendAwardBlessHreo(boxID);
    Upcall<IUiUpcalls>().ShowWindow("DrawPlantBlessingUI", false, {boxID});
  };
  auto message = MakeRef<CommonButtonTipUIParam>(G::R(21001009), G::R(21001010), G::R(21001011),
                                                 Delegate<void()>::Fn(&DrawCardNetMgr::Instance(), takeIt));
  GameEvent::Get<ICommUI>().ShowCommonButtonTipUI(message);
  return true;
}

// --- likes

Mgr::Like Mgr::GetDbCSUpPoolLikeEntry(int32_t activityType, int32_t plantId) const {
  for (const Like& like : Find(m_likes, activityType)) {
    if (like->PlantID == plantId) return like;
  }
  return nullptr;
}
bool Mgr::CheckGiveLikeCanShowRedPoint(const Like& entry) const {
  // With a limit of 1 the point shows at 0 likes given and is gone after the first. A null entry,
  // as GetDbCSUpPoolLikeEntry returns for an unknown plant, shows none.
  return entry && int64_t{entry->MineLikeCnt} < MaxCanGiveLikeCnt;
}
bool Mgr::CheckUpPoolGiveLikeCanShowRedPoint(int32_t activityType) const {
  const List<Like>& likes = Find(m_likes, activityType);
  return std::any_of(likes.begin(), likes.end(),
                     [this](const Like& like) { return CheckGiveLikeCanShowRedPoint(like); });
}

void Mgr::SetHasOpenUI(bool hasOpenUI) {
  // The exchange stores the new value before the event goes out, so listeners read the new state.
  // Setting the same value again raises nothing, while a change back to false does raise the
  // event.
  if (std::exchange(m_hasOpenUI, hasOpenUI) != hasOpenUI) GameEvent::Get<IDrawCardUI>().OnOpenDrawCardMainUI();
}

void InGame_game_summons() {
  AddModule<DrawCardDataMgr, DrawCardNetMgr, NatureCallDataMgr, NatureCallNetMgr, StarSkyWishDataMgr,
            StarSkyWishNetMgr>();
}
