// The runes in the bag, and what the player could do with them.
#include "config/rows/rune.h"
#include "config/tables/res_bin_util.h"
#include "game/func_open/func_open_mgr.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/item_info.h"
#include "game/player/runes/fu_wen_data_mgr.h"
#include "game/text/param_config_mgr.h"
#include "proto/rune.h"

// Goes through the whole bag and leaves out items that have no rune row. Element 0 takes all the
// others.
EquipData::Items EquipData::GetTargetMagicFuWenItems(uint32_t magicType) const {
  Items found;
  for (const auto& [id, item] : m_fuWenDict) {
    Ptr<const ResDef::FuWenBaseConfig> rune = item->ConfigData()->FuWenBaseCfg();
    if (rune && (magicType == 0 || rune->MagicType == magicType)) found.push_back(item);
  }
  return found;
}

bool EquipData::CheckFuWenCanComposeByType(net::ComposeFuWenType type) const {
  constexpr uint8_t kBestToCompose = 5;
  // With a need of 0 or less, the first rune that passes the filter would be enough, but an empty
  // bag still gives no.
  const int64_t need = ParamConfigMgr::Instance().GetIntParam(FuncIdDef::FuWenComposeNeedNum);
  Dict<uint64_t, int64_t> counts;  // by element and quality
  for (const auto& [id, item] : m_fuWenDict) {
    Ptr<const ResDef::FuWenBaseConfig> rune = item->ConfigData()->FuWenBaseCfg();
    // Runes of the other kind or above quality 5 are skipped before they are counted, so they
    // can't help to reach the number.
    if (!rune || rune->Quality > kBestToCompose || rune->FuWenType != static_cast<uint8_t>(type)) continue;
    int64_t& count = counts[ResBinUtil::Make64Key(rune->MagicType, rune->Quality)];
    // Stacks of one element and quality add up, and the search stops as soon as a sum is enough.
    // With a need of 3, two of quality 1 and two of quality 2 aren't.
    count += item->CanOperateGemNum();
    if (count >= need) return true;
  }
  return false;
}
bool EquipData::CheckFuWenCanCompose() const {
  // Each kind is counted on its own; two cores and two normal runes don't make four.
  return CheckFuWenCanComposeByType(net::ComposeFuWenType::Core) ||
         CheckFuWenCanComposeByType(net::ComposeFuWenType::Normal);
}

bool EquipData::CheckFuWenRedPoint() const {
  // Has to come first: CanInlay asks this itself, but the checks for composing and resonance
  // don't.
  if (!FuncOpenMgr::Instance().CheckFuncOpen(ResDef::FuncType::FUNC_TYPE_FU_WEN)) return false;
  const FuWenDataMgr& slots = FuWenData();
  return CheckFuWenCanCompose() || slots.CanInlay(0) || slots.CheckResonanceRed();
}
