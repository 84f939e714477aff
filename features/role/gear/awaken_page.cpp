// The page of stars: what the next one brings, what a try costs, and how near it is.
#include <algorithm>

#include "config/rows/equip.h"
#include "config/rows/player_level.h"
#include "features/role/gear/forge_pages.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/equip_net_mgr.h"
#include "game/text/tips.h"
#include "ui/equip_slot/equip_stars.h"
#include "ui/item/booty_helper.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/open_window.h"
#include "ui/window/ui_sys.h"

using ResDef::CurrencyType;

void EquipWakeUpMaterialItem::Init(const ResDef::EquipUpStarCostItemCfg& material, bool isSelected) {
  const int32_t owned = CurPlayer()->GetItemCountByItemId(material.ItemID);
  m_reward->InitItem(BootyHelper::GetBaseShowData(material.ItemID, owned, BootyItemType::BOOTY_ITEM_TYPE_GOODS),
                     false);
  m_reward->ActiveNum(false);
  m_textNum->SetText(Format("{0}/{1}", owned, material.ItemCnt));
  m_imgSelect->SetActive(isSelected);
}

void EquipAwakenUI::ShowPiece() {
  ShowAttrs();
  ShowSuit();
  ShowWishes();
  ShowMaterials();
  ShowEquipStars(*this, m_stars, m_tfStarNode, m_itemStar, Piece());
}

void EquipAwakenUI::ShowAttrs() {
  constexpr int32_t kRate = 20720005;
  const auto now = Piece()->GetEquipUpStarLvConfig(), next = Piece()->GetNextEquipUpStarLvConfig();
  if (!now && !next) return;
  ActorAttrImpactMgr today, then;
  if (now) today.AddAttrImpact(now->ImpactData);
  if (next) then.AddAttrImpact(next->ImpactData);
  const Impacts& shown = next ? then.listEffect() : today.listEffect();
  Steps steps = StepsOf(shown, today.listEffect(), shown, static_cast<bool>(next));
  steps.insert(steps.begin(), StepRow("role_icon_jx_pre", G::R(kRate),
                                      {.Now = now ? now->AttrAddRate : 0,
                                       .Next = next ? next->AttrAddRate : 0,
                                       .HasNext = static_cast<bool>(next),
                                       .IsPercent = true}));
  ShowAll(m_rows, steps, m_tfAttrs, m_itemAttr);
}

// The suit that all pieces together have reached.
void EquipAwakenUI::ShowSuit() {
  const auto active = CurPlayer()->GetCurActiveEquipStarLvSuitConfig();
  UISpriteHelper::SetSprite(m_imgSuit, active ? active->Icon : "role_icon_jx_1");
  const Ref<ItemInfo> lowest = CurPlayer()->EquipData->GetMinStarLvInfo();
  const auto suit = lowest ? lowest->GetEquipMinStarLvSuitConfig() : nullptr;
  if (suit) m_textAwakeLv->SetText(G::R(texts::kLevel, suit->Level));
}

void EquipAwakenUI::ShowWishes() {
  constexpr int32_t kHighest = 20720003;
  const auto next = Piece()->GetNextEquipUpStarLvConfig();
  const uint32_t wishes = Piece()->EquipWishVal(), full = next ? std::max(next->FullWishVal, 1u) : 1;
  m_textWish->SetText(next ? Format("{0}/{1}", wishes, full) : G::R(kHighest));
  m_sliderWish->SetValue(next ? static_cast<float>(wishes) / static_cast<float>(full) : 1);
}

// Without a choice the first material is chosen that the player has enough of.
void EquipAwakenUI::ShowMaterials() {
  constexpr int32_t kChance = 20720004;
  const auto next = Piece()->GetNextEquipUpStarLvConfig();
  m_textSuccRate->SetActive(static_cast<bool>(next));
  const auto costs =
      next ? std::span(next->EquipUpStarCostList) : std::span<const ResDef::EquipUpStarCostItemCfg>();
  std::vector<Ptr<const ResDef::EquipUpStarCostItemCfg>> materials;
  for (const auto& cost : costs) {
    if (cost.ItemID != 0) materials.push_back(&cost);
  }
  auto isChosen = [&](auto cost) { return cost->ItemID == m_material; };
  if (std::ranges::none_of(materials, isChosen)) {
    auto has = [](auto cost) { return ActorHelper::CheckItemEnough(cost->ItemID, cost->ItemCnt, false); };
    auto first = std::ranges::find_if(materials, has);
    if (first == materials.end()) first = materials.begin();
    m_material = first == materials.end() ? 0 : (*first)->ItemID;
  }
  ShowAll(m_materials, materials, m_tfMaterials, m_itemMaterial,
          [&](EquipWakeUpMaterialItem& item, auto& material) {
            item.Init(*material, isChosen(material));
            item.BindClickEvent<&EquipAwakenUI::OnClickMaterial>(this, material->ItemID);
          });
  const auto money = next ? static_cast<CurrencyType>(next->CostMoneyType) : CurrencyType::CURRENCY_GOLD;
  UISpriteHelper::SetSprite(m_imgMoney, UICommonCfg::GetCurrencyIconName(money));
  m_textMoney->SetText(Format("{0}", next ? next->CostMoneyCnt : 0));
  const auto chosen = std::ranges::find_if(materials, isChosen);
  if (chosen != materials.end())
    m_textSuccRate->SetText(G::R(kChance, static_cast<float>((*chosen)->SuccRate) / 100));
}

// A second tap on the chosen material tells what it is.
void EquipAwakenUI::OnClickMaterial(Handle<EquipWakeUpMaterialItem> material) {
  const auto item = material->EventParam1<uint32_t>();
  if (item == m_material)
    return BootyHelper::CommonClickFunc(BootyHelper::GetBaseShowData(item, CurPlayer()->GetItemCountByItemId(item),
                                                                     BootyItemType::BOOTY_ITEM_TYPE_GOODS));
  m_material = item;
  ShowMaterials();
}

void EquipAwakenUI::Wake(bool isAuto) {
  constexpr int32_t kHighest = 20720001, kNoMaterial = 20720002, kTooLow = 20720019;
  if (!ItemInfo::IsEquip(Piece())) return;
  const auto next = Piece()->GetNextEquipUpStarLvConfig();
  if (!next) return ShowTip(kHighest);
  const auto cost =
      std::ranges::find(next->EquipUpStarCostList, m_material, &ResDef::EquipUpStarCostItemCfg::ItemID);
  if (m_material == 0 || cost == std::end(next->EquipUpStarCostList)) return ShowTip(kNoMaterial);
  auto leave = Delegate<void()>::Fn(this, [] { UISys::Mgr().CloseWindow<EquipDevelopMainUI>(); });
  if (!ActorHelper::CheckItemEnough(cost->ItemID, cost->ItemCnt, true, leave)) return;
  if (CurPlayer()->Level() < next->MinPlayerLv) return ShowTip(kTooLow, next->MinPlayerLv);
  if (!ActorHelper::CheckCurrencyEnough(static_cast<CurrencyType>(next->CostMoneyType), next->CostMoneyCnt, true))
    return;
  EquipNetMgr::Instance().EquipWakeUpReq(Piece()->ItemGID(), isAuto, m_material);
  Strike("Shengjie");
}
void EquipAwakenUI::OnClickSuitBtn() { OpenWindow("EquipJuexingSuitUI"); }
