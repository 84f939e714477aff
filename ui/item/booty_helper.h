// Makes what icons show of rewards, and opens the detail tip that suits what was tapped (ui/item/item_tip.h).
#pragma once

#include "game/player/player_data_base.h"
#include "ui/item/booty_base_show_data.h"

struct ItemInfo;
struct OtherPlayerData;

struct BootyHelper {
  static Ref<BootyBaseShowData> GetBaseShowData(const net::CSBootyAwardItem& srvData) { return Make(srvData); }
  static Ref<BootyBaseShowData> GetBaseShowData(const ResDef::BootyConfig& cfg) { return Make(cfg); }
  static Ref<BootyBaseShowData> GetBaseShowData(const net::CSBootyConfigEntry& cfg) { return Make(cfg); }
  static Ref<BootyBaseShowData> GetBaseShowData(uint32_t itemId, int32_t num, BootyItemType bType) {
    return Make(itemId, num, bType);
  }
  static Ref<BootyBaseShowData> GetShengWuBaseShowData(uint32_t itemId, int32_t num, BootyItemType bType);
  // A record that is used again keeps what the new item doesn't have.
  static void AllocOrSetBaseShowData(Ref<BootyBaseShowData>& showData, uint32_t itemId, int32_t num,
                                     BootyItemType bType);

  // What its type says of a reward. Currencies come with the player's amount.
  static Ref<BootyBaseShowData> GetShowDataByBootyItemType(BootyItemType type, int32_t id);
  static int32_t GetItemIdByBootyItemType(BootyItemType type);
  static Ref<BootyBaseShowData> GetCurrencyBaseShowData(BootyItemType bootyItemType);
  static Ref<BootyBaseShowData> GetCurrencyBaseShowData(ResDef::CurrencyType currencyType);

  // None for no list.
  static Ref<BootyBaseShowDataList> GetBootyBaseShowDataList(const Ref<net::CSBootyAwardList>& awardList,
                                                             bool isShowExp);
  static Ref<BootyBaseShowDataList> GetBootyBaseShowDataList(const List<Ref<net::CSBootyAwardItem>>& awardList,
                                                             bool isShowExp);
  // As it looks on that body. None for an unknown fashion.
  static Ref<BootyBaseShowData> GetFashionShowData(uint32_t fashionId, RoleBodyType bodyType);

  // --- Detail tips

  static void ClickItemFunc(Ptr<const ResDef::BootyConfig> bootyCfg, const Ref<net::CSBootyAwardItem>& bootyAward,
                            int32_t yOffset = 0);
  static void CommonClickFunc(const Ref<BootyBaseShowData>& info, int32_t yOffset = 0);
  static void CommonClickFunc(const Ref<ItemInfo>& goodsInfo, BootyItemType bootyType, int32_t yOffset,
                              bool isFromBag, bool isCurrency);
  static void CommonClickFunc(uint32_t fashionId, const Ref<OtherPlayerData>& otherPd);
  static void SimpleClickFunc(uint32_t itemId, BootyItemType bType, int32_t yOffset = 0);

 private:
  template <class... A>
  static Ref<BootyBaseShowData> Make(const A&... from) {
    auto data = MakeRef<BootyBaseShowData>();
    data->GenData(from...);
    return data;
  }
};
