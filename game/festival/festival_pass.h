// The battle pass of the festival (ZhanLing): levels that the player reaches by playing or buys, each with a free
// reward and one for who has bought the pass. Celebrations and co-branded events show the same pass. All answers
// are neutral until the server has told of it.
#pragma once

#include "base/list.h"
#include "base/ref.h"

namespace net {
struct CSBootyAwardItem;
struct CSFestivalZLLevelCfgEnrty;
struct CSFestivalZLLevelConfig;
struct CSFestivalZhanLingData;
enum class FestivalZhanLingLevelAwardType : int32_t;
}  // namespace net

class FestivalPass {
 public:
  using Level = Ref<net::CSFestivalZLLevelCfgEnrty>;
  using AwardType = net::FestivalZhanLingLevelAwardType;  // FZLLAT_FREE, FZLLAT_EXTRA
  using Rewards = List<Ref<net::CSBootyAwardItem>>;

  void NotifyFestivalZlLevelConfig(const Ref<net::CSFestivalZLLevelConfig>& notify);  // OnFestActCfgChange
  void NotifyFestivalZlData(const Ref<net::CSFestivalZhanLingData>& notify);          // OnFestivalZlDataChange

  Ref<net::CSFestivalZLLevelConfig> FestivalZlLevelCfg;  // what levels cost; none until it is told
  const List<Level>& GetFestivalZlLevelConfigs() const { return m_festivalZlLevelConfigs; }

  int32_t GetFestivalZlLevel() const;  // where the player is, from 1 on
  uint32_t GetFestivalZlExp() const;
  int32_t GetFestivalZlNeedExp() const;  // to pass this level; 0: it is the last one
  bool IsCheckMaxLevel() const;          // the player has the highest level of all passes since the game began
  bool HaveBuyFestivalZl() const;
  bool IsOnSale() const;  // until the event to which the pass belongs has ended

  bool CheckHadGetAward(int32_t level, AwardType type) const;
  bool CanGetAward(int32_t level, AwardType type) const;
  int32_t GetFirstCanGetIndex() const;  // place of the first level with something to claim; -1: none
  bool IsShowFestivalZlRed() const { return GetFirstCanGetIndex() != -1; }
  // Where a list of the levels begins: the first one that isn't claimed whole, also when it isn't reached yet.
  // Past its end when all is claimed.
  int32_t GetCanRecIndex() const;

  // What these levels give in all, the best first.
  Rewards GetBootyList(int32_t from, int32_t to, std::initializer_list<AwardType> types) const;
  Rewards GetBootyListPreview(AwardType type) const { return GetBootyList(INT32_MIN, INT32_MAX, {type}); }

 protected:
  void ForgetPass();

 private:
  List<Level> m_festivalZlLevelConfigs;
  Ref<net::CSFestivalZhanLingData> m_festivalZlData;
  int32_t m_maxLevel = 0;
};
