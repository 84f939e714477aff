// Wishing on stars: a pool of prizes, one of them a plant that the player has chosen. Each wish brings him nearer
// to it. The server tells all of it while the activity is open.
#pragma once

#include "base/list.h"
#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSNotifyWishingWellBigConfig;
struct CSNotifyWishingWellConfig;
struct CSNotifyWishingWellData;
struct CSNotifyWishingWellParamConfig;
struct CSNotifyWishingWellProbability;
struct CSWishingWellBigCfgEntry;
struct CSWishingWellPoolBootyEntry;
struct CSWishingWellProbabilityEntry;
struct CSWishingWellRes;
}  // namespace net

class StarSkyWishDataMgr : public DataCenterModule<StarSkyWishDataMgr> {
 public:
  using Cell = Ref<net::CSWishingWellPoolBootyEntry>;
  void Init() override;

  void UpdateWishingWellConfig(const Ref<net::CSNotifyWishingWellConfig>& cfg) { StarSkyWishCfg = cfg; }
  void UpdateWishingWellBigConfig(const net::CSNotifyWishingWellBigConfig& cfg);
  void UpdateWishingWellData(const Ref<net::CSNotifyWishingWellData>& data);
  void UpdateWishingWellProbability(const net::CSNotifyWishingWellProbability& cfg);

  List<int32_t> GetStarSkyWishCostItemId() const;                             // of one wish and of ten
  Ref<net::CSWishingWellBigCfgEntry> GetBigPrizeCfg(uint32_t bootyID) const;  // none for an unknown one
  bool CheckStarSkyWishPageRedPoint() const;                                  // a wish is free
  bool CheckStarSkyWishCollectWordsPageRedPoint() const;                      // words can be exchanged

  // None until the server has told it.
  Ref<net::CSNotifyWishingWellConfig> StarSkyWishCfg;
  Ref<net::CSNotifyWishingWellData> StarSkyWishData;
  List<Ref<net::CSWishingWellBigCfgEntry>> StarSkyWishBigCfgs;  // from which he chooses
  List<Ref<net::CSWishingWellProbabilityEntry>> StarSkyWishProbabilityEntries;
  Cell BigReward;              // the chosen prize; none before he has chosen
  List<Cell> SmallRewardList;  // all other cells
  bool SkipAnim = false;       // the player doesn't want to see wishes
};
inline StarSkyWishDataMgr& StarWishes() { return StarSkyWishDataMgr::Instance(); }

class StarSkyWishNetMgr : public DataCenterModule<StarSkyWishNetMgr> {
 public:
  void Init() override;

  void WishingWellChooseBigPrizeReq(uint32_t activityType, uint32_t bootyID);
  void WishingWellReq(uint32_t activityType, uint32_t buyCnt);  // one or ten; IStarSkyWishUI.OnPickRes

 private:
  void OnConfig(const Ref<net::CSNotifyWishingWellConfig>& notify);
  void OnParams(const Ref<net::CSNotifyWishingWellParamConfig>& notify);
  void OnBigConfig(const Ref<net::CSNotifyWishingWellBigConfig>& notify);
  void OnData(const Ref<net::CSNotifyWishingWellData>& notify);
  void OnProbability(const Ref<net::CSNotifyWishingWellProbability>& notify);
  void OnWish(const Ref<net::CSWishingWellRes>& reply);
};
