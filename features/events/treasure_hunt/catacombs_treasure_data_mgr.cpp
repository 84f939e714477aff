/*
 * Keeps the hunt's configuration and the player's state as the server last sent them, and answers
 * the window's questions from both. The configuration is sorted by floor and pool once, on
 * arrival; whatever depends on the current floor or the chosen prizes is worked out at each call,
 * so the two messages may come in either order. The net module at the end stores the pushed
 * messages here, sends the player's requests and reports their outcome through
 * ICatacombsTreasureUI.
 */
#include "features/events/treasure_hunt/catacombs_treasure_data_mgr.h"

#include <algorithm>

#include "game/event/ICatacombsTreasureUI.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/net/request.h"
#include "game/save/save_records.h"
#include "proto/grotto.h"
#include "proto/item.h"

namespace {
using Data = CatacombsTreasureDataMgr;

// Cells without an item stand for a prize of a pool.
Data::Award FirstOf(const net::CSBootyAwardList& awards) {
  // The count is tested first, so the first element is read only if there is one. An item with the
  // id 0 counts as none.
  return awards.AwardItemCnt > 0 && awards.AwardItem[0]->AwardItemID != 0 ? awards.AwardItem[0] : nullptr;
}
// Any pool id other than 2 is taken as the floor's pool.
Data::Pool PoolBehind(const net::CSGrottoActBaseCfgEntry& cell) {
  constexpr uint32_t kFinal = 2;
  return cell.PoolID == kFinal ? Data::Pool::Final : Data::Pool::Floor;
}
}  // namespace

void CatacombsTreasureDataMgr::UpdateGrottoActConfig(const Ref<net::CSNotifyGrottoActConfig>& config) {
  constexpr uint32_t kFloorPool = 1;
  // Forget clears both messages, but a new configuration must not cost the player's state, so that
  // is held here and put back.
  const auto data = GrottoActData;
  Forget();
  GrottoActConfig = config;
  GrottoActData = data;
  for (const Cell& cell : Entries(config->BaseCfgList, config->BaseCfgCnt)) {
    // Cells keep the order of the message, because their position is the number by which bricks
    // refer to them. Floor 0 is left out.
    if (cell->Floor != 0) m_baseCfgList[cell->Floor].push_back(cell);
  }
  for (const PoolPrize& prize : Entries(config->PoolCfgList, config->PoolCfgCnt)) {
    (prize->PoolID == kFloorPool ? m_floorPool : m_finalPool).push_back(prize);
  }
  // PrizeOf takes a SortID as a position, so the pools must be in this order, with ids running
  // from 1 without gaps.
  const auto isBefore = [](const PoolPrize& a, const PoolPrize& b) { return a->SortID < b->SortID; };
  std::sort(m_floorPool.begin(), m_floorPool.end(), isBefore);
  std::sort(m_finalPool.begin(), m_finalPool.end(), isBefore);
  GameEvent::Get<ICatacombsTreasureUI>().OnDataChangeNotify();
}
void CatacombsTreasureDataMgr::UpdateGrottoActData(const Ref<net::CSNotifyGrottoActData>& data) {
  GrottoActData = data;
  GameEvent::Get<ICatacombsTreasureUI>().OnDataChangeNotify();
}
void CatacombsTreasureDataMgr::Forget() {
  GrottoActConfig = nullptr;
  GrottoActData = nullptr;
  m_baseCfgList.Clear();
  m_floorPool.clear();
  m_finalPool.clear();
}

// --- prizes to choose from

uint32_t CatacombsTreasureDataMgr::ChosenOf(Pool pool) const {
  if (!GrottoActData) return 0;
  return (pool == Pool::Floor ? GrottoActData->FloorSelectPool : GrottoActData->FinalSelectPool)->SortID;
}
Data::Award CatacombsTreasureDataMgr::PrizeOf(Pool pool) const {
  // With nothing chosen, 0 - 1 wraps to the largest size_t, so the one comparison below rejects
  // both 0 and ids beyond the pool.
  const size_t place = size_t{ChosenOf(pool)} - 1;
  const auto& prizes = PoolOf(pool);
  if (place >= prizes.size() || prizes[place]->BootyAwardList->AwardItemCnt == 0) return nullptr;
  return prizes[place]->BootyAwardList->AwardItem[0];
}
// A prize that the server doesn't list has not been won yet, which gives 0.
uint32_t CatacombsTreasureDataMgr::GetGotAwardCount(uint32_t poolId, uint32_t sortId) const {
  if (!GrottoActData) return 0;
  for (const auto& won : Entries(GrottoActData->PoolAwardList, GrottoActData->PoolAwardCnt)) {
    if (won->PoolID == poolId && won->SortID == sortId) return won->AwardCnt;
  }
  return 0;
}

// --- the floor

const List<Data::Cell>& CatacombsTreasureDataMgr::GetBaseCfgList() const {
  static const List<Cell> kNone;
  const auto* cells = GrottoActData ? m_baseCfgList.Find(GrottoActData->CurrFloor) : nullptr;
  return cells ? *cells : kNone;
}
List<Data::Broken> CatacombsTreasureDataMgr::GetMapDataList() const {
  constexpr uint32_t kFinalPrize = 3;
  List<Broken> all;
  if (!GrottoActData) return all;
  const List<Cell>& cells = GetBaseCfgList();
  for (const auto& brick : Entries(GrottoActData->MapDataList, GrottoActData->MapDataCnt)) {
    // GridID is where the brick lies, SortID the cell whose content it hid. A brick with GridID 7
    // and SortID 3 lies at place 7 and shows the content of cells[2]. As above, a SortID of 0
    // wraps and is skipped.
    const size_t place = size_t{brick->SortID} - 1;
    if (place >= cells.size() || brick->GridID < 1 || brick->GridID > cells.size()) continue;
    const Award won = FirstOf(*cells[place]->BootyAwardList);
    // A cell with its own item is never a pool prize, and the first cell always stands for the
    // floor's prize, whatever its type. Won can still be none if no prize is chosen in that pool.
    const bool isFinal = !won && brick->SortID != 1 && cells[place]->PrizeType == kFinalPrize;
    all.push_back({brick->GridID,
                   won       ? Broken::Usual
                   : isFinal ? Broken::FinalPrize
                             : Broken::FloorPrize,
                   won ? won : PrizeOf(isFinal ? Pool::Final : Pool::Floor)});
  }
  return all;
}
bool CatacombsTreasureDataMgr::IsRevealed(Pool pool) const {
  const auto bricks = GetMapDataList();
  const auto prize = pool == Pool::Final ? Broken::FinalPrize : Broken::FloorPrize;
  return std::any_of(bricks.begin(), bricks.end(), [prize](const Broken& brick) { return brick.Is == prize; });
}

bool CatacombsTreasureDataMgr::HasDoor() const {
  // A revealed prize implies that state and cells are there, and cells come only with a
  // configuration, so neither pointer is tested. On the last floor there is no door.
  return IsRevealed(Pool::Floor) && GrottoActData->CurrFloor < GrottoActConfig->MaxFloor;
}

List<Data::CatacombsRateData> CatacombsTreasureDataMgr::GetCatacombsRateDataList() const {
  List<CatacombsRateData> all;
  for (const Cell& cell : GetBaseCfgList()) {
    Award award = FirstOf(*cell->BootyAwardList);
    if (!award) award = PrizeOf(PoolBehind(*cell));
    // Cells are merged by item id, and those whose pool has no chosen prize share the id 0. Two
    // cells of one item with rates 10 and 5 become one row with 15, which keeps the award of the
    // first cell.
    const int32_t id = award ? award->AwardItemID : 0;
    const auto same = std::find_if(all.begin(), all.end(), [id](const CatacombsRateData& each) {
      return id == (each.Item ? each.Item->AwardItemID : 0);
    });
    if (same == all.end()) {
      all.push_back({award, cell->ShowRate});
    } else {
      same->Rate += cell->ShowRate;
    }
  }
  return all;
}

// --- boxes for many draws

bool CatacombsTreasureDataMgr::GetIsGetAdjectiveAward(uint32_t draws) const {
  // The server lists claimed boxes by the number of draws they needed, so that number is the key.
  return GrottoActData && Entries(GrottoActData->CumuDataList, GrottoActData->CumuDataCnt).Contains(draws);
}
bool CatacombsTreasureDataMgr::CheckIsHaveAdjectiveRed() const {
  if (!GrottoActConfig || !GrottoActData) return false;
  uint32_t reached = 0;
  for (const auto& box : Entries(GrottoActConfig->CumuCfgList, GrottoActConfig->CumuCfgCnt)) {
    // Stopping at the first box out of reach requires boxes in ascending order. With boxes at 10,
    // 20 and 50 and 25 draws, two are reached; the red mark shows while fewer than two are
    // claimed.
    if (box->CumuCnt > GrottoActData->CumuLotteryCnt) break;
    ++reached;
  }
  return reached > GrottoActData->CumuDataCnt;
}

// Whoever plays next on this device must not find his own tools at work.
bool CatacombsTreasureDataMgr::IsAuto() const { return Saved<ActorSaveData>().CatacombsAuto > 0; }
void CatacombsTreasureDataMgr::SetAuto(bool isOn) {
  // Saves only when the value really changes.
  if (isOn == IsAuto()) return;
  Saved<ActorSaveData>().CatacombsAuto = isOn;
  Saved<ActorSaveData>().Save();
}

// --- requests

void CatacombsTreasureNetMgr::Init() {
  RegCmdHandle<&CatacombsTreasureNetMgr::UpdateCatacombsTreasureConfig>(this);
  RegCmdHandle<&CatacombsTreasureNetMgr::UpdateCatacombsTreasureData>(this);
}
void CatacombsTreasureNetMgr::UpdateCatacombsTreasureConfig(const Ref<net::CSNotifyGrottoActConfig>& notify) {
  Data::Instance().UpdateGrottoActConfig(notify);
}
void CatacombsTreasureNetMgr::UpdateCatacombsTreasureData(const Ref<net::CSNotifyGrottoActData>& notify) {
  Data::Instance().UpdateGrottoActData(notify);
}

// The activity that each request names; 0 before the state has come.
static int32_t Activity() {
  return Data::Instance().GrottoActData ? Data::Instance().GrottoActData->ActivityType : 0;
}

void CatacombsTreasureNetMgr::GrottoActSelectPoolReq(Data::Pool pool, uint32_t sortId) {
  Request<net::CSGrottoActSelectPoolReq> request;
  request->ActivityType = Activity();
  request->IsFinal = pool == Data::Pool::Final;
  request->SortID = sortId;
  request.Send<&CatacombsTreasureNetMgr::OnSelectPool>(this);
}
void CatacombsTreasureNetMgr::OnSelectPool(const Ref<net::CSGrottoActSelectPoolRes>&) {
  GameEvent::Get<ICatacombsTreasureUI>().TheChangeDataNeedToRefreshUI();
}
void CatacombsTreasureNetMgr::GrottoActLotteryReq(uint32_t gridId) {
  Request<net::CSGrottoActLotteryReq> request;
  request->ActivityType = Activity();
  request->GridID = gridId;
  // Set before sending, so that even an immediate answer finds the flag up and takes it down.
  m_isDrawing = true;
  request.Send<&CatacombsTreasureNetMgr::OnLottery>(this, !Hunt().IsAuto());
}
void CatacombsTreasureNetMgr::OnLottery(CSMsgResult result, const Ref<net::CSGrottoActLotteryRes>& reply) {
  // Cleared before the event: a listener may start the next draw right there, and clearing
  // afterwards would wipe out that draw's flag.
  m_isDrawing = false;
  const bool hasFailed = !HasSucceeded(result, reply);
  GameEvent::Get<ICatacombsTreasureUI>().OnCatacombsLtEnd(hasFailed ? nullptr : reply);
}
void CatacombsTreasureNetMgr::GrottoActNextReq() {
  Request<net::CSGrottoActNextReq> request;
  request->ActivityType = Activity();
  request.Send<&CatacombsTreasureNetMgr::OnNext>(this);
}
void CatacombsTreasureNetMgr::OnNext(CSMsgResult result, const Ref<net::CSGrottoActNextRes>& reply) {
  // Who digs automatically has nothing but the door here, so that ends, too.
  if (!HasSucceeded(result, reply)) return GameEvent::Get<ICatacombsTreasureUI>().OnCatacombsLtEnd(nullptr);
  // Success only tells the listeners to redraw; nothing from the reply is stored here.
  GameEvent::Get<ICatacombsTreasureUI>().TheChangeDataNeedToRefreshUI();
}
void CatacombsTreasureNetMgr::GrottoActAdjectiveReq(uint32_t draws) {
  Request<net::CSGrottoActCumuReq> request;
  request->ActivityType = Activity();
  request->CumuCnt = draws;
  request.Send<&CatacombsTreasureNetMgr::OnBox>(this);
}
void CatacombsTreasureNetMgr::OnBox(const Ref<net::CSGrottoActCumuRes>& reply) {
  GameEvent::Get<ICommUI>().ShowGetRewardUI(reply->BootyAwardList);
  GameEvent::Get<ICatacombsTreasureUI>().TheChangeDataNeedToRefreshUI();
}
