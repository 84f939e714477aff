// The boxes from which players draw plants or beasts. All of it comes from the server: what they cost and look
// like, what may be in them, and how far the player has come with each.
//
//   for (const auto& box : DrawCardData().GetUnlockBuyBoxCfgList(DrawPanelType::DRAW_PANEL_TYPE_COMMOD)) ...
#pragma once

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace ResDef {
enum class CurrencyType : int32_t;
enum class DrawPanelType : int32_t;
}  // namespace ResDef
namespace net {
struct CSBuyBoxChanceEntry;
struct CSBuyBoxConfigEntry;
struct CSBuyBoxResourceConfigEntry;
struct CSBuyBoxWishEntry;
struct CSBuyPlantBoxEntry;
struct CSNotifyBuyBoxChanceConfig;
struct CSNotifyBuyBoxConfig;
struct CSNotifyBuyBoxData;
struct CSNotifyBuyBoxResourceConfig;
struct CSNotifyBuyBoxWishConfig;
struct CSNotifyUpBoxConfig;
struct CSNotifyUpPoolLikeData;
struct CSUpBoxEntry;
struct DbCSUpPoolLikeEntry;
}  // namespace net

// What one draw costs, or ten at once: items, and money in place of those that are missing. Without items only
// money.
struct BoxPrice {
  BoxPrice(const net::CSBuyBoxConfigEntry& box, bool isTenDraw);
  uint32_t MoneyFor(int32_t missing) const;  // rounded down

  uint32_t Item = 0;
  int32_t Items = 0;
  ResDef::CurrencyType Currency{};
  int32_t Money = 0;  // for all items
};

class DrawCardDataMgr : public DataCenterModule<DrawCardDataMgr> {
 public:
  using Box = Ref<net::CSBuyBoxConfigEntry>;    // its price and rules
  using Record = Ref<net::CSBuyPlantBoxEntry>;  // what the player has done with it
  using Panel = ResDef::DrawPanelType;          // the page on which it stands; NONE: all of them
  using Like = Ref<net::DbCSUpPoolLikeEntry>;

  void Init() override;
  void OnRoleLogout() override;

  // --- From the server. Each takes the place of what was there.
  void UpdateDrawCardCfg(const Ref<net::CSNotifyBuyBoxConfig>& notify);
  void UpdateDrawCardData(const Ref<net::CSNotifyBuyBoxData>& notify);
  void UpdateDrawCardPoolChance(const Ref<net::CSNotifyBuyBoxChanceConfig>& notify);
  void UpdateBuyBoxWishConfig(const Ref<net::CSNotifyBuyBoxWishConfig>& notify);
  void UpdateUpPoolCfg(const Ref<net::CSNotifyUpBoxConfig>& notify);
  void UpdateDrawCardResourceCfg(const Ref<net::CSNotifyBuyBoxResourceConfig>& notify);
  void UpdateUpPoolLikeData(const Ref<net::CSNotifyUpPoolLikeData>& notify);  // of one activity

  // --- Look-ups. None for an unknown one.
  Box GetDrawCardPoolCfgEntry(int32_t boxID) const { return m_boxes.Get(boxID); }
  Record GetDrawCardPoolData(int32_t boxID) const { return m_records.Get(boxID); }
  Ref<net::CSBuyBoxResourceConfigEntry> GetDrawCardResourceCfgEntry(int32_t resID) const {
    return m_looks.Get(resID);
  }
  const List<Ref<net::CSBuyBoxChanceEntry>>& GetChanceCfgListByChancePoolID(int32_t poolID) const;
  const List<Ref<net::CSBuyBoxWishEntry>>& GetBuyBoxWishConfigByBoxId(
      int32_t wishPoolID) const;  // who can be blessed
  const List<Ref<net::CSUpBoxEntry>>& GetUpBoxCfgList(int32_t upPoolID) const;
  Ref<net::CSUpBoxEntry> GetUpBoxCfgByPoolID(int32_t upPoolID) const;

  // --- What the player can do
  List<Box> GetUnlockBuyBoxCfgList(Panel panel) const;  // in the server's order
  bool CheckBoxOpen(int32_t boxID) const;
  bool IsBoxFree(int32_t boxID) const;         // one draw costs nothing now
  uint32_t NextFreeDraw(int32_t boxID) const;  // when the next such draw comes; 0: none is awaited
  bool CheckHasBoxFree(Panel panel) const;
  // Draws fill a blessing, which then gives the plant that the player has chosen. It opens after some draws; with
  // `isShowTips` he reads when.
  bool GetIsOpenWishBless(int32_t boxId, bool isShowTips) const;
  bool CheckBlessRed(int32_t boxId) const;
  bool CheckBoxRedByPanelType(Panel panel) const;
  // A full blessing has to be taken before the next draw: tells the player so and leads him there.
  bool CheckBlessShowTips(int32_t boxID) const;

  // --- Likes for the plants of an activity's box
  Like GetDbCSUpPoolLikeEntry(int32_t activityType, int32_t plantId) const;
  bool CheckGiveLikeCanShowRedPoint(const Like& entry) const;
  bool CheckUpPoolGiveLikeCanShowRedPoint(int32_t activityType) const;

  // Whether the player has seen the boxes since his login.
  bool HasOpenUI() const { return m_hasOpenUI; }
  void SetHasOpenUI(bool hasOpenUI);

  static inline bool AutoSkipDrawCardAnim = false;  // the player doesn't want to see draws
  static inline bool AutoSkipDrawCardAnimUp = false;
  int32_t MaxCanGiveLikeCnt = 1;

 private:
  List<Box> m_boxList;  // in the server's order
  Dict<int32_t, Box> m_boxes;
  Dict<int32_t, Record> m_records;
  Dict<int32_t, Ref<net::CSBuyBoxResourceConfigEntry>> m_looks;
  Dict<int32_t, List<Ref<net::CSBuyBoxChanceEntry>>> m_chances;  // by pool, as the next two
  Dict<int32_t, List<Ref<net::CSBuyBoxWishEntry>>> m_wishes;
  Dict<int32_t, List<Ref<net::CSUpBoxEntry>>> m_upBoxes;
  Dict<int32_t, List<Like>> m_likes;  // by activity
  bool m_hasOpenUI = false;
};
inline DrawCardDataMgr& DrawCardData() { return DrawCardDataMgr::Instance(); }
