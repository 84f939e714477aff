// The window in which the player chooses the stone for a hole.
#include "base/format.h"
#include "config/rows/equip.h"
#include "features/role/gems/stone_windows.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/equip_net_mgr.h"
#include "game/player/items/item_info.h"
#include "proto/item.h"
#include "ui/attr/attr_helper.h"
#include "ui/style/ui_common_cfg.h"

namespace {
// The attributes of a stone from one place to another, as "Attack+15 Health+200 ".
std::string GainsOf(const ResDef::StoneConfig& stone, size_t from, size_t to) {
  std::string text;
  for (size_t i = from; i < std::min(to, static_cast<size_t>(stone.ImpactData.Count())); ++i) {
    auto shown = AttrHelper::GetAttrDisplayInfo(stone.ImpactData[i]);
    if (shown && stone.ImpactData[i].Value > 0) text += Format("{0}+{1} ", shown->attrName, shown->strVal);
  }
  return text;
}

List<Ref<ItemInfo>> StonesOf(int32_t kind) {
  constexpr size_t kMost = 7;
  List<Ref<ItemInfo>> stones;
  for (const Ref<ItemInfo>& item : CurPlayer()->EquipData->GetItemListByType(net::ItemType::ITEM_GOODS)) {
    auto row = item->GetStoneConfig();
    if (row && row->Type == kind) stones.push_back(item);
  }
  std::stable_sort(stones.begin(), stones.end(),
                   [](const auto& a, const auto& b) { return a->ItemID() > b->ItemID(); });
  if (stones.size() > kMost) stones.resize(kMost);
  return stones;
}
}  // namespace

void SelectGemItem::RegisterEvent() {
  AddUIEvent<&SelectGemItem::ShowCount>(IActorLogicEvent_Event::OnMainPlayerBagDataChange);
}

void SelectGemItem::InitItem(const Ref<ItemInfo>& stone, uint32_t gear, uint32_t hole) {
  constexpr size_t kInFirstLine = 2;
  m_stone = stone->ItemGID();
  m_gear = gear;
  m_hole = hole;
  m_textItenName->SetText(stone->ItemName());
  UICommonCfg::SetTextQualityColor(m_textItenName, stone->Quality(), false);
  if (!m_rewardItem) m_rewardItem = CreateWidget<RewardItem>(m_itemReward);
  m_rewardItem->InitItem(stone->ItemID(), 0, BootyItemType::BOOTY_ITEM_TYPE_GOODS);
  ShowCount();

  const ResDef::StoneConfig& row = *stone->GetStoneConfig();
  std::string more = GainsOf(row, kInFirstLine, row.ImpactData.Count());
  m_textAttr->SetText(GainsOf(row, 0, kInFirstLine));
  m_textAttr2->SetText(more);
  m_textAttr2->SetActive(!more.empty());
}

void SelectGemItem::ShowCount() {
  Ref<ItemInfo> stone = CurPlayer() ? CurPlayer()->EquipData->GetItemDataByGID(m_stone, false) : nullptr;
  if (m_rewardItem) m_rewardItem->SetNumStr(Format("{0}", stone ? stone->ItemNum() : 0));
}

void SelectGemItem::OnClickSettingGemBtn() {
  EquipNetMgr::Instance().GemSettingReq(m_gear, m_hole, m_stone);
  GameEvent::Get<ICommUI>().EquipShowEff("Shengjie");
}

void EquipSelectSettingGemUI::BindMemberProperty() {
  m_list = CreateWidget<UILoopListViewWidget<SelectGemItem>>(m_scrollStones->GetNode());
}

void EquipSelectSettingGemUI::OnAsked(const std::vector<int32_t>& numbers) {
  if (numbers.size() < 3 || !CurPlayer()) return;
  auto gear = static_cast<uint32_t>(numbers[0]), hole = static_cast<uint32_t>(numbers[1]);
  List<Ref<ItemInfo>> stones = StonesOf(numbers[2]);
  m_goTips->SetActive(stones.empty());
  m_list->ShowAll(std::move(stones),
                  [=](SelectGemItem& row, const Ref<ItemInfo>& stone) { row.InitItem(stone, gear, hole); });
}
