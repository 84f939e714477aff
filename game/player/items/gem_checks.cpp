// What gems give, and what the player could do with gems and with the stones in the holes of his gear.
#include "base/format.h"
#include "config/rows/equip.h"
#include "config/rows/goods.h"
#include "config/rows/skill.h"
#include "engine/text/colored.h"
#include "game/net/entries.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/item_info.h"
#include "game/player/items/new_item_save_data_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/skill_config_mgr.h"
#include "proto/item.h"

namespace {
using Item = EquipData::Item;
using ResDef::GemBaseConfig;

Ptr<const GemBaseConfig> GemOf(const net::CSItemData& item) {
  return ItemTables().GetGemBaseConfig(static_cast<int32_t>(item.ItemID));
}

std::string InColour(float value) { return Colored("368c69"_rgb, value); }

// A text for each gem, or one with the sums of all.
void Describe(const List<Ptr<const GemBaseConfig>>& gems, List<std::string>& texts) {
  const GemBaseConfig& first = *gems[0];
  if (first.ParamNum == 0) {
    texts.insert(texts.end(), gems.size(), first.Desc);
    return;
  }
  float sum[3] = {};
  for (Ptr<const GemBaseConfig> gem : gems) {
    if (!gem) continue;
    sum[0] += gem->DescParam1;
    sum[1] += gem->DescParam2;
    sum[2] += gem->DescParam3;
  }
  if (first.ParamNum < 0 || first.ParamNum > 3) return;
  texts.push_back(Format(first.Desc, InColour(sum[0]), InColour(sum[1]), InColour(sum[2])));
}

// Two gems with the same skill bring it once.
void AddSkills(const GemBaseConfig& gem, List<std::string>& texts) {
  for (uint32_t id : gem.LinkSkill) {
    auto skill = id != 0 ? SkillConfigMgr::Instance().GetSkillBaseConfig(id) : nullptr;
    if (skill && !texts.Contains(skill->SkillDesc)) texts.push_back(skill->SkillDesc);
  }
}
}  // namespace

// Gems of one type stand together. The first type that nothing is written about ends the lists.
void EquipData::GetAllEquipGemAttr(int32_t pageId, List<std::string>& attrs, List<std::string>& buffs) const {
  attrs.clear();
  buffs.clear();
  Dict<int32_t, List<Ptr<const GemBaseConfig>>> types;
  Ref<net::CSGemPageData> page = GetGemPageData(pageId);
  for (int32_t i = 0; page && i < page->GemPageEquipCnt; ++i) {
    const net::CSEquipGemData& gems = *page->GemPageEquipData[i];
    for (const auto& entry : Entries(gems.GemList, gems.GemCnt)) {
      Ptr<const GemBaseConfig> gem = GemOf(*entry->GemData);
      types[gem ? gem->GemType : 0].push_back(gem);
    }
  }
  for (const auto& [type, gems] : types) {
    if (!gems[0] || gems[0]->Desc.empty()) return;
    Describe(gems, gems[0]->Attr.DataType == 0 ? buffs : attrs);
    for (Ptr<const GemBaseConfig> gem : gems) {
      if (gem) AddSkills(*gem, buffs);
    }
  }
}

// --- gems

bool EquipData::CheckNewGemCanWear(const Item& gem) const {
  Ptr<const GemBaseConfig> row = gem ? gem->GetGemBaseConfig() : nullptr;
  if (!row || !NewItemSaveDataMgr::Instance().IsNewTemp(gem->m_itemGID) || !CurPlayer()) return false;
  constexpr int32_t kPlaces = 5;
  const auto worn = CurPlayer()->EquipData->GetEquipGemByEquip(m_curSelectPage, row->BindPart);
  return worn.Count() < kPlaces && std::none_of(worn.begin(), worn.end(), [&](const auto& entry) {
           Ptr<const GemBaseConfig> other = GemOf(*entry.Value);
           return other && other->GemType == row->GemType;
         });
}

// The gem of the same type that is inlaid in the page in use; none when there is none.
Ptr<const ResDef::GemBaseConfig> EquipData::InlaidOfSameType(const Item& gem) const {
  Ptr<const GemBaseConfig> row = gem ? gem->GetGemBaseConfig() : nullptr;
  if (!row) return nullptr;
  for (const auto& [order, item] : GetEquipGemByEquip(m_curSelectPage, row->BindPart)) {
    Ptr<const GemBaseConfig> inlaid = GemOf(*item);
    if (inlaid && inlaid->GemType == row->GemType) return inlaid;
  }
  return nullptr;
}
bool EquipData::CheckGemCanChange(const Item& gem) const {
  Ptr<const GemBaseConfig> inlaid = InlaidOfSameType(gem);
  return inlaid && inlaid->Quality < gem->GetGemBaseConfig()->Quality;
}
bool EquipData::CheckGemCantWear(const Item& gem) const {
  Ptr<const GemBaseConfig> inlaid = InlaidOfSameType(gem);
  return inlaid && inlaid->Quality >= gem->GetGemBaseConfig()->Quality;
}
bool EquipData::CheckGemCanXq() const {
  return std::any_of(m_gemDictMaps.begin(), m_gemDictMaps.end(), [this](const auto& entry) {
    const Item& gem = entry.Value;
    return gem->CurPageGemEquipOrder == 0 && (CheckNewGemCanWear(gem) || CheckGemCanChange(gem));
  });
}

// --- stones

// Among the goods in the player's own bag, even when another player's gear is looked at.
template <class F>
bool EquipData::AnyStone(F&& isIt) {
  if (!CurPlayer()) return false;
  const auto& bag = CurPlayer()->EquipData->m_dictGidItemMaps;
  return std::any_of(bag.begin(), bag.end(), [&](const auto& entry) {
    const ItemInfo& item = *entry.Value;
    Ptr<const ResDef::StoneConfig> stone =
        item.m_itemType == net::ItemType::ITEM_GOODS ? item.GetStoneConfig() : nullptr;
    return stone && isIt(item, *stone);
  });
}

bool EquipData::CheckGemCanCompose() const {
  return AnyStone([](const ItemInfo& item, const auto&) {
    Ptr<const ResDef::ItemComposeConfig> row = ItemTables().GetItemComposCfg(item.ItemID());
    return row && item.ItemNum() >= row->SrcItemCount;
  });
}

// One more of a stone that is set already raises it.
bool EquipData::EquipHaveGemCanUpLevel(const Item& worn) const {
  if (!worn || !worn->EquipCfg() || worn->m_equipHoleStone.empty()) return false;
  constexpr int32_t kHighest = 9;
  const auto& holes = worn->m_equipHoleStone;
  return AnyStone([&](const ItemInfo& item, const ResDef::StoneConfig& stone) {
    return stone.Level != kHighest && item.ItemNum() > 1 &&
           std::any_of(holes.begin(), holes.end(), [&](auto& hole) { return hole->StoneID == stone.ItemID; });
  });
}
bool EquipData::CheckSettedGemCanUpLevel() const { return AnyWorn(&EquipData::EquipHaveGemCanUpLevel); }

bool EquipData::EquipHaveGemCanSetting(const Item& worn) const {
  Ptr<const ResDef::EquipConfig> equip = worn ? worn->EquipCfg() : nullptr;
  if (!equip) return false;
  auto isFilled = [&](int32_t hole) {
    const auto& stones = worn->m_equipHoleStone;
    return std::any_of(stones.begin(), stones.end(),
                       [&](auto& stone) { return stone->HoleID == hole && stone->StoneID != 0; });
  };
  List<int32_t> needed;
  int32_t hole = 0;
  for (const ResDef::EquipOpenHoleConfig& place : equip->OpenHoleList) {
    ++hole;
    bool isOpen = place.StoneType != 0 && place.OpenLevel <= static_cast<int64_t>(worn->m_equipStarLv);
    if (isOpen && !isFilled(hole)) needed.push_back(place.StoneType);
  }
  return !needed.empty() &&
         AnyStone([&](const auto&, const ResDef::StoneConfig& stone) { return needed.Contains(stone.Type); });
}
bool EquipData::CheckEquipHaveGemCanSetting() const { return AnyWorn(&EquipData::EquipHaveGemCanSetting); }
