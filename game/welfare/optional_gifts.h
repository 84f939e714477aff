// Gift bags whose content the player chooses in part: the first box is fixed, from each of the others he takes
// one.
#pragma once

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSBootyAwardItem;
struct CSBuyDataEntry;
struct CSCustomBagBootyEntry;
struct CSCustomBagDataEntry;
struct CSCustomBagDataRes;
struct CSItemBoxEntry;
struct CSNotifyCustomBagConfig;
}  // namespace net

struct OptionalGiftData {
  uint32_t GiftId = 0;
  Ref<net::CSCustomBagDataEntry> CustomBagDataEntry;  // none until the server tells them
  Ref<net::CSBuyDataEntry> BuyDataEntry;
  List<uint32_t> SelectItemBoxList;  // the boxes from which he chooses
  Dict<uint32_t, Ref<net::CSItemBoxEntry>> ItemBoxes;
  Dict<uint32_t, Ref<net::CSBootyAwardItem>> Contents;      // by BootyID: the first thing in it
  Dict<uint32_t, Ref<net::CSCustomBagBootyEntry>> Choices;  // by box
};

class OptionalGiftDataMgr : public DataCenterModule<OptionalGiftDataMgr> {
 public:
  void OnRoleLogout() override { m_gifts.Clear(); }
  void UpdateOptionalCfg(const Ref<net::CSNotifyCustomBagConfig>& notify);
  void UpdateOptionalData(const Ref<net::CSCustomBagDataRes>& notify);
  const Dict<uint32_t, OptionalGiftData>& GetOptionalGifts() const { return m_gifts; }  // by bag

 private:
  Dict<uint32_t, OptionalGiftData> m_gifts;
};
