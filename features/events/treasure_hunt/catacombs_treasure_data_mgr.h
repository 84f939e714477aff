// The treasure hunt: the player breaks bricks, floor by floor. One of them hides the prize that he has chosen for
// the floor, and with it the door to the next one; on the last floor waits the final prize. The server tells all
// of it while the activity is open, and decides what a brick hides.
#pragma once

#include <cstdint>

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"
#include "core/service/msg_result.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSBootyAwardItem;
struct CSGrottoActBaseCfgEntry;
struct CSGrottoActCumuRes;
struct CSGrottoActLotteryRes;
struct CSGrottoActNextRes;
struct CSGrottoActPoolCfgEntry;
struct CSGrottoActSelectPoolRes;
struct CSNotifyGrottoActConfig;
struct CSNotifyGrottoActData;
}  // namespace net

class CatacombsTreasureDataMgr : public Singleton<CatacombsTreasureDataMgr> {
 public:
  using Award = Ref<net::CSBootyAwardItem>;
  using Cell = Ref<net::CSGrottoActBaseCfgEntry>;
  using PoolPrize = Ref<net::CSGrottoActPoolCfgEntry>;
  enum class Pool : uint8_t { Floor, Final };

  void UpdateGrottoActConfig(const Ref<net::CSNotifyGrottoActConfig>& config);
  void UpdateGrottoActData(const Ref<net::CSNotifyGrottoActData>& data);
  void Forget();  // at logout

  // --- Prizes to choose from

  const List<PoolPrize>& PoolOf(Pool pool) const { return pool == Pool::Floor ? m_floorPool : m_finalPool; }
  uint32_t ChosenOf(Pool pool) const;  // by its SortID, from 1; 0: none yet
  Award PrizeOf(Pool pool) const;      // the chosen one; none
  bool AreBothChosen() const { return ChosenOf(Pool::Floor) != 0 && ChosenOf(Pool::Final) != 0; }
  uint32_t GetGotAwardCount(uint32_t poolId, uint32_t sortId) const;  // how often it was won

  // --- The floor

  // Its cells in their order: each is the place of a brick and, by the same number, what some brick hides.
  const List<Cell>& GetBaseCfgList() const;
  struct Broken {
    uint32_t Grid;  // the place of the brick, from 1
    enum { Usual, FloorPrize, FinalPrize } Is;
    Award Won;
  };
  List<Broken> GetMapDataList() const;  // in the order in which they broke
  bool IsRevealed(Pool pool) const;
  bool HasDoor() const;  // the floor's prize is revealed, and another floor follows

  struct CatacombsRateData {
    Award Item;  // none: a prize that isn't chosen
    float Rate = 0;
  };
  List<CatacombsRateData> GetCatacombsRateDataList() const;  // of this floor, each prize once

  // --- Boxes for many draws

  bool GetIsGetAdjectiveAward(uint32_t draws) const;
  bool CheckIsHaveAdjectiveRed() const;

  // --- Bricks that are broken by themselves: as this player wants it on this device

  bool IsAuto() const;
  void SetAuto(bool isOn);

  // None until the server has told it.
  Ref<net::CSNotifyGrottoActConfig> GrottoActConfig;
  Ref<net::CSNotifyGrottoActData> GrottoActData;

 private:
  Dict<uint32_t, List<Cell>> m_baseCfgList;  // by floor
  List<PoolPrize> m_floorPool, m_finalPool;
};
inline CatacombsTreasureDataMgr& Hunt() { return CatacombsTreasureDataMgr::Instance(); }

class CatacombsTreasureNetMgr : public DataCenterModule<CatacombsTreasureNetMgr> {
 public:
  void Init() override;
  void GrottoActSelectPoolReq(CatacombsTreasureDataMgr::Pool pool, uint32_t sortId);
  // The answer is ICatacombsTreasureUI.OnCatacombsLtEnd, with none when it failed.
  void GrottoActLotteryReq(uint32_t gridId);
  bool IsDrawing() const { return m_isDrawing; }  // the answer isn't there yet
  void GrottoActNextReq();
  void GrottoActAdjectiveReq(uint32_t draws);

 private:
  void UpdateCatacombsTreasureConfig(const Ref<net::CSNotifyGrottoActConfig>& notify);
  void UpdateCatacombsTreasureData(const Ref<net::CSNotifyGrottoActData>& notify);
  void OnSelectPool(const Ref<net::CSGrottoActSelectPoolRes>& reply);
  void OnLottery(CSMsgResult result, const Ref<net::CSGrottoActLotteryRes>& reply);
  void OnNext(CSMsgResult result, const Ref<net::CSGrottoActNextRes>& reply);
  void OnBox(const Ref<net::CSGrottoActCumuRes>& reply);

  bool m_isDrawing = false;
};
